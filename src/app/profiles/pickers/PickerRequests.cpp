// Saves the animal or the topics that a child has chosen, in its set-up or from the dashboard.
#include "app/profiles/ProfileSelectorScript.h"
#include "app/sign_in/FormRequests.h"
#include "base/Logging.h"
#include "local_db/LocalData.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/queries/QueryType.h"
#include "session/DashboardChild.h"
#include "session/Users.h"

using namespace FormRequests;
using enum EProcessResponseCode;
using ScreenOrder = ProfileSelectorScript::ScreenOrder;

namespace {

// Decides where a saved choice leads: on through the set-up or back to the dashboard.
enum class PickerType { Onboarding, Dashboard };

void GoOn(PickerType type, ScreenOrder finished) {
    if (type == PickerType::Onboarding) return ProfileSelectorScript::ProcessNextScreen(finished);
    PresenterNavigator::OpenScreen("Dashboard");
}

// Shared by both pickers. Request supplies logLine, success, failure, pickerType and a static
// Apply that puts the ids into a child. The change of screen is left to the request's OnSuccess,
// so a refused or failed save does not move on.
template <class Request>
std::shared_ptr<Request> SaveChoice(const QueryParams& params, PickerType type) {
    LogInfo(Request::logLine);
    const auto request = IProcess::Create<Request>(params);
    // Set before the save, as OnSuccess reads it to choose the next screen.
    request->pickerType = type;
    const std::string childId = params.GetText("childId");
    const auto child = Users::AsChild(Query::GetDashboardTargetUserByParam(childId));
    const std::vector<std::string> ids = params.GetTexts("selectedIds");
    // The parameter has to be there but may be empty; then the target is whoever the lookup gives.
    // An empty selection is refused, which also lets Apply take the first id unchecked.
    if (!params.Has("childId") || !child || ids.empty()) return Refuse(request, Error);
    // The one who was asked may have been removed on another device.
    if (!childId.empty() && !LocalData::userProvider().GetUser(childId)) return Refuse(request, Error);

    // Changing a copy keeps a choice that is not yet saved out of the record found above.
    const auto changed = Model::Copy(*child);
    Request::Apply(ids, *changed);
    LocalData::userProvider().SaveChild(*changed, std::nullopt,
                                        ReportTo(request, Request::success, Request::failure), false);
    return request;
}

}  // namespace

namespace ScreenModel {

struct AvatarPickerRequest : UIModelOf<AvatarPickerRequest, IProcess> {
    static constexpr const char* logLine = "AvatarPickerRequest query run";
    static constexpr auto success = SuccessAvatarPick, failure = ErrorAvatarPick;
    PickerType pickerType = PickerType::Onboarding;

    static void Apply(const std::vector<std::string>& ids, Model::Child& child) {
        // A new object, not a change to the old avatar, which the copy may still share with the
        // original. It carries the id alone, and ids after the first are ignored.
        const auto avatar = std::make_shared<Model::Avatar>();
        avatar->id = ids.front();
        child.avatar = avatar;
    }
    void OnSuccess(const ProcessResponseCode&) override { GoOn(pickerType, ScreenOrder::AvatarPickerReg); }
};

struct TopicPickerRequest : UIModelOf<TopicPickerRequest, IProcess> {
    static constexpr const char* logLine = "TopicPickerRequest query run";
    static constexpr auto success = SuccessTopicPick, failure = ErrorTopicPick;
    PickerType pickerType = PickerType::Onboarding;

    static void Apply(const std::vector<std::string>& ids, Model::Child& child) {
        // Replaces the whole list: topics a and b followed by a choice of b and c leave b and c.
        child.interestedTopics = ids;
    }
    // In the set-up, only the test can still come between the topics and the library.
    void OnSuccess(const ProcessResponseCode&) override { GoOn(pickerType, ScreenOrder::TopicPickerReg); }
};

}  // namespace ScreenModel

namespace Query {

// The choice itself is saved as in the Onboarding twin; just the screen that follows differs.
auto AvatarPickerRequest(const QueryParams& params) {
    return SaveChoice<ScreenModel::AvatarPickerRequest>(params, PickerType::Dashboard);
}

auto AvatarPickerOnboardingRequest(const QueryParams& params) {
    return SaveChoice<ScreenModel::AvatarPickerRequest>(params, PickerType::Onboarding);
}

auto TopicPickerRequest(const QueryParams& params) {
    return SaveChoice<ScreenModel::TopicPickerRequest>(params, PickerType::Dashboard);
}

auto TopicPickerOnboardingRequest(const QueryParams& params) {
    return SaveChoice<ScreenModel::TopicPickerRequest>(params, PickerType::Onboarding);
}

REGISTER_REQUEST(AvatarPickerRequest);
REGISTER_REQUEST(AvatarPickerOnboardingRequest);
REGISTER_REQUEST(TopicPickerRequest);
REGISTER_REQUEST(TopicPickerOnboardingRequest);

}  // namespace Query
