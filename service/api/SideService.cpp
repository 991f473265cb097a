#include <cstdio>

#include "api/Routes.h"

namespace {

Answer ListRatings(Store& store, const std::string& user) {
    struct Sum {
        float stars = 0;
        int count = 0;
        std::string own;
    };
    std::map<std::string, Sum> sums;
    for (const Json& rating : store.Common("ratings")) {
        Sum& sum = sums[rating["bookId"]];
        sum.stars += std::strtof(rating["rating"].get<std::string>().c_str(), nullptr);
        ++sum.count;
        if (rating["userId"] == user) sum.own = rating["rating"];
    }
    Json ratings = Json::array();
    for (const auto& [book, sum] : sums) {
        char average[8];
        std::snprintf(average, sizeof average, "%.1f", sum.stars / sum.count);
        ratings.push_back({{"bookId", book}, {"avgRating", average}, {"userRating", sum.own}});
    }
    return Plain(ratings);
}

// One rating of a user for each book.
Answer Rate(Store& store, const Json& body) {
    const std::string stars = body["rating"];
    if (stars.size() != 1 || stars < "1" || stars > "5") throw Refusal(422, "rating must be 1 to 5");
    const Json rating{{"bookId", body["bookId"]}, {"userId", body["userId"]}, {"rating", stars}};
    for (Json& known : store.Common("ratings")) {
        if (known["bookId"] != rating["bookId"] || known["userId"] != rating["userId"]) continue;
        known = rating;
        return {.status = 201};
    }
    store.Common("ratings").push_back(rating);
    return {.status = 201};
}

void CheckSecret(const std::string& given, const Json& secret) {
    if (secret != given) throw Refusal(401, "not the app's client secret");
}

}  // namespace

void AddSideService(Router& router, Store& store, const Library& library, const Json& secrets,
                    bool isMaintenance) {
    router.Add("GET side/appMaintenanceMode/", Caller::anybody, [=](const Call&) {
        return Plain({{"isMaintenance", isMaintenance}});
    });
    router.Add("GET side/bookRating/ userId?", Caller::anybody, [&](const Call& call) {
        const auto user = call.query.find("userId");
        return ListRatings(store, user == call.query.end() ? "" : user->second);
    });
    router.Add(
        "POST side/bookRating/", Caller::anybody,
        [&](const Call& call) {
            CheckSecret(call.body["client_secret"], secrets["side"]);
            return Rate(store, call.body);
        },
        "BookRating");
    router.Add(
        "POST side/errorLog/", Caller::anybody,
        [&](const Call& call) {
            CheckSecret(call.body["client_secret"], secrets["side"]);
            Json log = call.body;
            log.erase("client_secret");
            store.Common("logs").push_back(std::move(log));
            return Answer{.status = 201};
        },
        "DebugLog");

    router.Add("GET side/getBookRecommendationsAI/ userId client_secret", Caller::anybody,
               [&](const Call& call) {
                   CheckSecret(call.query.at("client_secret"), secrets["recommendations"]);
                   Json books = Json::array();
                   for (const Json& id : library.Ids("v2/books")) books.push_back(id.dump());
                   return Plain({{"recommended_books", books}});
               });
}
