/*
 * Two requests through which screens send a test's outcome to the server. Each creates its process
 * object, checks its input, hands the work to UnsentResults and returns at once; the result is
 * reported on that object later. UnsentResults must exist by the time one runs with parameters.
 */
#include "assessments/placement/AssessmentTestFormManager.h"
#include "assessments/results/UnsentResults.h"
#include "base/Logging.h"
#include "base/Numbers.h"
#include "data_model/providers/IUserProvider.h"
#include "local_db/LocalData.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/submission/IProcess.h"
#include "session/Users.h"

// Neither changes the screen: that is left to the tests.
namespace ScreenModel {
struct SetChildLevelRequest : UIModelOf<SetChildLevelRequest, IProcess> {};
struct SendLexileResultsRequest : UIModelOf<SendLexileResultsRequest, IProcess> {};
}  // namespace ScreenModel

namespace Query {

using enum EProcessResponseCode;

std::shared_ptr<ScreenModel::SetChildLevelRequest> SetChildLevelReq(const QueryParams& params) {
    LogInfo("SetChildLevelRequest query run:");
    auto request = IProcess::Create<ScreenModel::SetChildLevelRequest>(params);
    // Without parameters nothing is sent or reported; the caller just gets the new object.
    if (params.IsEmpty()) return request;

    // The parameters' contents play no part here: the child is the active one and the level is
    // what the placement test has left in its manager.
    const auto child = Users::GetActiveChild();
    const auto level = AssessmentTestFormManager::currentLevel;
    if (!child || !level) {
        request->Report(Error);
        return request;
    }
    // The callback's copy of the pointer keeps the request alive until the server has answered.
    UnsentResults::Instance->SendLevel(
        child->GetId(), *level, [request](auto error) { request->Report(error ? Error : Success, error); });
    return request;
}
REGISTER_REQUEST(SetChildLevelReq);

std::shared_ptr<ScreenModel::SendLexileResultsRequest> SendLexileResultsReq(const QueryParams& params) {
    LogInfo("SendLexileResultsRequest query run:");
    auto request = IProcess::Create<ScreenModel::SendLexileResultsRequest>(params);
    if (params.IsEmpty()) return request;

    const auto child = Users::AsChild(LocalData::userProvider().GetUser(params.GetText("id")));
    const auto ability = Numbers::ParseInteger(params.GetText("ability"));
    const auto uncertainty = Numbers::ParseInteger(params.GetText("uncertainty"));
    const auto takenAt = DateTime::Parse(params.GetText("lexileTestDate"));
    // The child must be known and all three values must parse; otherwise it fails at once and
    // nothing is sent.
    if (!child || !ability || !uncertainty || !takenAt) {
        request->Report(Error);
        return request;
    }
    const StandardScore score{static_cast<int>(*ability), static_cast<int>(*uncertainty)};
    // The date also tells which kept test this is. It must match that of the kept reading to the
    // second, or the reading stays stored after the server has accepted the score.
    UnsentResults::Instance->SendScore(child->GetId(), score, *takenAt, [request](auto error) {
        request->Report(error ? ErrorSendLexileResults : SuccessSendLexileResults, error);
    });
    return request;
}
REGISTER_REQUEST(SendLexileResultsReq);

}  // namespace Query
