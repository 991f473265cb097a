/*
 * Decides whether the invitation is due, and records when a user closed it. Both functions work on
 * the same stored record and measure the day with IsWithinADay.
 */
#include "notifications/popups/NoChildrenCard.h"

#include <algorithm>

#include "base/Clock.h"
#include "notifications/Stored.h"
#include "session/Restrictions.h"
#include "session/Users.h"

namespace {

constexpr std::string_view key = "child_check_users";

// When each user last closed the card, in local time.
struct CheckJsonData {
    // The two lists run side by side: a time belongs to the id at the same position.
    std::vector<std::string> usersIds;
    std::vector<std::string> dateTime;

    void Describe(Fields& f) { f("usersIds", usersIds)("dateTime", dateTime); }

    // Empty for a user who is new to the record.
    std::string& GetTimeOf(const std::string& userId) {
        const auto place = static_cast<std::size_t>(std::ranges::find(usersIds, userId) - usersIds.begin());
        // Stored lists may differ in length. Three ids with two times get an empty third time
        // here, so that the position found is valid in both.
        dateTime.resize(usersIds.size());
        if (place < usersIds.size()) return dateTime[place];
        usersIds.push_back(userId);
        return dateTime.emplace_back();
    }
};

// Text that can't be parsed, such as the empty one of a new user, counts as not closed.
bool IsWithinADay(const std::string& time) {
    const auto closed = Stored::ParseTime(time);
    return closed && closed->AddDays(1) >= Clock::GetNow();
}

}  // namespace

bool NoChildrenCard::IsDue() {
    if (!Restrictions::IsUserDataAvailable()) return false;
    LogInfo("ChildCheck query is being run");
    const auto user = Users::GetActive();
    if (!Query::UserIsTeacherOrParent(user) || !Users::GetChildren().empty() || user->IsUserSSO())
        return false;
    LogInfo("ChildCheck query is continueing with user: " + user->GetId() + " " + user->GetName());
    return !IsWithinADay(Stored::Load<CheckJsonData>(key).GetTimeOf(user->GetId()));
}

void NoChildrenCard::RememberClosing() {
    const auto user = Users::GetActive();
    if (!user) return;
    auto record = Stored::Load<CheckJsonData>(key);
    // This is a reference into the record, so the assignment below changes what is saved.
    std::string& time = record.GetTimeOf(user->GetId());
    // Closing the card again within the day keeps the first time and doesn't prolong the pause.
    if (IsWithinADay(time)) return;
    time = Stored::FormatTime(Clock::GetNow());
    Stored::Save(key, record);
}
