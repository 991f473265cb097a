#pragma once

#include <functional>

#include "scene/Component.h"

class Button;
class Text;
struct ProcessResponseCode;

// On a modal screen that tells how a submission has ended. All its parts may be missing.
class ProcessResultModal : public Component {
public:
    using Action = std::function<void()>;

    Event<> closeAction;  // without listeners it closes its screen

    void Describe(Fields& f) override;

    // The first button that is tapped runs one of the two.
    void ApplyCode(const ProcessResponseCode& code, Action onClosed, Action onTryAgain);
    void Dismiss() { End(mOnClosed); }

protected:
    void OnCreate() override;

private:
    void TryAgain() { End(mOnTryAgain); }
    void End(Action next);

    Ref<Text> mHeader;
    Ref<Text> mMessage;
    Ref<Text> mCloseText;
    Ref<Button> mCloseButton;
    Ref<Button> mCloseIcon;
    Ref<Text> mNotNowText;
    Ref<Button> mNotNowButton;
    Ref<Text> mTryAgainText;
    Ref<Button> mTryAgainButton;

    Action mOnClosed;
    Action mOnTryAgain;
};
