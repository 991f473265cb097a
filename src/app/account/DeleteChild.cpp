// Removes a child from the account.
#include "app/profiles/ChosenChild.h"
#include "app/sign_in/FormRequests.h"
#include "base/Logging.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "screens/framework/queries/QueryType.h"
#include "session/DashboardChild.h"

using namespace FormRequests;
using enum EProcessResponseCode;

// Lets the screen say which child is meant, before the request below is run.
class DeleteChild : public Component {
public:
    // Static, because the query has no component to ask; it reads the choice made here.
    static inline ChosenChild currentChild;

    void Describe(Fields& f) override {
        Component::Describe(f);
        f.Operation("SetCurrentChild", &DeleteChild::SetCurrentChild);
    }

private:
    void SetCurrentChild(StringPresenter* idPresenter) { currentChild.Choose(idPresenter); }
};

REGISTER_COMPONENT(DeleteChild);

namespace ScreenModel {

struct DeleteChildRequest : UIModelOf<DeleteChildRequest, IProcess> {
    void OnSuccess(const ProcessResponseCode&) override {
        // The dashboard must not come up with the removed child still as its current one.
        DashboardChild::current = nullptr;
        PresenterNavigator::OpenScreen("Dashboard");
    }
};

}  // namespace ScreenModel

namespace Query {

// Works on the child chosen earlier, not on an id in the params.
std::shared_ptr<ScreenModel::DeleteChildRequest> DeleteChildRequest(const QueryParams& params) {
    LogInfo("DeleteChildRequest query run");
    const auto request = IProcess::Create<ScreenModel::DeleteChildRequest>(params);
    const std::string id = DeleteChild::currentChild.GetId();
    // With no child chosen the request fails here, and the provider isn't called.
    if (id.empty()) return Refuse(request, Error);

    // ReportTo gets one code for each outcome; success leads to OnSuccess above.
    LocalData::userProvider().DeleteChild(id, ReportTo(request, SuccessDeleteChild, ErrorDeleteChild));
    LogInfo("DeleteChildRequest query run: target id: " + id);
    return request;
}
REGISTER_REQUEST(DeleteChildRequest);

}  // namespace Query
