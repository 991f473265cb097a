/*
 * Swaps the placeholder of an input for a restyled copy while the input is being edited or has
 * text. Each frame compares the wanted state with whether the copy exists, and acts only on a
 * difference. MakeSelection begins with ResetPlaceholder, so an earlier copy is destroyed before a
 * new one is made. With floating off no copy is made, and MakeSelection only moves the text area.
 */
#include "ui_kit/forms/PlaceholderController.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/RectTransform.h"
#include "ui/TextInput.h"

REGISTER_COMPONENT(PlaceholderController);

void PlaceholderController::Describe(Fields& f) {
    Component::Describe(f);
    f("minOffsetPlaceholderNew", mMinOffsetPlaceholderNew)("maxOffsetPlaceholderNew",
                                                           mMaxOffsetPlaceholderNew);
    f("minOffsetInputText", mMinOffsetInputText)("maxOffsetInputText", mMaxOffsetInputText);
    f("placeholderFontSize", mPlaceholderFontSize)("placeholderTextAlignment", mPlaceholderTextAlignment);
    f("isFloating", mIsFloating);
    f.Operation("MakeSelection", &PlaceholderController::MakeSelection);
    f.Operation("ResetPlaceholder", &PlaceholderController::ResetPlaceholder);
}

void PlaceholderController::OnCreate() {
    auto* input = GetObject().Get<TextInput>();
    // Set only when the input has both a label and a placeholder; the methods below use the two
    // unchecked once mInputField is set.
    if (input && input->GetLabel() && input->GetPlaceholder()) mInputField = input;
}

// Presenters fill fields without notice.
void PlaceholderController::OnFrame() {
    if (mInputField && ShouldFloat() != static_cast<bool>(mUpperPlaceholder)) MakeSelection();
}

bool PlaceholderController::ShouldFloat() const {
    return mIsFloating && (mInputField->IsEditing() || !mInputField->GetText().empty());
}

// The mask around the text, if there is one.
RectTransform& PlaceholderController::GetTextArea() const {
    const SceneObject& label = mInputField->GetLabel()->GetObject();
    // A label directly under this object is moved itself. Otherwise its parent is moved, since
    // shifting the label alone would leave the mask behind.
    return (label.GetParent() == &GetObject() ? label : *label.GetParent()).GetRect();
}

void PlaceholderController::ResetPlaceholder() {
    if (mUpperPlaceholder) mUpperPlaceholder->Destroy();
    if (!mInputField) return;
    GetTextArea().SetOffsets(mMinOffsetOriginal, mMaxOffsetOriginal);
    mInputField->GetPlaceholder()->GetObject().SetActive(true);
}

void PlaceholderController::MakeSelection() {
    ResetPlaceholder();
    // When the title is no longer wanted, the reset above was the whole job: the placeholder is
    // back.
    if (!mInputField || (mIsFloating && !ShouldFloat())) return;
    GetTextArea().SetOffsets(mMinOffsetInputText, mMaxOffsetInputText);
    if (!mIsFloating) return;

    SceneObject& placeholder = mInputField->GetPlaceholder()->GetObject();
    // The copy gets the same parent as the placeholder, so its offsets are measured within the
    // same rectangle.
    mUpperPlaceholder = &placeholder.Copy(placeholder.GetParent());
    placeholder.SetActive(false);
    mUpperPlaceholder->SetName(placeholder.GetName() + "Title");
    mMinOffsetOriginal = mMinOffsetPlaceholderNew;
    mMaxOffsetOriginal = mMaxOffsetPlaceholderNew;
    mUpperPlaceholder->GetRect().SetOffsets(mMinOffsetOriginal, mMaxOffsetOriginal);
    Text& title = *mUpperPlaceholder->Get<Text>();
    // The placeholder's text may have been switched off when it was copied, so the title's is
    // switched on explicitly.
    title.SetEnabled(true);
    title.SetSize(mPlaceholderFontSize);
    title.SetAlign(mPlaceholderTextAlignment);
}
