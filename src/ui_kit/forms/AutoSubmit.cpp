#include "base/Clock.h"
#include "scene/ComponentType.h"
#include "ui/Button.h"

// Presses a button some time after it was shown, unless the user is quicker.
class AutoSubmit : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("targetDeltaTime", mTargetDeltaTime)("targetButton", mTargetButton);
    }

protected:
    void OnCreate() override {
        if (mTargetButton) mTargetButton->onClick.Add(this, &AutoSubmit::OnUserClicked);
    }

    void OnEnable() override { mDueTime = Clock::GetTime() + mTargetDeltaTime; }

    void OnFrame() override {
        if (mTargetButton && mDueTime && Clock::GetTime() >= *mDueTime) mTargetButton->onClick();
    }

private:
    void OnUserClicked() { mDueTime.reset(); }

    float mTargetDeltaTime = 0;
    Ref<Button> mTargetButton;
    std::optional<double> mDueTime;  // none once the button was pressed, by whomever
};

REGISTER_COMPONENT(AutoSubmit);
