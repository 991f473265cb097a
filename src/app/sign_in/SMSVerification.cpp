// The screen that asks for a texted code, for a sign-in, a registration or a changed number.
#include "api/endpoints/EndpointProvider.h"
#include "base/Logging.h"
#include "base/Replace.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/forms/PresenterController.h"
#include "screens/framework/forms/SubmitController.h"
#include "screens/framework/lists/StringParamPresenter.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/queries/PresenterSourceManager.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/submission/ProcessSubmit.h"
#include "screens/framework/translation/TranslationManager.h"
#include "text/Text.h"

namespace ScreenModel {

// At most one of the four flags is set, since each compares the same opener with a different name.
// An unknown opener leaves all of them false.
struct SMSVerificationModel : UIModelOf<SMSVerificationModel> {
    PROPERTY(std::string, screenOpenedOnBack);  // which has opened this one
    PROPERTY(std::string, screenToOpenAfter);   // a changed number
    PROPERTY(std::string, mobileNumber);
    PROPERTY(std::string, mobileToken);  // of a registration
    PROPERTY(bool, login);
    PROPERTY(bool, modificationAfterLogin);
    PROPERTY(bool, modificationOnDashboard);
    PROPERTY(bool, registration);
};

}  // namespace ScreenModel

namespace Query {

std::shared_ptr<ScreenModel::SMSVerificationModel> SMSVerificationModel(const QueryParams& params) {
    auto model = std::make_shared<ScreenModel::SMSVerificationModel>();
    const std::string& opener = model->screenOpenedOnBack = params.GetText("screenOpenedOnBack");
    model->login = opener == "Login";
    model->registration = opener == "RegistrationFormMobileNumber";
    model->modificationOnDashboard = opener == "Dashboard";
    model->modificationAfterLogin = opener == "LoginEnhanceSecurity";
    // Only a changed number fills this: the dashboard is returned to, while the step after a
    // sign-in goes on to the profiles. For a sign-in or a registration it stays empty.
    if (model->modificationOnDashboard) model->screenToOpenAfter = "Dashboard";
    if (model->modificationAfterLogin) model->screenToOpenAfter = "ProfileSelector";

    if (model->registration) model->mobileToken = params.GetText("mobileToken");
    // A registration is resent and cancelled by its token, so without one the user goes back to
    // the screen that opened this. Returning here also keeps the number check below from opening a
    // second screen.
    if (model->registration && model->mobileToken.empty()) {
        LogError("There is no mobile token added to the query");
        PresenterNavigator::OpenScreen(opener);
        return model;
    }
    model->mobileNumber = params.GetText("mobileNumber");
    if (model->mobileNumber.empty()) {
        LogError("There is no mobile number added to the query");
        // The model is still returned, with an empty number, after the library has been asked for.
        PresenterNavigator::OpenScreen("Library");
    }
    return model;
}
REGISTER_REQUEST(SMSVerificationModel);

}  // namespace Query

// Serves three processes with one screen. Once the model is loaded, Serve records the process and
// names its validation query; the recorded process later decides how a code is resent and whether
// going back cancels anything. A resend locks its button for a countdown that schedules its own
// next step.
class SMSVerification : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("resendButton", mResendButton)("resendButtonDisabled", mResendButtonDisabled);
        f("countdownText", mCountdownText)("sentToText", mSentToText)("backButton", mBackButton);
        f("codeController", mCodeController)("paramPresenters", mParamPresenters)("submit", mSubmit);
        f.Operation("OnPresenterScreenLoaded", &SMSVerification::OnPresenterScreenLoaded);
        f.Operation("ResendCode", &SMSVerification::ResendCode);
        f.Operation("PerformResend", &SMSVerification::PerformResend);
    }

protected:
    // Attached to beforeSend, so that the cancelling starts before the button leads away from the
    // screen.
    void OnCreate() override { mBackButton->beforeSend.Add(this, &SMSVerification::CancelRegistration); }
    // Also stops a countdown that is still pending from an earlier showing, so the resend button
    // is available at once.
    void OnEnable() override { SetLocked(false); }

