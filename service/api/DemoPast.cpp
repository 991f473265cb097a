/*
 * Gives demo users a history, so that their records look as if they had used the app for weeks.
 * PlayDemoPast takes the "past" entry out of each user that has one, and Past plays it: days of
 * reading first, then marks, games, claimed playlists, tests and recordings. Readings, games and
 * tests go through Progress, others are written into the store directly. Notifications are sorted
 * out last, since the steps before may have brought some. Dates are counted from today, so the
 * history never grows old.
 */
#include "api/DemoPast.h"

#include <algorithm>
#include <random>

#include "api/Notifications.h"
#include "api/Progress.h"
#include "store/Time.h"

namespace {

constexpr int longestSitting = 480;  // seconds
// A day's sittings take neighbouring entries from a random start and go round at the end. They
// aren't in order of the clock.
constexpr const char* sittings[] = {"T17:40", "T07:20", "T19:05", "T10:30", "T16:15", "T13:10", "T18:25"};

// One user's entry. Days are counted from today, -1 for yesterday.
class Past {
public:
    // The user's id seeds the random numbers, so the same entry plays out the same way each time
    // while two users differ.
    Past(Store& store, const Library& library, int user, Json past)
        : mStore(store),
          mLibrary(library),
          mUser(user),
          mPast(std::move(past)),
          mProgress(store, library, user),
          mRandom(user) {}

    // A list that the entry lacks becomes null when it is asked for, and its loop then does
    // nothing. LeaveNotifications must stay last, as it clears away what the steps before it
    // brought.
    void Play() {
        if (mPast.contains("avatar"))
            mStore.User(mUser)["avatar"] = *mLibrary.Find("avatars", mPast["avatar"]);
        std::string days = mPast.value("days", "");
        // Blanks only make the text easier to read. The last sign is today: "## +#" becomes four
        // signs, which stand for the days -3, -2, -1 and 0.
        std::erase(days, ' ');
        for (int i = 0; i < std::ssize(days); ++i) Read(i + 1 - static_cast<int>(days.size()), days[i]);
        for (const Json& book : mPast["books"]) Mark(book);
        for (const Json& game : mPast["games"]) PlayGame(game);
        for (const int playlist : mPast["claimed"]) mProgress.ClaimPlaylist(playlist);
        for (const Json& test : mPast["tests"]) TakeTest(test);
        for (const Json& recording : mPast["recordings"]) Record(recording);
        LeaveNotifications();
    }

private:
    static std::string DayAt(int day) { return Time::DaysLater(Time::Today(), day); }

    // '#' is a day that reached the goal, '+' one that got about half way.
    void Read(int day, char mark) {
        if (mark != '#' && mark != '+') return;
        // This gives 105 to 129 percent for a full day and 40 to 64 for a half one. With a goal of
        // 600 seconds, 105 percent are 630.
        const int percent = (mark == '#' ? 105 : 40) + static_cast<int>(mRandom() % 25);
        const int seconds = mStore.User(mUser)["readTimeGoal"].get<int>() * percent / 100;
        // 630 seconds ask for 630 / 480 + 1 = 2 books of 315 seconds each, and 240 seconds for
        // one. There may be more books than asked for, or none, and then the day stays empty.
        const std::vector<const Json*> books = ChooseBooks(day, seconds / longestSitting + 1);
        // Today's reading comes first thing in the morning, or it would lie ahead most of the day.
        const std::size_t first = mRandom() % std::size(sittings);
        for (std::size_t i = 0; i < books.size(); ++i) {
            const std::string start =
                day == 0 ? "T06:" + std::to_string(10 + 10 * i) : sittings[(first + i) % std::size(sittings)];
            Sit(*books[i], day, start, seconds / static_cast<int>(books.size()));
        }
    }

    // Those that are begun or finished that day; for the rest of the time, old friends.
    std::vector<const Json*> ChooseBooks(int day, std::size_t count) {
        std::vector<const Json*> chosen, finished;
        for (const Json& book : mPast["books"]) {
            // A book that the library doesn't have is passed over, so Sit can rely on finding each
            // one it gets.
            if (!mLibrary.FindBook(book["id"])) continue;
            // The default of 1 means tomorrow. The days played end at 0, so a book without "begun"
            // or "finished" never matches.
            if (book.value("begun", 1) == day || book.value("finished", 1) == day) chosen.push_back(&book);
            if (book.value("finished", 1) <= day) finished.push_back(&book);
        }
        // Finished books may come up more than once in a day. Without any the loop must not start,
        // as it would divide by zero.
        while (chosen.size() < count && !finished.empty())
            chosen.push_back(finished[mRandom() % finished.size()]);
        return chosen;
    }

    void Sit(const Json& book, int day, const std::string& start, int seconds) {
        const int all = mLibrary.FindBook(book["id"])->at("numberOfPages");
        // A book finished by that day is read to the end. Any other stops at least one page short,
        // so that it doesn't pass for finished: of 24 pages it gets 12 by default, and 23 if
        // "pages" says 30.
        const int count =
            book.value("finished", 1) <= day ? all : std::min(book.value("pages", all / 2), all - 1);
        Json pages = Json::array();
        // Pages count from 0, so 12 pages are 0 to 11 and the last one visited is 11.
        for (int page = 0; page < count; ++page) pages.push_back(page);
        mProgress.AddReading({{"bookId", book["id"].dump()},
                              {"startedAt", DayAt(day) + start + ":00"},
                              {"duration", seconds},
                              {"pagesVisited", pages},
                              {"lastPageVisited", count - 1}});
    }

