/*
 * Looks a text id up in the server's table and then in the built-in one, and tells labels when to
 * ask again. Lookups are static but need `Instance`, which the first manager created claims;
 * before that, ids come back unchanged.
 */
#include "screens/framework/translation/TranslationManager.h"

#include "api/side/Translations.h"
#include "base/Replace.h"
#include "local_db/DatabaseTables.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(TranslationManager);

Ref<TranslationManager> TranslationManager::Instance;

namespace {

std::optional<std::string> FindServerText(const std::string& key) {
    const auto& texts = DatabaseTables::Get().mTextTable;
    auto row = texts.GetById(key);
    // A text is better read in another language than not at all.
    if (!row) row = texts.GetById(key, Translations::defaultLanguage);
    // A row without a value counts as no text, so the built-in table gets its turn.
    if (!row || !row->value) return std::nullopt;
    // Turns a written backslash and "n", two characters, into a real line break.
    return ReplaceAll(*row->value, "\\n", "\n");
}

std::optional<std::string> FindBuiltInText(const std::string& key) {
    const Translations::Table& table = Translations::translations();
    const auto entry = table.find(key);
    if (entry == table.end()) return std::nullopt;
    for (const auto language :
         {LocalData::settingsDatabase().Settings().language, Translations::defaultLanguage}) {
        const auto text = entry->second.find(language);
        // An empty entry counts as missing, and the default language is tried next.
        if (text != entry->second.end() && !text->second.empty()) return text->second;
    }
    return std::nullopt;
}

}  // namespace

void TranslationManager::Describe(Fields& f) {
    Component::Describe(f);
    f.Operation("RefreshLang", &TranslationManager::RaiseLangChanged);
}

void TranslationManager::OnCreate() {
    // A second manager removes its whole object, and the listeners of the first stay connected.
    if (Instance) return GetObject().Destroy();
    Instance = this;
}

std::string TranslationManager::GetTranslation(std::string_view id) {
    std::string answer(id);
    const std::size_t start = id.find_first_not_of(' ');
    if (!Instance || start == std::string_view::npos) return answer;
    // For " ab " the start is 1 and the last letter is at 2, so the key has 2 + 1 - 1 = 2
    // characters; replacing just those keeps both spaces.
    const std::string key(id.substr(start, id.find_last_not_of(' ') + 1 - start));
    std::optional<std::string> text = FindServerText(key);
    if (!text) text = FindBuiltInText(key);
    return text ? answer.replace(start, key.size(), *text) : answer;
}

void TranslationManager::RefreshLang() {
    if (Instance) Instance->RaiseLangChanged();
}
