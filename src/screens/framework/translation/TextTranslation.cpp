/*
 * Writes three translations, joined without a separator, into the label beside it, and does so
 * again when the language, the id or the fields change. `OnCreate` finds the label and settles the
 * id; until then `UpdateTranslation` does nothing.
 */
#include "screens/framework/translation/TextTranslation.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/translation/TranslationManager.h"
#include "text/Text.h"

REGISTER_COMPONENT(TextTranslation);

void TextTranslation::Describe(Fields& f) {
    Component::Describe(f);
    f("translationId", translationId)("before", before)("after", after);
    f.Operation("SetTranslationId", &TextTranslation::SetTranslationId);
    f.Operation("UpdateTranslation", &TextTranslation::UpdateTranslation);
}

void TextTranslation::TellNames(NameCheck& check) const {
    for (const std::string& id : {before, translationId, after}) check.TextId(id);
    // In a template, which is never created.
    const auto* label = GetObject().Get<Text>();
    // Once `mText` is set, the label may already show a translation, which is no id to check.
    if (translationId.empty() && label && !mText) check.TextId(label->GetText());
}

void TextTranslation::OnCreate() {
    mText = GetObject().Get<Text>();
    if (!mText) return;
    // Must come before the first update, which overwrites the label and with it the id.
    if (translationId.empty()) translationId = mText->GetText();
    if (const auto& manager = TranslationManager::Instance) {
        manager->EventLangChanged.Add(this, &TextTranslation::UpdateTranslation);
    }
    UpdateTranslation();
}

void TextTranslation::SetTranslationId(const std::string& id) {
    translationId = id;
    UpdateTranslation();
}

void TextTranslation::UpdateTranslation() {
    // Without a manager the label keeps the text it has.
    if (!mText || !TranslationManager::Instance) return;
    mText->SetText(TranslationManager::GetTranslation(before) +
                   TranslationManager::GetTranslation(translationId) +
                   TranslationManager::GetTranslation(after));
}
