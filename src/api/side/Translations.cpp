#include "api/side/Translations.h"

#include "api/side/TranslationDataManager.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Json.h"
#include "base/Logging.h"

namespace Translations {

const Table& translations() {
    static Table table;
    const Ref<TranslationDataManager>& manager = TranslationDataManager::Instance;
    if (manager && (table.empty() || manager->HasToReset())) {
        const std::string file = Folders::FindAsset(manager->translationsFile);
        table = Json::Read<Table>(Files::Read(file).value_or(""));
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
        lines += "\"" + id + "\"\t\"";
        for (const char letter : text->second) lines += letter == '\n' ? "\\n" : std::string(1, letter);
        lines += "\"\n";
    }
    LogInfo("Localization:\n" + lines);
}

}  // namespace Translations
