#include "app/profiles/ProfileSelectorScript.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterScreen.h"
#include "session/Restrictions.h"

// On the test launcher: skips that step of the set-up for a child whose account may not be changed.
class LexileTest : public Component {
protected:
    void OnCreate() override {
        GetObject().Get<PresenterScreen>()->BeforeLoadScreen.Add(this, &LexileTest::BeforePageLoad);
    }

private:
    void BeforePageLoad(PresenterScreen::BeforeLoadState& state) {
        if (Restrictions::IsUserDataModifiable()) return;
        state.redirected = true;
        ProfileSelectorScript::ProcessNextScreen(ProfileSelectorScript::ScreenOrder::TestLauncher);
    }
};

REGISTER_COMPONENT(LexileTest);
