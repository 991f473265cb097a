/*
 * Checks another label each frame and, when its text holds more than one word, divides it between
 * that label and its own, so a text set later is divided too.
 */
#include "ui_kit/widgets/DropdownItemExtraLabel.h"

#include "base/Replace.h"
#include "base/Unicode.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"

REGISTER_COMPONENT(DropdownItemExtraLabel);

void DropdownItemExtraLabel::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("parentLabel", mParentLabel);
}

void DropdownItemExtraLabel::OnStart() { mMyLabelText = GetObject().Get<Text>(); }

void DropdownItemExtraLabel::OnFrame() {
    if (!mParentLabel || !mMyLabelText) return;
    const std::size_t blank = mParentLabel->GetText().find(' ');
    // No blank means the text is already divided, so the rest shown earlier stays. A blank at the
    // very start would leave an empty first word.
    if (blank == 0 || blank == std::string::npos) return;
    const std::string first = mParentLabel->GetText().substr(0, blank);
    const std::string rest = ReplaceAll(mParentLabel->GetText(), first, "");
    // Trimming only decides whether anything is left; the text that is set keeps its leading
    // blank.
    if (!Unicode::Trim(rest).empty()) mMyLabelText->SetText(rest);
    mParentLabel->SetText(first);
}
