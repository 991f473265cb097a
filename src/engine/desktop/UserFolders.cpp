/*
 * Asks GLib for the user's configured folder and, where none is set, falls back to the English
 * name under HOME, or under "." when HOME is unset.
 */
#include "desktop/UserFolders.h"

#include <glib.h>

#include <cstdlib>

namespace {

std::string FindUserFolder(GUserDirectory folder, const char* usualName) {
    if (const char* chosen = g_get_user_special_dir(folder)) return chosen;
    const char* home = std::getenv("HOME");
    return std::string(home ? home : ".") + "/" + usualName;
}

}  // namespace

std::string UserFolders::FindDocuments() { return FindUserFolder(G_USER_DIRECTORY_DOCUMENTS, "Documents"); }
std::string UserFolders::FindPictures() { return FindUserFolder(G_USER_DIRECTORY_PICTURES, "Pictures"); }
