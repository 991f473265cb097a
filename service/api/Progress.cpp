/*
 * Stores what a child did and works out the rewards. AddReading first updates the readings and the
 * book's totals, then calls RewardBook and RewardStreak, which read them back from the store.
 * Badges go through Award, which also notifies the child. Against repeats stand IsRepeat for
 * records, and the "rewards", "rewardedDays" and "claimedPlaylists" lists for what was already
 * given.
 */
#include "api/Progress.h"

#include <algorithm>
#include <sstream>

#include "api/Notifications.h"
#include "api/ReadingDays.h"
#include "store/DataFile.h"
#include "store/Time.h"

namespace {

constexpr float patience = 0.6f;  // of the narration: less is leafing, not reading

// The result tells whether the item was new; ClaimPlaylist stops on false.
bool AddOnce(Json& list, const Json& item) {
    if (std::ranges::find(list, item) != list.end()) return false;
    list.push_back(item);
    return true;
}

// A device may write the same moment in another zone the second time.
bool IsRepeat(const Json& known, const Json& record, const char* time) {
    // Members that a record lacks compare as null, so one check serves readings, which have no
    // game type, and games. Times are compared as moments: 10:00 at one hour ahead of UTC equals
    // 09:00 UTC.
    return std::ranges::any_of(known, [&](const Json& one) {
        if (one["duration"] != record["duration"]) return false;
        const auto isSame = [&](const char* name) {
            return one.value(name, Json()) == record.value(name, Json());
        };
        return isSame("bookId") && isSame("pageNumber") && isSame("gameTypeId") &&
               Time::Parse(one[time]) == Time::Parse(record[time]);
    });
}

// Both values add up over all readings of the book. With 10 pages and 100 seconds of narration, it
// takes ten different pages and about 60 seconds.
bool IsRead(const Json& data, const Json& book) {
    return data["pagesVisited"].size() >= book["numberOfPages"].get<std::size_t>() &&
           data["timeSpent"].get<float>() >= patience * book["narrationTime"].get<float>();
}

// "5:50,10:100": fifty coins for five days in a row, and so on.
std::map<int, int> ReadBonusSteps(const std::string& text) {
    std::map<int, int> steps;
    std::istringstream stream(text);
    int days = 0, coins = 0;
    // For "5:50,10:100" the first round reads 5, the colon and 50; the step then takes the comma,
    // and the next round reads 10 and 100. At the end of the text the reads fail and the loop
    // stops. An empty text gives no steps.
    for (char mark; stream >> days >> mark >> coins; stream >> mark) steps[days] = coins;
    return steps;
}

}  // namespace

Json& Progress::BookData(const std::string& book) {
    Json& data = mStore.Of(mChild, "books")[book];
    data["bookId"] = book;
    return data;
}

void Progress::AddReading(const Json& reading) {
    const std::string id = reading["bookId"];
    Json& data = BookData(id);
    // Also for a repeat: the client adds every reading that it sent after this mark.
    data["lastProcessedAt"] = Time::Now();
    Json& readings = mStore.Of(mChild, "readings");
    // Has to come before the sums below, or a reading sent twice would add its time twice.
    if (IsRepeat(readings, reading, "startedAt")) return;
    readings.push_back(reading);

    const float duration = reading["duration"];
    Json& pages = data["pagesVisited"];
    if (pages.is_null()) pages = Json::array();
    for (const Json& page : reading["pagesVisited"]) AddOnce(pages, page);
    data["timeSpent"] = data.value("timeSpent", 0.0f) + duration;
    data["lastPageVisited"] = reading["lastPageVisited"];

    const std::string day = Time::DayOf(reading["startedAt"]);
    // The end of the reading, but not later than now, so a device clock that runs ahead can't date
    // a notification in the future.
    const auto end =
        std::min<std::int64_t>(*Time::Parse(reading["startedAt"]) + duration * 1000.0, Time::Now());
    // Both need the reading stored and the totals updated, so they come last.
    RewardBook(id, day, end);
    RewardStreak(day, end);
}

void Progress::AddGame(Json game) {
    Json& games = mStore.Of(mChild, "games");
    if (IsRepeat(games, game, "beginsAt")) return;
    game["id"] = mStore.NewId();
    games.push_back(std::move(game));
}

void Progress::ClaimPlaylist(int id) {
    const Json* playlist = mLibrary.Find("bookPlaylists", id);
    if (!playlist) throw Refusal(404, "no such playlist");
    const std::string name = std::to_string(id);
    // The claim is noted before anything is given, so a second claim ends here without a badge,
    // tests or notifications.
    if (!AddOnce(mStore.Of(mChild, "claimedPlaylists"), name)) return;
    Award(playlist->at("badgeId"), "playlistbadge://" + name, Message("playlistRead", playlist->at("title")),
          Time::Now());

    for (const Json& test : mLibrary.Get("tests")) {
        if (test.value("playlistID", Json()) != id) continue;
        GiveTest(test["testId"], "");
        Notify(mStore, mChild,
               {{"link", "comptest://" + test["testId"].dump()},
                {"message", Message("playlistTest", playlist->at("title"))}});
    }
}

