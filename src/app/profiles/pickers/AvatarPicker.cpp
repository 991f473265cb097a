// The animals that a child can choose from, and the ways out of their screens.
#include "app/profiles/ChosenChild.h"
#include "base/Logging.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "screens/framework/forms/SubmitController.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/presenters/StateRedirectPresenter.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/translation/TranslationManager.h"
#include "screens/framework/translation/Wording.h"
#include "screens/models/pickers/AvatarPickerItems.h"
#include "session/DashboardChild.h"
#include "session/Users.h"

// Holds for whom an animal is picked and where the screens lead afterwards. The Set operations
// store this, and the Apply and Open ones pass it on to forms, redirects and the navigator. The
// state is static, so the instance that sets it need not be the one that reads it, and it lasts
// until it is set again.
class AvatarPicker : public Component {
public:
    // Public since the query below reads it.
    static inline ChosenChild currentChild;

    void Describe(Fields& f) override {
        Component::Describe(f);
        f.Operation("SetCurrentChild", &AvatarPicker::SetCurrentChild);
        f.Operation("SetReturnToActivePresenterScreen", &AvatarPicker::SetReturnToActivePresenterScreen);
        f.Operation("SetReturnScreen", &AvatarPicker::SetReturnScreen);
        f.Operation("SetReturnTab", &AvatarPicker::SetReturnTab);
        f.Operation("ApplyReturn", &AvatarPicker::ApplyReturn);
        f.Operation("ApplyReturnByState", &AvatarPicker::ApplyReturnByState);
        f.Operation("OpenReturnScreen", &AvatarPicker::OpenReturnScreen);
        f.Operation("AvatarSelectorSkip", &AvatarPicker::AvatarSelectorSkip);
        f.Operation("AvatarSelectorContinue", &AvatarPicker::AvatarSelectorContinue);
    }

protected:
    void OnCreate() override { currentChild.LeaveWhenRemoved(*this); }

private:
    void SetCurrentChild(StringPresenter* idPresenter) { currentChild.Choose(idPresenter); }
    // The tab stays as it was, so a button that needs another one sets that as well.
    void SetReturnScreen(const std::string& screen) { returnScreen = screen; }
    void SetReturnTab(int tab) { returnTab = tab; }

    void SetReturnToActivePresenterScreen() {
        const PresenterScreen* shown = PresenterNavigator::GetActivePresenterScreen();
        // With no screen shown, the empty name makes the Apply and Open operations leave
        // everything as it is.
        returnScreen = shown ? shown->GetName() : "";
        returnTab = shown ? shown->GetActiveTab() : -1;
    }

    void ApplyReturn(SubmitController* submit) {
        if (!submit || returnScreen.empty()) return;
        submit->screen = returnScreen;
        submit->activeTabIndex = returnTab;
    }

    void ApplyReturnByState(StateRedirectPresenter* redirect) {
        LogInfo("ApplyReturnByState: " + returnScreen);
        // Entry 1 is replaced and entry 0 kept, so the list needs two entries or more.
        if (!returnScreen.empty() && redirect && redirect->redirectScreens.size() > 1)
            redirect->redirectScreens[1] = returnScreen;
    }

    void OpenReturnScreen() {
        if (!returnScreen.empty()) PresenterNavigator::OpenScreen(returnScreen, nullptr, returnTab);
    }

    void AvatarSelectorSkip(SubmitController* submit) {
        // Without an active child the form keeps the screen it has.
        if (const auto child = Users::GetActiveChild(); child && submit)
            submit->screen = GetNextScreen(*child);
    }

    void AvatarSelectorContinue(SubmitController* submit) {
        const auto child = Users::GetActiveChild();
        if (!child || !submit) return;
        // The form leads to AvatarPickInProcess first, while the screen to follow it waits in
        // returnScreen.
        returnScreen = GetNextScreen(*child);
        submit->screen = "AvatarPickInProcess";
    }

    // A child that already has topics needs no topic step.
    static std::string GetNextScreen(const Model::Child& child) {
        return child.interestedTopics && !child.interestedTopics->empty() ? "Library" : "TopicPickerReg";
    }

    static inline std::string returnScreen;
    static inline int returnTab = -1;
};

REGISTER_COMPONENT(AvatarPicker);

namespace Query {

std::shared_ptr<ScreenModel::AvatarPickerItems> AvatarPicker() {
    auto model = std::make_shared<ScreenModel::AvatarPickerItems>();
    // The leading :: means the class, as this function has the same name inside Query.
    const auto target = GetDashboardTargetUserByParam(::AvatarPicker::currentChild.GetId());
    for (const auto& avatar : LocalData::avatarTable().GetAll()) {
        auto& item = model->AddItem<ScreenModel::AvatarPickerItem>();
        item.id = avatar->GetId();
        item.image = DynamicImage(avatar->mediaUrls, false, true);
        // Compared by id. A target without an avatar leaves each item unselected, and so does
        // having no target.
        item.selected = target && target->avatar && target->avatar->GetId() == item.id;
    }
    // The animals are listed even without a target; the greeting and the id need one.
    if (!target) return model;

    // Both greetings share one wording, filled with the word of welcome, the name and the
    // question, in that order.
    const auto greetWith = [&](std::string_view question) {
        return Wording::Fill("avatar_greeting",
                             {TranslationManager::GetTranslation("avatar_hi"), target->GetName(),
                              TranslationManager::GetTranslation(question)});
    };
    model->pleaseSelect = greetWith("avatar_please_select");
    model->pleaseSelectReg = greetWith("avatar_please_select_reg");
    model->targetUserId = target->GetId();
    return model;
}
REGISTER_QUERY(AvatarPicker, ScreenModel::AvatarPickerItem);

}  // namespace Query
