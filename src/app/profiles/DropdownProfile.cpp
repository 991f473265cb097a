/*
 * Switches the active profile, at once or by way of the parental gate. SwitchUser checks the id
 * and, when a child wants to leave its own profile, parks it in mParentalTargetUserId until
 * OnParentalFinished hears the result. Both ways end in Enter, which picks the next screen by who
 * is active after the switch.
 */
#include "app/profiles/ProfileSelectorScript.h"
#include "app/registration/ParentalGate.h"
#include "data_model/providers/IUserProvider.h"
#include "library/home/LibraryScroller.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "session/BookRatingAPIManager.h"
#include "session/Users.h"

// Changes to another profile of the account. A child leaves its own only through the parental gate.
class DropdownProfile : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f.Operation("SwitchUser", &DropdownProfile::SwitchUser);
        f.Operation("HideParent", &DropdownProfile::HideParent);
    }

private:
    void SwitchUser(StringPresenter* idPresenter) {
        const std::string id = idPresenter ? idPresenter->GetValue() : "";
        if (id.empty() || !LocalData::userProvider().GetUser(id)) return;
        const auto child = Users::GetActiveChild();
        // A grown-up needs no gate, nor does a child that picks itself.
        if (!child || child->GetId() == id) return Enter(id, "Library");

        mParentalTargetUserId = id;
        // Without this, a listener left from an earlier, unfinished attempt would be told of the
        // result too.
        ParentalGate::ClearEventFinished();
        ParentalGate::EventFinished.Add(this, &DropdownProfile::OnParentalFinished);
        PresenterNavigator::OpenScreen("ParentalGate");
    }

    void OnParentalFinished(bool isPassed) {
        // Taking the id out means that a second result finds it empty and switches nobody.
        const std::string id = std::exchange(mParentalTargetUserId, "");
        if (isPassed && !id.empty()) Enter(id, "Dashboard");
    }

    static void Enter(const std::string& id, std::string_view grownUpScreen) {
        LocalData::userProvider().SwitchUser(id);
        LibraryScroller::StartAtTop();
        // Asks about the new profile. ProcessLoggedInFirstScreen queries the ratings itself, hence
        // the return before the query below.
        if (Users::GetActiveChild()) return ProfileSelectorScript::ProcessLoggedInFirstScreen();
        BookRatingAPIManager::QueryBookRatings();
        PresenterNavigator::OpenScreen(grownUpScreen, nullptr, 0);
    }

    void HideParent(const std::string& name) {
        // The search starts at the parent, so a match with its own name does not count.
        SceneObject* above = GetObject().GetParent();
        while (above && above->GetName() != name) above = above->GetParent();
        if (above && !name.empty()) above->SetActive(false);
    }

    std::string mParentalTargetUserId;  // waits for the gate
};

REGISTER_COMPONENT(DropdownProfile);
