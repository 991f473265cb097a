#include <algorithm>
#include <set>

#include "api/Routes.h"
#include "api/Statistics.h"
#include "store/Time.h"

namespace {

constexpr float patience = 0.6f;  // of the narration: less is leafing, not reading

std::string Text(const Json& id) { return id.is_string() ? id.get<std::string>() : id.dump(); }

Json& BookOf(Store& store, int child, const std::string& book) {
    Json& books = store.Of(child, "books");
    Json& data = books[book];
    data["bookId"] = book;
    return data;
}

bool IsRead(const Json& data, const Json& book) {
    const float length = book["narrationTime"];
    return data["pagesVisited"].size() >= book["numberOfPages"].get<std::size_t>() &&
           data["timeSpent"].get<float>() >= patience * length;
}

void AddOnce(Json& list, const Json& item) {
    if (std::ranges::find(list, item) == list.end()) list.push_back(item);
}

// A book that is read for the first time earns its points and badges.
void Reward(Store& store, const Library& library, int child, const Json& reading) {
    const std::string id = reading["bookId"];
    const Json* book = library.FindBook(std::atoi(id.c_str()));
    Json& rewards = store.Of(child, "rewards");
    const bool isRewarded =
        std::ranges::any_of(rewards, [&](const Json& reward) { return reward["book"] == id; });
    if (!book || isRewarded || !IsRead(BookOf(store, child, id), *book)) return;
    rewards.push_back(
        {{"book", id}, {"points", book->at("experiencePoints")}, {"day", Time::DayOf(reading["startedAt"])}});
    for (const Json& badge : library.List("badges", "en")) {
        for (const Json& wanted : badge["bookIds"]) {
            if (Text(wanted) == id) AddOnce(store.User(child)["badges"], badge["id"]);
        }
    }
}

Answer TakeReadings(Store& store, const Library& library, const Call& call) {
    const int child = call.Number("child");
    const std::int64_t now = Time::Now();
    for (const Json& reading : call.body["results"]) {
        store.Of(child, "readings").push_back(reading);
        Json& data = BookOf(store, child, reading["bookId"]);
        for (const Json& page : reading["pagesVisited"]) AddOnce(data["pagesVisited"], page);
        data["timeSpent"] = data.value("timeSpent", 0.0f) + reading["duration"].get<float>();
        data["lastPageVisited"] = reading["lastPageVisited"];
        data["lastProcessedAt"] = now;
        Reward(store, library, child, reading);
    }
    return Result({{"requestTime", now}});
}

Answer ListBooks(Store& store, const Call& call) {
    Json books = Json::array();
    for (const auto& [id, data] : store.Of(call.Number("child"), "books").items()) books.push_back(data);
    return List(books);
}

// What a child did in the book comes with its readings; the rest is set here.
Answer SaveBook(Store& store, const Call& call) {
    const std::string& book = call.names.at("book");
    if (call.body["bookId"] != book) throw Refusal(422, "bookId isn't the book of the path");
    Json& data = BookOf(store, call.Number("child"), book);
    for (const char* member : {"favourite", "parentRecommended", "readLater", "downloaded"}) {
        if (call.body.contains(member)) data[member] = call.body[member];
    }
    return Result(data);
}

Answer TakeGames(Store& store, const Call& call) {
    Json& games = store.Of(call.Number("child"), "games");
    for (Json game : call.body["results"]) {
        game["id"] = store.NewId();
        games.push_back(std::move(game));
    }
    return Result(nullptr);
}

Answer ListOf(Store& store, const Call& call, const char* name) {
    const Json& list = store.Of(call.Number("child"), name);
    return Result(list.is_null() ? Json::array() : list);
}

Answer Claim(Store& store, const Library& library, const Call& call) {
    const int child = call.Number("child");
    const Json playlists = library.List("bookPlaylists", "en");
    for (const Json& claim : call.body["playlists"]) {
        const auto playlist =
            std::ranges::find_if(playlists, [&](const Json& one) { return claim["id"] == Text(one["id"]); });
        if (playlist == playlists.end()) throw Refusal(404, "no such playlist");
        AddOnce(store.Of(child, "claimedPlaylists"), claim["id"]);
        AddOnce(store.User(child)["badges"], playlist->at("badgeId"));
    }
    return Result(nullptr);
}

Answer ShowStatistics(Store& store, const Library& library, const Call& call) {
    const int child = call.Number("child");
    float minutes = 0, games = 0;
    int pages = 0, words = 0;
    std::set<std::string> opened;
    Json latest = Json::array();
    for (const Json& reading : store.Of(child, "readings")) {
        const std::string id = reading["bookId"];
        minutes += reading["duration"].get<float>() / 60;
        pages += static_cast<int>(reading["pagesVisited"].size());
        if (const Json* book = library.FindBook(std::atoi(id.c_str()))) words += book->value("wordCount", 0);
        if (opened.insert(id).second) latest.insert(latest.begin(), id);
    }
    for (const Json& game : store.Of(child, "games")) games += game["duration"].get<float>() / 60;
    const std::size_t read = store.Of(child, "rewards").size();
    return Result(
        {{"childId", child},
         {"readingMinutes", minutes},
         {"gameMinutes", games},
         {"booksCompleted", read},
         {"booksRead", opened.size()},
         {"pagesRead", pages},
         {"wordsRead", words},
         {"latestBookIds", latest},
         {"booksToComplete", opened.size() - read},
         {"lirraScore", std::min(1.0f, static_cast<float>(read) / library.Ids("v2/books").size())}});
}

}  // namespace

void AddReading(Router& router, Store& store, const Library& library) {
    router.Add("GET mobile/child/{child}/bookUserData locale", Caller::carer,
               [&](const Call& call) { return ListBooks(store, call); });
    router.Add(
        "PUT mobile/child/{child}/bookUserData/{book}", Caller::carer,
        [&](const Call& call) { return SaveBook(store, call); }, "BookUserData");
    router.Add(
        "POST mobile/child/{child}/readBook", Caller::carer,
        [&](const Call& call) { return TakeReadings(store, library, call); }, "ReadingUpload");
    router.Add(
        "POST mobile/child/{child}/gamePlayResult", Caller::carer,
        [&](const Call& call) { return TakeGames(store, call); }, "GameUpload");
    router.Add("GET mobile/child/{child}/gamePlayResults", Caller::carer,
               [&](const Call& call) { return ListOf(store, call, "games"); });
    router.Add(
        "POST mobile/child/{child}/playlistBadgeClaim", Caller::carer,
        [&](const Call& call) { return Claim(store, library, call); }, "BadgeClaim");

    router.Add("GET mobile/child/{child}/stat", Caller::carer,
               [&](const Call& call) { return ShowStatistics(store, library, call); });
    router.Add("GET mobile/child/{child}/streakHistory filters[dateFrom] filters[dateTo]", Caller::carer,
               [&](const Call& call) {
                   return Result(Statistics::History(store, store.User(call.Number("child")),
                                                     call.query.at("filters[dateFrom]"),
                                                     call.query.at("filters[dateTo]")));
               });
    router.Add(
        "PUT mobile/child/{child}/readGoal", Caller::carer,
        [&](const Call& call) {
            store.User(call.Number("child"))["readTimeGoal"] = call.body["readTimeGoal"];
            return Result(nullptr);
        },
        "ReadingGoal");

    router.Add("GET mobile/child/{child}/analizedVoices", Caller::carer,
               [&](const Call& call) { return ListOf(store, call, "voices"); });
}