    // Runs after the days of reading and adds to the records of the books what no sitting leaves
    // behind.
    void Mark(const Json& book) {
        const std::string id = book["id"].dump();
        Json& data = mProgress.BookData(id);
        for (const char* mark : {"favourite", "readLater", "parentRecommended"}) {
            if (book.contains(mark)) data[mark] = book[mark];
        }
        if (!book.contains("due")) return;
        data["assignedByTeachers"] = true;
        // The same members as an assignment made by an adult through the service, but written
        // directly, so no notification goes out. "due" is a day counted from today and may lie in
        // the past.
        data["assignedBooks"].push_back({{"bookId", id},
                                         {"userId", std::to_string(mUser)},
                                         {"teacherId", mStore.User(mUser)["teacher"].dump()},
                                         {"isCompletedUntilExpire", false},
                                         {"expiresAt", DayAt(book["due"]) + "T00:00:00"},
                                         {"createdAt", DayAt(-2) + "T09:00:00Z"}});
    }

    // The entry must have every member that is read here, since a constant JSON object can't add a
    // missing one.
    void PlayGame(const Json& game) {
        mProgress.AddGame({{"bookId", game["book"].dump()},
                           {"beginsAt", DayAt(game["day"]) + "T17:45:00Z"},
                           {"duration", 70 + mRandom() % 150},
                           {"gameTypeId", game["type"]},
                           {"readerId", std::to_string(mUser)},
                           {"pageNumber", game["page"]},
                           {"status", true},
                           {"numberOfElements", game["right"]},
                           {"numberOfCorrectAttempts", game["right"]},
                           {"numberOfWrongAttempts", game["wrong"]},
                           {"numberOfAttempts", game["right"].get<int>() + game["wrong"].get<int>()}});
    }

    // "missed" lists the questions, from 1, that got a wrong answer.
    void TakeTest(const Json& taken) {
        // Without "due" the test is given with an empty deadline. A test without "taken" stays
        // open, with no results.
        Json& test = mProgress.GiveTest(taken["id"], taken.contains("due") ? DayAt(taken["due"]) : "");
        if (!taken.contains("taken")) return;
        test["timeOfCompletion"] = DayAt(taken["taken"]) + " 16:30:00";
        for (const Json& question : test["questions"]) {
            const Json& options = question["options"];
            const auto right = std::ranges::find(options, question["answer"]) - options.begin();
            // One result is added per question, so their number so far plus one is the number of
            // the current question.
            const bool isMissed = std::ranges::count(taken["missed"], Json(test["results"].size() + 1)) > 0;
            test["results"].push_back({{"questionId", question["questionId"]},
                                       {"answer", (right + (isMissed ? 1 : 0)) % std::ssize(options)}});
        }
    }

    void Record(const Json& recording) {
        const std::string book = recording["book"].dump();
        // Recordings go straight into the user's list. The part {files} is stored as it stands,
        // not as a finished address.
        mStore.Of(mUser, "voices")
            .push_back({{"recordingId", recording["id"].dump()},
                        {"bookId", book},
                        {"gameDescription", recording["text"]},
                        {"pageNumber", recording["page"]},
                        {"pageGuid", recording["voice"]},
                        {"recordTime", DayAt(recording["day"]) + "T17:50:00"},
                        {"result", recording["score"]},
                        {"voiceUrl",
                         "{files}/readAloud/" + book + "/" + recording["voice"].get<std::string>() + ".wav"},
                        {"AIGenerated", recording["by"] == "machine"}});
    }

    // Most of what the weeks brought was seen long ago: only the latest of each "unread" link is left.
    void LeaveNotifications() {
        Json& notifications = mStore.Of(mUser, "notifications");
        // Takes the whole list out and leaves an empty one, to which the chosen notifications are
        // then added back.
        const Json brought = std::exchange(notifications, Json::array());
        for (const Json& link : mPast["unread"]) {
            // Searched from the back, where the latest ones are. A link that brought nothing is
            // left out, and the result follows the order of "unread", not that of time.
            const auto last = std::find_if(brought.rbegin(), brought.rend(),
                                           [&](const Json& one) { return one["link"] == link; });
            if (last != brought.rend()) notifications.push_back(*last);
        }
        // These come after the clearing, or they would be swept away with the rest.
        for (const Json& notification : mPast["notifications"]) Notify(mStore, mUser, notification);
    }

    Store& mStore;
    const Library& mLibrary;
    int mUser;
    Json mPast;
    Progress mProgress;
    std::minstd_rand mRandom;
};

}  // namespace

void PlayDemoPast(Store& store, const Library& library) {
    for (Json& user : store.Users()) {
        if (!user.contains("past")) continue;
        // Taken out before it is played, so a second call finds no entry and can't add the same
        // history twice.
        Json past = std::move(user["past"]);
        user.erase("past");
        Past(store, library, user["id"], std::move(past)).Play();
    }
}
