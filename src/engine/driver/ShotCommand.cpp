/*
 * Reads the screen for scripts: `shot` writes it to a PNG file, while `draw` drops the result.
 */
#include <stdexcept>

#include "draw/OutsidePictures.h"
#include "draw/Pictures.h"
#include "draw/Screen.h"
#include "driver/Command.h"
#include "driver/Driver.h"

namespace {

// A screen that can't be read and a file that can't be written end in the same error.
void Shoot(const Command::Words& words) {
    const auto picture = Screen::Read();
    if (!picture || !Pictures::WritePng(*picture, words[0]))
        throw std::runtime_error(words[0] + " can't be written");
}

const Command draw("draw", "", [](const Command::Words&) { Screen::Read(); });
const Command sketch("sketch", "", [](const Command::Words&) { OutsidePictures::SkipLarge(); });
const Command shot("shot", "FILE", Shoot);

}  // namespace
