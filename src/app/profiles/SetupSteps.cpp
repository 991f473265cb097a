// On the screens of a child's set-up: each skips its step when the account may not be changed.
#include "app/profiles/ProfileSelectorScript.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "session/Restrictions.h"

namespace {

using ScreenOrder = ProfileSelectorScript::ScreenOrder;

// Hooks into the loading of its screen and, where changes are not allowed, reports its own step as
// finished. ProcessNextScreen then looks at later steps only, so the redirect cannot lead back
// here: AvatarPickerReg goes on to the topics, the test or the library.
template <ScreenOrder step>
class SetupStep : public Component {
protected:
    void OnCreate() override {
        GetObject().template Get<PresenterScreen>()->BeforeLoadScreen.Add(this, &SetupStep::BeforePageLoad);
    }

private:
    void BeforePageLoad(PresenterScreen::BeforeLoadState& state) {
        if (Restrictions::IsUserDataModifiable()) return;
        state.redirected = true;
        ProfileSelectorScript::ProcessNextScreen(step);
    }
};

class AvatarPickerScreen : public SetupStep<ScreenOrder::AvatarPickerReg> {};
class TopicSelector : public SetupStep<ScreenOrder::TopicPickerReg> {};
// As the last step, it leads on to the library.
class LexileTest : public SetupStep<ScreenOrder::TestLauncher> {};

}  // namespace

REGISTER_COMPONENT(AvatarPickerScreen);
REGISTER_COMPONENT(TopicSelector);
REGISTER_COMPONENT(LexileTest);
