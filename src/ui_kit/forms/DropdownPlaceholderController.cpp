/*
 * Switches a dropdown's label between two looks: the label alone, or the label showing the choice
 * with a titled copy above it. MakeSelection starts with ResetLabel, which removes the previous
 * copy, so copies don't pile up. OnMobileRefresh picks the look by the dropdown's value; it runs
 * at each enabling and at each change of language, which also fetches the texts anew.
 */
#include "ui_kit/forms/DropdownPlaceholderController.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/translation/TranslationManager.h"
#include "text/Text.h"
#include "ui/Dropdown.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(DropdownPlaceholderController);

void DropdownPlaceholderController::Describe(Fields& f) {
    Component::Describe(f);
    f("label", mLabel)("upperLabelText", mUpperLabelText);
    f("minOffsetLabelNew", mMinOffsetLabelNew)("maxOffsetLabelNew", mMaxOffsetLabelNew);
    f("minOffsetInputText", mMinOffsetInputText)("maxOffsetInputText", mMaxOffsetInputText);
    f("labelTextAlignment", mLabelTextAlignment)("labelFontSize", mLabelFontSize)("labelColor", mLabelColor);
    f("hintColor", mHintColor);
    f.Operation("MakeSelection", &DropdownPlaceholderController::MakeSelection);
    f.Operation("ClearSelection", &DropdownPlaceholderController::ResetLabel);
}

void DropdownPlaceholderController::OnCreate() {
    mDropdown = GetObject().Get<Dropdown>();
    if (mDropdown) mDropdown->onValueChanged.Add(*this, [this](int) { MakeSelection(); });
    if (const auto& translation = TranslationManager::Instance) {
        translation->EventLangChanged.Add(this, &DropdownPlaceholderController::OnMobileRefresh);
    }
}

void DropdownPlaceholderController::OnMobileRefresh() {
    // Option 0 counts as nothing chosen.
    mDropdown && mDropdown->GetValue() > 0 ? MakeSelection() : ResetLabel();
}

void DropdownPlaceholderController::OnDisable() {
    // ResetLabel touches the colour only if there is a hint colour, so without one this line is
    // what restores it.
    if (mLabel) mLabel->SetColor(mLabelColor);
    ResetLabel();
}

void DropdownPlaceholderController::ResetLabel() {
    if (mUpperLabel) mUpperLabel->Destroy();
    if (!mLabel) return;
    // Until MakeSelection has moved the label, it keeps the offsets it was laid out with.
    if (mHasFloated) mLabel->GetRect().SetOffsets(mMinOffsetLabelNew, mMaxOffsetLabelNew);
    const bool isChosen = mDropdown && mDropdown->GetValue() > 0;
    if (mHintColor) mLabel->SetColor(isChosen ? mLabelColor : *mHintColor);
    mLabel->SetText(isChosen ? mDropdown->GetChosen().text
                             : TranslationManager::GetTranslation(mUpperLabelText));
}

void DropdownPlaceholderController::MakeSelection() {
    ResetLabel();
    if (!mLabel) return;
    mHasFloated = true;
    // Copied before the label is moved and given the chosen text, and put under the same parent,
    // so the two are siblings.
    mUpperLabel = &mLabel->GetObject().Copy(mLabel->GetObject().GetParent());
    // A label named "Label" gives "LabelTitle". DropdownValueValidator colours children whose
    // names start with "Label", so under its object the copy is coloured too.
    mUpperLabel->SetName(mLabel->GetName() + "Title");
    mUpperLabel->GetRect().SetOffsets(mMinOffsetLabelNew, mMaxOffsetLabelNew);
    Text& title = *mUpperLabel->Get<Text>();
    title.SetText(TranslationManager::GetTranslation(mUpperLabelText));
    title.SetAlign(mLabelTextAlignment);
    if (mLabelFontSize > 0) title.SetSize(mLabelFontSize);

    // With the default offsets the upper one goes from 0 to -22, which leaves room for the copy
    // above.
    mLabel->GetRect().SetOffsets(mMinOffsetInputText, mMaxOffsetInputText);
    if (mDropdown) mLabel->SetText(mDropdown->GetChosen().text);
}
