/*
 * Fetches the days of a user's reading history for one month and sets the daily reading goal. Both
 * functions first let HasUser report a missing user and only then send a request. HistoryRange
 * turns the month into the two dates of the query.
 */
#include "api/endpoints/children/ReadingHistoryEndpoint.h"

#include "api/endpoints/Requests.h"
#include "api/engine/ReadAnswer.h"
#include "base/Logging.h"

namespace {

struct SetGoalWrapper {
    int readTimeGoal = 0;
    void Describe(Fields& f) { f("readTimeGoal", readTimeGoal); }
};

// Tells errorCallback about a missing user itself, so callers only have to return when this is
// false.
bool HasUser(const Record<Model::User>& user, const ErrorMessage& errorCallback) {
    if (!user && errorCallback)
        errorCallback(ReadingHistoryEndpoint::INVALID_USER, Model::ErrorCode::Exception);
    return user != nullptr;
}

// The first ten characters of the sortable form are the day, without the time.
std::string ToDay(const DateTime& date) { return date.ToSortable().substr(0, 10); }

}  // namespace

namespace ReadingHistoryEndpoint {

// Months count from 1 to 12. March 2024 runs from 2024-02-29 to 2024-04-01; for December 2024 the
// division adds a year and the remainder gives month 1, so the end is 2025-01-01.
HistoryRange::HistoryRange(int targetYear, int targetMonth)
    : fromTime(DateTime::FromDate(targetYear, targetMonth, 1).AddDays(-1)),
      toTime(DateTime::FromDate(targetYear + targetMonth / 12, targetMonth % 12 + 1, 1)) {}

std::string HistoryRange::FromTimeS() const { return ToDay(fromTime); }
std::string HistoryRange::ToTimeS() const { return ToDay(toTime); }

void GetReadingHistory(const Record<Model::User>& user, int year, int month,
                       const std::function<void(Records<Model::ReadingHistory>)>& callback,
                       const ErrorMessage& errorCallback) {
    if (!HasUser(user, errorCallback)) return;
    Requests::SendAtOnce(errorCallback, [&](APIRequest& request) {
        const HistoryRange range(year, month);
        request.path = "child/" + user->GetId() + "/streakHistory";
        // The brackets of filters[dateFrom] are written as %5B and %5D, because the query goes
        // into the address just as it stands.
        request.query =
            "filters%5BdateFrom%5D=" + range.FromTimeS() + "&filters%5BdateTo%5D=" + range.ToTimeS();
        request.apiCallback = [callback, id = user->id](const std::string& answer) {
            auto days = ReadAnswer::AsList<Model::ReadingHistory>(answer);
            for (Model::ReadingHistory& day : days) day.userId = id;
            if (callback) callback(Share(std::move(days)));
        };
    });
}

void SetDailyGoal(const Record<Model::User>& user, int goalInSec, const std::function<void()>& callback,
                  const ErrorMessage& errorCallback) {
    if (!HasUser(user, errorCallback)) return;
    Requests::SendAtOnce(errorCallback, [&](APIRequest& request) {
        request.type = RequestType::PUT;
        request.path = "child/" + user->GetId() + "/readGoal";
        request.body = Json::Write(SetGoalWrapper{goalInSec});
        request.apiCallback = [callback](const std::string&) {
            LogInfo("Readgoal API call success");
            if (callback) callback();
        };
    });
}

}  // namespace ReadingHistoryEndpoint