private:
    enum class ValidationProcessType { Register, Login, Modify };
    using enum ValidationProcessType;

    static constexpr int lockSeconds = 60;
    // Indexed by ValidationProcessType, so both must keep the same order: Login has the value 1
    // and gives "LoginOTPValidateCodeRequest".
    static constexpr std::array validationQueries{
        "RegisterOTPValidateCodeRequest", "LoginOTPValidateCodeRequest", "ModifyOTPValidateCodeRequest"};

    void OnPresenterScreenLoaded() {
        const auto model = std::dynamic_pointer_cast<ScreenModel::SMSVerificationModel>(
            PresenterSourceManager::GetModel("SMSVerificationModel"));
        // A model that is absent or of another type leaves the screen as it was.
        if (!model) return;
        mMobileNumber = model->mobileNumber;
        mMobileToken = model->mobileToken;
        mBackButton->screen = model->screenOpenedOnBack;
        // If no flag is set, nothing is served, and the earlier process and query names stay in
        // place.
        if (model->registration) Serve(Register);
        if (model->login) Serve(Login);
        if (model->modificationAfterLogin || model->modificationOnDashboard) Serve(Modify);
        const std::string sentTo =
            TranslationManager::GetTranslation("the_verficication_code_has_been_sent_to");
        // The number appears only if the translation contains "+xx...", so each language has to
        // keep that mark.
        mSentToText->SetText(ReplaceAll(sentTo, "+xx...", mMobileNumber));
    }

    void Serve(ValidationProcessType process) {
        mProcessType = process;
        const char* query = validationQueries[static_cast<std::size_t>(process)];
        // The submission, the code field and the other parameters get the same name together, so
        // that all the values are addressed to the query that is submitted.
        mSubmit->requestQuery = mCodeController->param.queryMethodName = query;
        for (const auto& presenter : mParamPresenters) presenter->param.queryMethodName = query;
    }

    void CancelRegistration() {
        // Only a registration that has a token leaves something to cancel.
        if (mProcessType != Register || mMobileToken.empty()) return;
        EndpointProvider::AccountOTPEndpoint().OTPRegCancel(
            [] { LogInfo("Registration Cancelled"); },
            [](const std::string&, Model::ErrorCode) { LogInfo("Registration Cancel error"); }, mMobileToken);
    }

    void ResendCode() {
        LogInfo("[RESEND CODE]");
        // Set before the first step, which lowers it at once: the text starts at 59, and the
        // button returns when 0 is reached, 59 seconds after the press.
        mCountdown = lockSeconds;
        SetLocked(true);
        PerformResend();
        SendAgain();
    }

    // One step of the countdown; the sending is done by SendAgain. CallLater, CancelCalls and the
    // registered operation find this method by its name as text, so all of them must change with
    // it.
    void PerformResend() {
        const std::string text = TranslationManager::GetTranslation("didnt_receive_the_code");
        // Each step starts from the translation again, because "59" serves as the mark to replace
        // and is gone from the text once another number is shown.
        mCountdownText->SetText(ReplaceAll(text, "59", std::to_string(--mCountdown)));
        mCountdown > 0 ? CallLater("PerformResend", 1) : SetLocked(false);
    }

    void SetLocked(bool isLocked) {
        // Cancelling on both locking and unlocking leaves no older step pending. Two countdowns
        // side by side would lower the shared number twice a second.
        CancelCalls("PerformResend");
        mResendButton->SetActive(!isLocked);
        mResendButtonDisabled->SetActive(isLocked);
    }

    void SendAgain() {
        LogInfo("[PERFORM RESEND!!!]");
        const auto onSent = [self = Ref(this)](const std::string&) {
            // The answer may come after the screen was destroyed or stopped, and must not open
            // another screen then.
            if (self && self->IsRunning()) PresenterNavigator::OpenScreen("VerificationCodeSent");
        };
        const auto onError = [](const std::string&, Model::ErrorCode) { LogInfo("ERROR Resend"); };
        IAccountOTPEndpoint& endpoint = EndpointProvider::AccountOTPEndpoint();
        // A registration is identified by its token, the other two processes by the number.
        if (mProcessType == Register) endpoint.OTPRegResend(onSent, onError, mMobileToken);
        if (mProcessType == Login) endpoint.OTPLoginSendCode(onSent, onError, mMobileNumber);
        if (mProcessType == Modify) endpoint.OTPModSendCode(onSent, onError, mMobileNumber);
    }

    Ref<SceneObject> mResendButton;
    Ref<SceneObject> mResendButtonDisabled;
    Ref<Text> mCountdownText;
    Ref<Text> mSentToText;
    Ref<SubmitController> mBackButton;
    Ref<PresenterController> mCodeController;
    std::vector<Ref<StringParamPresenter>> mParamPresenters;  // what is sent with the code
    Ref<ProcessSubmit> mSubmit;

    // Holds until a model is served. The token is still empty then, so going back cancels nothing.
    ValidationProcessType mProcessType = Register;
    std::string mMobileNumber;
    std::string mMobileToken;
    int mCountdown = lockSeconds;
};

REGISTER_COMPONENT(SMSVerification);
