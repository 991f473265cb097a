#include "local_db/DatabaseTables.h"
#include "scene/Component.h"
#include "scene/ComponentType.h"

// For a scene that shows texts without opening the database: reads the settings, and with them the language.
class StoredLanguage : public Component {
protected:
    void OnCreate() override { DatabaseTables::Get().mAppSettingsDatabase.LoadFromDisk(); }
};

REGISTER_COMPONENT(StoredLanguage);
