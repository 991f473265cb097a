/*
 * Puts the routes for a child's reading, games and goal on the router. Those that change something
 * go through addChange, which makes a Progress for the child in the path and hands it to the
 * handler with the call. The others read from the store or from Statistics.
 */
#include "api/Progress.h"
#include "api/Routes.h"
#include "api/Statistics.h"
#include "store/Time.h"

namespace {

Answer TakeReadings(Progress progress, const Call& call) {
    // Taken before the readings are added, so the lastProcessedAt marks that AddReading sets don't
    // fall before the requestTime of the answer.
    const std::int64_t now = Time::Now();
    for (const Json& reading : call.body["results"]) progress.AddReading(reading);
    return Result({{"requestTime", now}});
}

Answer ListBooks(Store& store, const Call& call) {
    Json books = Json::array();
    // The store keeps books by id, but clients get a plain array; each entry carries its own
    // bookId from Progress::BookData.
    for (const auto& [id, data] : store.Of(call.Number("child"), "books").items()) books.push_back(data);
    return List(books);
}

// What a child did in the book comes with its readings; the rest is set here.
Answer SaveBook(Progress progress, const Call& call) {
    const std::string& book = call.names.at("book");
    // Checked before BookData, which would make an entry for the book.
    if (call.body["bookId"] != book) throw Refusal(422, "bookId isn't the book of the path");
    Json& data = progress.BookData(book);
    for (const char* member : {"favourite", "parentRecommended", "readLater", "downloaded"}) {
        // A member that the body leaves out keeps its value; one that is sent as null is stored as
        // null.
        if (call.body.contains(member)) data[member] = call.body[member];
    }
    return Result(data);
}

Answer TakeGames(Progress progress, const Call& call) {
    for (const Json& game : call.body["results"]) progress.AddGame(game);
    return Result(nullptr);
}

Answer Claim(Progress progress, const Call& call) {
    // Ids come as text. An unknown one makes ClaimPlaylist throw, so the claims after it aren't
    // reached.
    for (const Json& claim : call.body["playlists"])
        progress.ClaimPlaylist(std::atoi(claim["id"].get<std::string>().c_str()));
    return Result(nullptr);
}

Answer SetGoal(Progress progress, const Call& call) {
    progress.SetGoal(call.body["readTimeGoal"]);
    return Result(nullptr);
}

Answer ListOf(Store& store, const Call& call, const char* name) {
    const Json& list = store.Of(call.Number("child"), name);
    // A child without such records has null here; clients get an empty array instead.
    return Result(list.is_null() ? Json::array() : list);
}

}  // namespace

void AddReading(Router& router, Store& store, const Library& library) {
    const auto addChange = [&](const std::string& route, Answer (*change)(Progress, const Call&),
                               const std::string& shape) {
        // change is copied because it is a parameter that is gone when the call comes. store and
        // library are held by reference and must outlive the router.
        const auto answer = [&, change](const Call& call) {
            return change({store, library, call.Number("child")}, call);
        };
        router.Add(route, Caller::carer, answer, shape);
    };
    addChange("PUT mobile/child/{child}/bookUserData/{book}", SaveBook, "BookUserData");
    addChange("POST mobile/child/{child}/readBook", TakeReadings, "ReadingUpload");
    addChange("POST mobile/child/{child}/gamePlayResult", TakeGames, "GameUpload");
    addChange("POST mobile/child/{child}/playlistBadgeClaim", Claim, "BadgeClaim");
    addChange("PUT mobile/child/{child}/readGoal", SetGoal, "ReadingGoal");

    router.Add("GET mobile/child/{child}/bookUserData locale", Caller::carer,
               [&](const Call& call) { return ListBooks(store, call); });
    router.Add("GET mobile/child/{child}/gamePlayResults", Caller::carer,
               [&](const Call& call) { return ListOf(store, call, "games"); });
    router.Add("GET mobile/child/{child}/analizedVoices", Caller::carer,
               [&](const Call& call) { return ListOf(store, call, "voices"); });
    router.Add("GET mobile/child/{child}/stat", Caller::carer, [&](const Call& call) {
        return Result(Statistics::Report(store, library, call.Number("child")));
    });
    router.Add(
        "GET mobile/child/{child}/streakHistory filters[dateFrom] filters[dateTo]", Caller::carer,
        [&](const Call& call) {
            return Result(Statistics::History(store, call.Number("child"), call.query.at("filters[dateFrom]"),
                                              call.query.at("filters[dateTo]")));
        });
}
