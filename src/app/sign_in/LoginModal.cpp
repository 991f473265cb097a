#include "base/Logging.h"
#include "scene/ComponentType.h"
#include "screens/framework/presenters/StateRedirectPresenter.h"
#include "session/Users.h"

// After a sign-in from a window, sends a child who is set up to the library and any other to the profiles.
class LoginModal : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("childState", mChildState).Operation("ApplyReturnChild", &LoginModal::ApplyReturnChild);
    }

private:
    void ApplyReturnChild(StateRedirectPresenter& redirect) {
        const auto child = Users::GetActiveChild();
        if (!child || mChildState < 0 || mChildState >= std::ssize(redirect.redirectScreens)) return;
        const bool hasAvatar = child->avatar && !child->avatar->GetId().empty();
        const bool hasTopics = child->interestedTopics && !child->interestedTopics->empty();
        std::string& screen = redirect.redirectScreens[static_cast<std::size_t>(mChildState)];
        screen = hasAvatar && hasTopics ? "Library" : "ProfileSelector";
        LogInfo("LoginModal toScreen:" + screen);
    }

    int mChildState = 0;  // the child's place among the screens to redirect to
};

REGISTER_COMPONENT(LoginModal);
