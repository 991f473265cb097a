/*
 * Keeps two lists of paths, folders and files, each stored as JSON under its own preference so
 * that it outlasts the run. At the start both are loaded and what they name is deleted; paths
 * added later are saved at once for the next start.
 */
#include "reader/storage/BookRemainsController.h"

#include "base/Files.h"
#include "base/Json.h"
#include "base/Logging.h"
#include "base/Preferences.h"
#include "scene/ComponentType.h"

namespace {

struct Remains {
    const char* preference;
    const char* kind;  // these two are for the log
    const char* item;
    std::vector<std::string> paths;

    void Load() {
        paths.clear();
        const std::string text = Preferences::GetText(preference);
        // A preference that is missing or blank means an empty list, and isn't reported as
        // unreadable JSON.
        if (text.find_first_not_of(" \t\r\n") == text.npos) return;
        try {
            Json::Read(text, paths);
        } catch (const FormatError& error) {
            LogError(
                std::string("[BookRemainsController] Error when trying to read and JsonConvert from book ") +
                kind + " remains player prefs");
            LogError(std::string("Exception.Message for this is : ") + error.what());
        }
    }

    void Add(const std::string& path) {
        if (std::ranges::find(paths, path) != paths.end()) return;
        paths.push_back(path);
        // Writes the whole list over the stored one, so Load must have run before, or the older
        // entries would be lost.
        Preferences::Set(preference, Json::Write(paths));
        Preferences::Save();
    }

    void Delete(bool (*exists)(const std::string&)) const {
        for (const std::string& path : paths) {
            // What is already gone is skipped. A failed removal is logged, and the loop goes on
            // with the next path.
            if (!exists(path) || Files::Remove(path)) continue;
            LogError(std::string("[BookRemainsController] Error when trying to delete ") + item + " : " +
                     path);
        }
    }
};

Remains bookFolderRemains{"BookFolderRemainsUndeleted", "folder", "bookFolder"};
Remains bookFileRemains{"BookFileRemainsUndeleted", "file", "book LRR file"};

}  // namespace

REGISTER_COMPONENT(BookRemainsController);

void BookRemainsController::OnStart() {
    // A second controller leaves before loading, so the lists in use are not read again over the
    // first one's.
    if (Instance) return Destroy();
    Instance = this;
    bookFolderRemains.Load();
    bookFileRemains.Load();
    DeleteAllBookRemains();
}

void BookRemainsController::AddNewBookFolderRemain(const std::string& folder) {
    if (Files::IsFolder(folder)) bookFolderRemains.Add(folder);
}

void BookRemainsController::AddNewBookFileRemain(const std::string& file) {
    if (Files::Exists(file)) bookFileRemains.Add(file);
}

void BookRemainsController::DeleteAllBookRemains() {
    bookFolderRemains.Delete(Files::IsFolder);
    bookFileRemains.Delete(Files::Exists);
}
