#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/forms/SubmitController.h"
#include "screens/framework/translation/TranslationManager.h"
#include "text/Text.h"
#include "ui/Button.h"
#include "ui/TextInput.h"
#include "ui_kit/forms/FormControllerEx.h"
#include "ui_kit/forms/InputValidatorEx.h"

// One form for two requests: as soon as a mobile number is typed, the account is made with that.
class RegistrationForm : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("backSubmit", mBackSubmit)("backText", mBackText)("form", mForm)("phoneInput", mPhoneInput);
        f("createAccountOTP", mCreateAccountOTP)("createAccountEmail", mCreateAccountEmail);
        f("optionalWithPhone", mOptionalWithPhone)("newsletter", mNewsletter)("phoneHint", mPhoneHint);
        f.Operation("OnPresenterScreenLoaded", &RegistrationForm::FollowPhone);
    }

protected:
    void OnCreate() override {
        mPhoneInput->onValueChanged.Add(*this, [this](const std::string&) { FollowPhone(); });
    }

    void OnEnable() override {
        if (mBackText) mBackText->SetText(TranslationManager::GetTranslation("back"));
        if (mBackSubmit) mBackSubmit->screen = "Login";
        mPhoneInput->SetTextSilently("");
        ChooseWay(false);
    }

private:
    // A teacher has no such field, though a number may have been typed before.
    void FollowPhone() {
        // A letter is taken out again by the field's own listener, which may come later.
        const bool hasPhone =
            std::ranges::any_of(mPhoneInput->GetText(), [](char c) { return c >= '0' && c <= '9'; });
        ChooseWay(hasPhone && mPhoneInput->GetObject().IsActiveBelow(GetObject()));
    }

    void ChooseWay(bool hasPhone) {
        mCreateAccountOTP->GetObject().SetActive(hasPhone);
        mCreateAccountEmail->GetObject().SetActive(!hasPhone);
        mForm->SetSubmitButton((hasPhone ? mCreateAccountOTP : mCreateAccountEmail).Get());
        for (const auto& field : mOptionalWithPhone) field->SetAllowsEmptyField(hasPhone);
        if (mNewsletter) mNewsletter->SetActive(!hasPhone);
        if (mPhoneHint) mPhoneHint->SetActive(hasPhone);
        mForm->Validate();
    }

    Ref<SubmitController> mBackSubmit;
    Ref<Text> mBackText;
    Ref<FormControllerEx> mForm;
    Ref<TextInput> mPhoneInput;
    Ref<Button> mCreateAccountOTP;
    Ref<Button> mCreateAccountEmail;
    std::vector<Ref<InputValidatorEx>> mOptionalWithPhone;
    Ref<SceneObject> mNewsletter;  // which a registration by phone doesn't take
    Ref<SceneObject> mPhoneHint;
};

REGISTER_COMPONENT(RegistrationForm);
