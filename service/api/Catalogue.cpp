/*
 * Serves the catalogue, which is the same for every reader: lists by locale, the times of the
 * latest update, the ids of books and playlists, and files. AddCatalogue registers the routes, and
 * their handlers ask the library anew in each call. They hold it by reference, so it must outlive
 * the router. Lists and single values are wrapped by List and Result, while files go out as they
 * are with their own type.
 */
#include "api/Routes.h"

namespace {

// Each name is both the end of a route and the name of the list in the library, so a plain list is
// added by adding its name here.
const std::vector<std::string> plainLists{
    "terms",      "taxonomies",    "badges",  "faq",     "countries",          "books/popular",
    "bookSeries", "bookPlaylists", "avatars", "uiTexts", "tutorialslideshows", "v2/books"};

// Every value is a text, also one that holds JSON.
Answer ListConfiguration(const Library& library, const std::string& locale) {
    // A copy, so that the library's own rows keep their structure.
    Json rows = library.List("config", locale);
    for (Json& row : rows) {
        // The array [1,2] becomes the text "[1,2]". Values that are neither arrays nor objects
        // stay as they are.
        if (row["value"].is_structured()) row["value"] = row["value"].dump();
    }
    return List(rows);
}

Answer File(const Call& call, const Library& library) {
    const std::string& name = call.names.at("file");
    const std::string content = library.ReadFile(call.names.at("folder"), name);
    // The ending alone decides. Whatever has none of these three goes out as JSON.
    const std::string type = name.ends_with(".png")    ? "image/png"
                             : name.ends_with(".mp3")  ? "audio/mpeg"
                             : name.ends_with(".html") ? "text/html; charset=utf-8"
                                                       : "application/json";
    return {.body = content, .type = type};
}

}  // namespace

void AddCatalogue(Router& router, Library& library) {
    for (const std::string& name : plainLists) {
        router.Add("GET mobile/" + name + " locale", Caller::anybody, [&library, name](const Call& call) {
            return List(library.List(name, call.query.at("locale")));
        });
    }
    router.Add("GET mobile/config locale", Caller::anybody,
               [&](const Call& call) { return ListConfiguration(library, call.query.at("locale")); });
    // This route takes no locale, so the list is always the English one.
    router.Add("GET mobile/questionBank", Caller::anybody,
               [&](const Call&) { return List(library.List("questionBank", "en")); });

    router.Add("GET mobile/books/latestUpdate", Caller::anybody,
               [&](const Call&) { return Result(library.GetLatestUpdate()); });
    router.Add("GET mobile/questionBank/latestUpdate", Caller::anybody,
               [&](const Call&) { return Result(library.GetLatestUpdate()); });
    // Here the time is wrapped in an object, while the two routes above answer with the bare
    // value.
    router.Add("GET mobile/uiTexts/latestUpdate locale", Caller::anybody, [&](const Call&) {
        return Result({{"latestUpdate", library.GetLatestUpdate()}});
    });

    // Nothing is held back in any country.
    router.Add("GET mobile/whitelist/{country}", Caller::anybody,
               [&](const Call&) { return Result(library.Ids("v2/books")); });
    router.Add("GET mobile/whitelistPlaylists/{country}", Caller::anybody,
               [&](const Call&) { return Result(library.Ids("bookPlaylists")); });

    // Shared by the two routes that follow, which differ in their path and in who may call them.
    const auto archive = [&](const Call& call) {
        return Answer{.body = library.GetArchive(std::atoi(call.names.at("book").c_str())),
                      .type = "application/octet-stream"};
    };
    router.Add("GET mobile/books/{book}/download", Caller::account, archive);
    router.Add("GET files/archives/{book}", Caller::anybody, archive);
    // A path such as files/voices/7/a.ogg also fits the pattern with {copy} further down. The
    // route made for it stands before that one.
    router.Add("GET files/voices/{book}/{file}", Caller::anybody, [&](const Call& call) {
        return Answer{.body = library.ReadVoice(call.names.at("book"), call.names.at("file")),
                      .type = "audio/ogg"};
    });
    // The middle part is never read: files/a/b/c.png gives the same file as files/a/c.png.
    router.Add("GET files/{folder}/{copy}/{file}", Caller::anybody,
               [&](const Call& call) { return File(call, library); });
    router.Add("GET files/{folder}/{file}", Caller::anybody,
               [&](const Call& call) { return File(call, library); });
}
