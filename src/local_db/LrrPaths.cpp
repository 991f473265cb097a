/*
 * Gives the folder of book archives and reads a book's id from a file name.
 */
#include "local_db/LrrPaths.h"

#include "base/Folders.h"

std::string LrrPaths::PathBase() { return Folders::GetData() + "/books"; }

std::string LrrPaths::GetBookId(const std::string& filePath) {
    const std::string name = filePath.substr(filePath.find_last_of("/\\") + 1);
    // A name without '_' comes back whole, extension included.
    return name.substr(0, name.find('_'));
}
