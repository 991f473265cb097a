/*
 * Fills a version 4 pattern with random digits; the 4 and the dashes stay, y becomes 8, 9, a or b.
 */
#include "base/Guid.h"

#include "base/Clock.h"

std::string CreateGuid() {
    std::string guid = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
    for (char& character : guid) {
        if (character == 'x') character = "0123456789abcdef"[Clock::GetRandom(16)];
        if (character == 'y') character = "89ab"[Clock::GetRandom(4)];
    }
    return guid;
}
