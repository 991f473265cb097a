/*
 * Merges the JSON files of one folder into a single table and keeps it in memory. The folder comes
 * from the TranslationDataManager, so nothing is read before that exists, and its reset flag makes
 * the next call read again.
 */
#include "api/side/Translations.h"

#include "api/side/TranslationDataManager.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Json.h"
#include "base/Logging.h"
#include "base/Replace.h"

namespace Translations {

namespace {

Table ReadFolder(const std::string& folder) {
    Table table;
    for (const std::string& name : Files::List(folder)) {
        const std::string file = folder + "/" + name;
        RunGuarded(file, [&] {
            for (auto& [id, texts] : Json::Read<Table>(Files::Read(file).value_or(""))) {
                // An id found in two files keeps the texts of the one listed later; their
                // languages aren't merged.
                table[id] = std::move(texts);
            }
        });
    }
    return table;
}

}  // namespace

const Table& translations() {
    static Table table;
    const Ref<TranslationDataManager>& manager = TranslationDataManager::Instance;
    // Without a manager the table is returned as it stands, empty at first. A reload replaces the
    // contents, so don't keep references to texts across calls.
    if (manager && (table.empty() || manager->HasToReset())) {
        table = ReadFolder(Folders::FindAsset(manager->translationsFolder));
        manager->ResetDone();
        LogInfo("Translations reloaded (local)");
    }
    return table;
}

void DebugLocalizations() {
    std::string lines;
    for (const auto& [id, texts] : translations()) {
        const auto text = texts.find(Lang::cn);
        if (text == texts.end()) continue;
        lines += "\"" + id + "\"\t\"" + ReplaceAll(text->second, "\n", "\\n") + "\"\n";
    }
    LogInfo("Localization:\n" + lines);
}

}  // namespace Translations