void Progress::SetGoal(int seconds) {
    if (seconds <= 0) throw Refusal(422, "readTimeGoal must be above 0");
    const ReadingDays days(mStore, mChild);
    const std::string today = days.Today();
    // The entry says which goal held until today. emplace keeps an existing one: going from 1200
    // to 900 and then to 600 on one day leaves 1200 here, which is right for the days before.
    mStore.Of(mChild, "earlierGoals").emplace(today, days.GoalOn(today));
    mStore.User(mChild)["readTimeGoal"] = seconds;
    // A lower goal can make today count at once, without another reading.
    RewardStreak(today, Time::Now());
}

Json& Progress::GiveTest(int id, const std::string& deadline) {
    const auto isIt = [&](const Json& test) { return test["testId"] == id; };
    const Json& all = mLibrary.Get("tests");
    const auto found = std::ranges::find_if(all, isIt);
    if (found == all.end()) throw Refusal(404, "no such test");
    Json test = Translate(*found, "en");
    test["exp"] = deadline.empty() ? "" : deadline + " 00:00:00";
    test["results"] = Json::array();
    test["timeOfCompletion"] = "";

    Json& tests = mStore.Of(mChild, "tests");
    const auto earlier = std::ranges::find_if(tests, isIt);
    // The assignment belongs to the last branch alone: a new test is appended, an earlier copy is
    // overwritten along with its results.
    return earlier == tests.end() ? tests.emplace_back(test) : *earlier = test;
}

// A book that is read for the first time earns its coins and its badge, and meets its assignments.
void Progress::RewardBook(const std::string& id, const std::string& day, std::int64_t moment) {
    const Json* book = mLibrary.FindBook(std::atoi(id.c_str()));
    Json& rewards = mStore.Of(mChild, "rewards");
    const auto isForIt = [&](const Json& reward) { return reward.value("book", "") == id; };
    Json& data = BookData(id);
    // A reward that names the book marks it as done. A book that isn't read yet leaves here
    // without a mark, so a later reading tries again.
    if (!book || std::ranges::any_of(rewards, isForIt) || !IsRead(data, *book)) return;
    rewards.push_back({{"book", id}, {"points", book->at("experiencePoints")}, {"day", day}});
    if (book->contains("badges")) {
        Award(book->at("badges")["id"], "bookbadge://" + id, Message("bookRead", book->at("title")), moment);
    }
    if (!data.contains("assignedBooks")) return;
    for (Json& assignment : data["assignedBooks"]) {
        // If expiresAt can't be parsed, the comparison with the empty optional is false and the
        // assignment counts as missed.
        assignment["isCompletedUntilExpire"] = moment <= Time::Parse(assignment["expiresAt"]);
    }
}

// A day that is reported late can join two streaks; it earns the steps that neither of them had reached.
void Progress::RewardStreak(const std::string& day, std::int64_t moment) {
    Json& rewarded = mStore.Of(mChild, "rewardedDays");
    if (rewarded.contains(day)) return;
    const ReadingDays days(mStore, mChild);
    if (!days.Counts(day)) return;
    // Marked only once the day counts, so a day still short of its goal is looked at again with
    // its next reading.
    rewarded[day] = true;
    const int before = days.CountBefore(day), after = days.CountAfter(day);
    const auto isReached = [&](int step) {
        // With 3 days before and 4 after, the streak becomes 8 long: steps 5 to 8 are new, while
        // up to 4 the longer part had already reached them.
        return step > std::max(before, after) && step <= before + 1 + after;
    };

    for (const auto& [step, coins] : ReadBonusSteps(mLibrary.GetSetting("streak_bonus_steps"))) {
        if (isReached(step)) mStore.Of(mChild, "rewards").push_back({{"points", coins}, {"day", day}});
    }
    for (const Json& badge : mLibrary.Get("badges")) {
        // A badge without a streak gives 0, which is never reached because the counts aren't
        // negative.
        if (!isReached(badge.value("streak", 0))) continue;
        const std::string step = badge["streak"].dump();
        Award(badge["id"], "streakbadge://" + step, Message("streak", step), moment);
    }
}

// The badge is added once, but the notification goes out on each call, so callers must rule out
// repeats first.
void Progress::Award(const Json& badge, const std::string& link, const Json& message, std::int64_t moment) {
    AddOnce(mStore.User(mChild)["badges"], badge);
    Notify(mStore, mChild, {{"link", link}, {"message", message}, {"createdAt", Time::ToText(moment)}});
}
