/*
 * Writes bound values as text. TextPresenter joins the translated before, the value and the
 * translated after, crops the whole and hands it to SetText, which fills the input and the label.
 * TextStatePresenter takes the bound number as an index into stateTexts and shows that text's
 * translation.
 */
#include "screens/framework/presenters/TextPresenter.h"

#include "base/Utf16.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/translation/TranslationManager.h"
#include "text/Text.h"
#include "ui/Layout.h"
#include "ui/TextInput.h"

REGISTER_COMPONENT(TextPresenter);
REGISTER_COMPONENT(TextStatePresenter);

void TextPresenter::Describe(Fields& f) {
    Presenter::Describe(f);
    f("textSource", textSource)("before", before)("after", after);
    f("cropLongText", cropLongText)("plainCrop", plainCrop)("cropFromLenght", cropFromLenght);
    f("cropCharacters", cropCharacters)("rebuildLayoutAfterSetText", rebuildLayoutAfterSetText);
}

void TextPresenter::TellNames(NameCheck& check) const {
    check.TextId(before);
    check.TextId(after);
}

void TextPresenter::UIRefreshDerived() {
    SetText(ApplyCropping(TranslationManager::GetTranslation(before) + GetPropertyText(textSource) +
                          TranslationManager::GetTranslation(after)));
}

bool TextPresenter::FillsInput() const { return GetObject().Get<TextInput>(); }

// Counts UTF-16 units and adds the ending on top of the limit: with the default length and ending,
// 25 units become 20 and "...", 23 in all.
std::string TextPresenter::ApplyCropping(const std::string& text) const {
    if (!cropLongText) return text;
    std::u16string units = ToUtf16(text);
    if (std::ssize(units) <= cropFromLenght) return text;
    // A negative limit would turn into a huge size in the cast.
    units.resize(static_cast<std::size_t>(std::max(cropFromLenght, 0)));
    // A cut between the halves of a surrogate pair leaves a lone first half, 0xD800 to 0xDBFF,
    // which is no character; it goes too.
    const bool endsInHalfAPair = !units.empty() && (units.back() & 0xFC00) == 0xD800;
    if (endsInHalfAPair) units.pop_back();
    return ToUtf8(units) + (plainCrop ? "" : cropCharacters);
}

void TextPresenter::SetText(const std::string& text) {
    // With notice, so that a form checks a field that was filled in for the person.
    if (auto* input = GetObject().Get<TextInput>()) input->SetText(text);
    if (auto* label = GetObject().Get<Text>()) label->SetText(text);
    // Last, so that the layout is measured with the new text.
    if (rebuildLayoutAfterSetText) Layout::Rebuild(GetRect());
}

void TextStatePresenter::Describe(Fields& f) {
    Presenter::Describe(f);
    f("textSource", textSource)("stateTexts", stateTexts);
}

void TextStatePresenter::TellNames(NameCheck& check) const {
    for (const std::string& id : stateTexts) check.TextId(id);
}

void TextStatePresenter::UIRefreshDerived() {
    const int state = GetPropertyValue<int>();
    auto* label = GetObject().Get<Text>();
    // A number outside the list leaves the label's old text.
    if (!label || state < 0 || state >= std::ssize(stateTexts)) return;
    label->SetText(TranslationManager::GetTranslation(stateTexts[static_cast<std::size_t>(state)]));
}
