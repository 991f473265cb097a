/*
 * Makes a chosen profile active and leads it to the library, stopping at the set-up steps that a
 * child still has open. ProcessLoggedInFirstScreen starts from None; later steps call
 * ProcessNextScreen with themselves as finished, and the next screen is worked out afresh from the
 * active child's record. The user must therefore be switched before either is called.
 */
#include "app/profiles/ProfileSelectorScript.h"

#include "assessments/placement/AssessmentTestsManager.h"
#include "assessments/reading_level/DetermineProperForm.h"
#include "assessments/results/UnsentResults.h"
#include "data_model/providers/IUserProvider.h"
#include "local_db/LocalData.h"
#include "notifications/LocalNotifications.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "session/BookRatingAPIManager.h"
#include "session/Restrictions.h"
#include "session/Users.h"

REGISTER_COMPONENT(ProfileSelectorScript);

namespace {

using ScreenOrder = ProfileSelectorScript::ScreenOrder;

// Indexed by ScreenOrder, so both must keep the same order: TestLauncher is 3 and picks the fourth
// name.
constexpr std::array screenNames{"None", "AvatarPickerReg", "TopicPickerReg", "TestLauncher", "Library"};

bool NeedsTest(const Record<Model::Child>& child) {
    // A date without an ability, or the reverse, does not settle the matter. A completed test or a
    // reading result waiting to be sent does, even while the record lacks them.
    if (child->lexileTestDate && child->ability) return false;
    if (AssessmentTestsManager::Instance->HasCompletedTest(child->GetId())) return false;
    if (UnsentResults::Instance->HasReading(child->GetId())) return false;
    return Query::CanStartLexile(child) || Query::CanStartAssessment(child);
}

// Considers just the steps after the finished one, so a skipped step does not come up again. After
// AvatarPickerReg (1), 1 < 1 rules out the avatar even if none is set, and 1 < 2 leads to the
// topics if there are none.
ScreenOrder DeterminateNextScreen(ScreenOrder finished, const Record<Model::Child>& child) {
    const bool hasAvatar = child->avatar && !child->avatar->GetId().empty();
    const bool hasTopics = child->interestedTopics && !child->interestedTopics->empty();
    if (finished < ScreenOrder::AvatarPickerReg && !hasAvatar) return ScreenOrder::AvatarPickerReg;
    if (finished < ScreenOrder::TopicPickerReg && !hasTopics) return ScreenOrder::TopicPickerReg;
    if (finished < ScreenOrder::TestLauncher && NeedsTest(child)) return ScreenOrder::TestLauncher;
    return ScreenOrder::Library;
}

}  // namespace

void ProfileSelectorScript::ProcessLoggedInFirstScreen() {
    BookRatingAPIManager::QueryBookRatings();
    LocalNotifications::CheckReadStreak();
    ProcessNextScreen(ScreenOrder::None);
}

void ProfileSelectorScript::ProcessNextScreen(ScreenOrder finished) {
    const ScreenOrder next = GetScreenBeforeLibrary(finished);
    if (next == ScreenOrder::TestLauncher) DetermineProperForm::SelectProperTestForm({.isOnboarding = true});
    PresenterNavigator::OpenScreen(screenNames[static_cast<std::size_t>(next)], nullptr,
                                   next == ScreenOrder::Library ? 0 : -1);
}

ScreenOrder ProfileSelectorScript::GetScreenBeforeLibrary(ScreenOrder finished) {
    const auto child = Users::GetActiveChild();
    // Without an active child, as for a grown-up, there are no steps to take.
    return child ? DeterminateNextScreen(finished, child) : ScreenOrder::Library;
}

void ProfileSelectorScript::Describe(Fields& f) {
    Component::Describe(f);
    f("idPresenter", mIdPresenter).Operation("SwitchUser", &ProfileSelectorScript::SwitchUser);
    f.Operation("AutoOpenAvatarOrTopicSelector", &ProfileSelectorScript::AutoOpenAvatarOrTopicSelector);
}

void ProfileSelectorScript::OnCreate() {
    if (auto* screen = GetObject().Get<PresenterScreen>())
        screen->BeforeLoadScreen.Add(this, &ProfileSelectorScript::BerforePageLoad);
}

void ProfileSelectorScript::BerforePageLoad(PresenterScreen::BeforeLoadState& state) {
    if (Restrictions::IsUserDataAvailable()) return;
    state.redirected = true;
    ProcessLoggedInFirstScreen();
}

void ProfileSelectorScript::AutoOpenAvatarOrTopicSelector() {
    // If the account that logged in is itself a child, it goes on without picking a card.
    if (Users::AsChild(Users::GetLoggedIn())) SwitchUser();
}

void ProfileSelectorScript::SwitchUser() {
    LocalData::userProvider().SwitchUser(mIdPresenter->GetValue());
    ProcessLoggedInFirstScreen();
}
