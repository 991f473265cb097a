#pragma once

#include <string>

// The folders in which the desktop's user looks for things. Their names are in the user's language.
namespace UserFolders {

std::string FindDocuments();
std::string FindPictures();

}  // namespace UserFolders
