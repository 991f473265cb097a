#pragma once

#include "scene/Component.h"
#include "ui/PointerEvents.h"
#include "ui_kit/forms/InputValidator.h"

// The eye of a password field. It takes the taps on its object itself: a button would take the focus too, and
// the field would complain of a password that is only half typed.
class PasswordInputToggler : public Component, public IPointerDownHandler, public IPointerClickHandler {
public:
    void Describe(Fields& f) override;

    void TogglePasswordVisibility();
    void DisableValidation() { SetRule(InputValidator::FieldType::Normal); }
    void EnableValidation() { SetRule(InputValidator::FieldType::Password); }

    void OnPointerDown(const PointerEvent&) override {}  // leaves the caret where it is
    void OnPointerClick(const PointerEvent&) override { TogglePasswordVisibility(); }

protected:
    void OnCreate() override;
    void OnEnable() override { SetMasked(true); }

private:
    bool IsMasked() const;
    void SetMasked(bool isMasked);
    void SetRule(InputValidator::FieldType type);

    Ref<TextInput> mPasswordInputField;  // the one above unless set
    Ref<Text> mHideShowPasswordText;
    Ref<SceneObject> mShowIcon;  // seen while the password is masked
    Ref<SceneObject> mHideIcon;
};
