#include "screens/framework/submission/ProcessResultModal.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterScreen.h"
#include "screens/framework/submission/ProcessResponseCode.h"
#include "text/Text.h"
#include "ui/Button.h"

REGISTER_COMPONENT(ProcessResultModal);

void ProcessResultModal::Describe(Fields& f) {
    Component::Describe(f);
    f("header", mHeader)("message", mMessage)("closeText", mCloseText)("closeButton", mCloseButton);
    f("closeIcon", mCloseIcon)("notNowText", mNotNowText)("notNowButton", mNotNowButton);
    f("tryAgainText", mTryAgainText)("tryAgainButton", mTryAgainButton)("closeAction", closeAction);
    f.Operation("Dismiss", &ProcessResultModal::Dismiss).Operation("TryAgain", &ProcessResultModal::TryAgain);
}

void ProcessResultModal::OnCreate() {
    for (const auto& button : {mCloseButton, mCloseIcon, mNotNowButton}) {
        if (button) button->onClick.Add(this, &ProcessResultModal::Dismiss);
    }
    if (mTryAgainButton) mTryAgainButton->onClick.Add(this, &ProcessResultModal::TryAgain);
}

void ProcessResultModal::ApplyCode(const ProcessResponseCode& code, Action onClosed, Action onTryAgain) {
    const auto write = [](const Ref<Text>& label, const std::string& text) {
        if (label) label->SetText(text);
    };
    write(mHeader, code.header);
    write(mMessage, code.message);
    write(mCloseText, code.closeButtonText);
    write(mNotNowText, code.notNowText);
    write(mTryAgainText, code.tryAgainText);

    const auto show = [](const Ref<Button>& button, bool isShown) {
        if (button) button->GetObject().SetActive(isShown);
    };
    show(mTryAgainButton, false);  // first: a button that goes gives the focus back
    show(mCloseButton, code.showResultCloseButton && !code.showResultTryAgain);
    show(mCloseIcon, code.showResultCloseIcon);
    show(mNotNowButton, code.showResultTryAgain);
    show(mTryAgainButton, code.showResultTryAgain);

    mOnClosed = std::move(onClosed);
    mOnTryAgain = std::move(onTryAgain);
}

void ProcessResultModal::End(Action next) {
    // The buttons can still be tapped while the dialog fades.
    mOnClosed = mOnTryAgain = nullptr;
    auto* screen = GetObject().Get<PresenterScreen>();
    if (closeAction.IsEmpty() && screen) screen->Close();
    closeAction();
    if (next) next();
}
