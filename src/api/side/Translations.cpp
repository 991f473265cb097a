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

}  // namespace Translations
