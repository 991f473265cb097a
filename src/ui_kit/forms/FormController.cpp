/*
 * Runs a form: it gathers the fields and their validators at the start, moves the focus with Tab,
 * submits with Enter and switches the submit button on and off. The order of mSelectables is the
 * order of Tab, whether the list was set or collected. Each validator reports to OnFieldValidated,
 * which decides about the button from the state of the whole form. Reset disables the button again
 * and, if asked to, clears the fields.
 */
#include "ui_kit/forms/FormController.h"

#include "device/Device.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Button.h"
#include "ui/RectTransform.h"
#include "ui/ScrollView.h"
#include "ui/TextInput.h"
#include "ui/Toggle.h"
#include "ui_kit/forms/InputValidator.h"
#include "ui_kit/forms/PhoneInput.h"
#include "ui_kit/widgets/FilteredDropdown.h"

REGISTER_COMPONENT(FormController);

namespace {

// A desktop device with a touch screen has no form keys either, since touch alone rules them out.
bool HasFormKeys() {
    const Device& device = Device::Get();
    return !device.hasTouch && device.platform != Device::Platform::Android &&
           device.platform != Device::Platform::IOS;
}

// A null field is fine: dynamic_cast gives null for it, and nothing happens.
void Clear(Selectable* field) {
    if (auto* input = dynamic_cast<TextInput*>(field)) input->Clear();
    if (auto* toggle = dynamic_cast<Toggle*>(field)) toggle->SetOn(false);
    if (auto* dropdown = dynamic_cast<Dropdown*>(field)) dropdown->SetValue(0);
}

}  // namespace

void FormController::Describe(Fields& f) {
    Component::Describe(f);
    f("selectables", mSelectables)("buttonSubmit", mButtonSubmit)("submitOnEnter", mSubmitOnEnter);
    f("clearOnReset", mClearOnReset)("clearPasswordOnlyOnReset", mClearPasswordOnlyOnReset);
    f("passwordInputField", mPasswordInputField);
    f.Operation("Reset", &FormController::Reset).Operation("OnSubmit", &FormController::OnSubmit);
}

void FormController::SetSubmitButton(Button* button) { mButtonSubmit = button; }

void FormController::OnStart() {
    if (mSelectables.empty()) CollectFields(GetObject());
    for (const auto& field : mSelectables) {
        auto* validator = field ? field->GetObject().Get<InputValidator>() : nullptr;
        // A field without a validator stays in the order of Tab but has no say about the button.
        if (!validator) continue;
        validator->EventValidated.Add(this, &FormController::OnFieldValidated);
        mValidators.emplace_back(validator);
    }
    // Comes after the validators are gathered, because Reset disables the button only if there are
    // some. A form without validators would otherwise never get its button enabled.
    Reset();
}

// Hidden fields too, since a form may show others at its next opening; but not the rows of a dropdown's list.
void FormController::CollectFields(const SceneObject& object) {
    if (object.Get<FilteredDropdown>()) return;
    if (object.Get<TextInput>() || object.Get<Toggle>() || object.Get<Dropdown>()) {
        mSelectables.emplace_back(object.Get<Selectable>());
        if (object.Get<Dropdown>()) return;
    }
    // Goes through the children depth first, so Tab follows the order of the object tree.
    for (const SceneObject* child : object.GetChildren()) CollectFields(*child);
}

void FormController::Reset() {
    if (!mValidators.empty() && mButtonSubmit) mButtonSubmit->SetInteractable(false);
    // Stands before the check of mClearOnReset, so the password can be cleared while the other
    // fields keep their contents.
    if (mClearPasswordOnlyOnReset && mPasswordInputField) mPasswordInputField->Clear();
    if (!mClearOnReset) return;
    for (const auto& field : mSelectables) Clear(field.Get());
    // Has to follow the clearing, which would wipe what a phone field puts into the form's inputs.
    for (PhoneInput* phone : GetObject().GetAllBelow<PhoneInput>()) phone->InitField();
}

void FormController::OnFrame() {
    if (mSelectables.empty() || !HasFormKeys()) return;
    if (Keys::IsPressedNow(Key::Tab)) {
        Keys::IsDown(Key::Shift) ? SelectPrevious() : SelectNext();
    } else if (Keys::IsPressedNow(Key::Enter) && FindFocused() >= 0) {
        OnSubmit();
    }
}

int FormController::FindFocused() const {
    const auto focused = std::ranges::find_if(
        mSelectables, [](const auto& field) { return field && &field->GetObject() == Keys::GetFocus(); });
    return focused == mSelectables.end() ? -1 : static_cast<int>(focused - mSelectables.begin());
}

void FormController::SelectNeighbour(int step) {
    const int count = static_cast<int>(mSelectables.size());
    int index = FindFocused();
    // Focus on something outside the list is left alone. With no focus at all, Tab goes on and
    // enters the form.
    if (count < 2 || (index < 0 && Keys::GetFocus())) return;
    // From -1 a step of 1 leads to index 0, so Shift with Tab also enters at the first field.
    if (index < 0) step = 1;
    for (int tried = 0; tried < count; ++tried) {
        // Adding the count keeps the index from going negative: with 4 fields, a step back from 0
        // gives (0 - 1 + 4) % 4 = 3. Fields that are gone or can't be used are skipped, and the
        // loop ends after one full round.
        index = (index + step + count) % count;
        const auto& field = mSelectables[static_cast<std::size_t>(index)];
        if (field && field->CanInteract()) return Select(index);
    }
}

void FormController::Select(int index) {
    if (mSelectables.empty()) return;
    index = std::clamp(index, 0, static_cast<int>(mSelectables.size()) - 1);
    const Ref<Selectable> field = mSelectables[static_cast<std::size_t>(index)];
    if (!field) return;
    Keys::SetFocus(&field->GetObject());
    // In a single line the next key then replaces the old text; in a multiline input that would
    // lose too much, so its text isn't selected.
    if (auto* input = dynamic_cast<TextInput*>(field.Get()); input && !input->IsMultiline())
        input->SelectAll();
    if (auto* view = field->GetObject().GetAbove<ScrollView>()) view->Reveal(field->GetRect());
}

void FormController::OnFieldValidated(bool isValid) {
    if (!mButtonSubmit) return;
    // One validator's own report is enough. With two or more, a report tells nothing about the
    // others, so all are asked: a valid name doesn't enable the button while a visible e-mail
    // field is still wrong. Validators that are hidden or gone count as passed.
    if (mValidators.size() >= 2) {
        isValid = std::ranges::all_of(mValidators, [this](const auto& validator) {
            return !validator || !validator->GetObject().IsActiveBelow(GetObject()) || validator->IsValid();
        });
    }
    mButtonSubmit->SetInteractable(isValid);
}

void FormController::OnSubmit() {
    // The flag is checked here and not in OnFrame, so it also holds for calls through the
    // "OnSubmit" operation.
    if (mButtonSubmit && mSubmitOnEnter) mButtonSubmit->Click();
}
