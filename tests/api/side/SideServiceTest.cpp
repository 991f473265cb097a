/*
 * Sends calls to the side service through CustomAPI and checks what the server gets and which
 * callback hears the outcome. The fixture's Send collects both callbacks in heard, so a test sees
 * their order and number. The recommendations test goes through a scene object instead, which
 * keeps the last good answer for its callers.
 */
#include "api/ServiceTest.h"
#include "api/side/AIBookRecommendationsManager.h"
#include "api/side/CustomAPI.h"
#include "base/Json.h"
#include "scene/SceneObject.h"

namespace {

using Method = CustomAPI::RequestMethod;

class SideServiceTest : public ServiceTest {
protected:
    // Puts "yes" or "no" for the first callback and the body itself for the second, so the two can
    // be told apart in heard.
    void Send(const CustomAPI& call, Method method) {
        call.Send([this](bool hasArrived) { heard.push_back(hasArrived ? "yes" : "no"); },
                  [this](const std::string& body) { heard.push_back(body); }, method);
        RunFrames();
    }
};

TEST_F(SideServiceTest, SendsLogsAndRatings) {
    Model::Child theo;
    theo.id = "12";
    const auto user = std::make_shared<const Model::Child>(theo);
    CustomAPI::BookRating rating(user);
    rating.bookId = "11";
    rating.userId = "12";
    rating.rating = "3";
    // PUT and POST both reach the server as POST, and their success is told by the first callback.
    Send({.APIUri = CustomAPI::BookRatingUri(), .body = Json::Write(rating)}, Method::PUT);
    CustomAPI::DebugLog record(nullptr);
    record.curretnSession = {"LOG STARTED"};
    record.feadback = "Lovely";
    Send({.APIUri = CustomAPI::DebugLogUri(), .body = Json::Write(record, {.isIndented = true})},
         Method::POST);
    EXPECT_EQ(TakeHeard(), (Lines{"yes", "yes"}));
    // The fields that both bodies start with. A rating also has the user's "userid" beside its own
    // "userId", two keys that differ in case alone, and a null user gives null fields.
    const std::string common =
        R"({"client_secret":"demo0000000000000000000side","environment":"production",)";
    const Lines sent = TakeSent();
    EXPECT_TRUE(
        sent.at(0).starts_with("POST /side/bookRating/ " + common + R"("userid":"12","username":"",)"))
        << sent[0];
    EXPECT_TRUE(sent.at(0).ends_with(R"("appversion":"1.0","rating":"3","bookId":"11","userId":"12"})"))
        << sent[0];
    EXPECT_TRUE(
        sent.at(1).starts_with("POST /side/errorLog/ " + common + R"("userid":null,"username":null,)"))
        << sent[1];
    EXPECT_TRUE(
        sent.at(1).ends_with(R"("prevLogs":[],"curretnSession":["LOG STARTED"],"feadback":"Lovely"})"))
        << sent[1];

    // A GET that succeeds is told by its body alone, without a "yes" before it.
    Send({.APIUri = CustomAPI::BookRatingUri() + "?userId=12"}, Method::GET);
    const auto ratings = Json::Read<std::vector<CustomAPI::BookRate>>(TakeHeard().at(0));
    EXPECT_EQ(ratings.at(0).userRating, "3");
    EXPECT_EQ(ratings.at(0).avgRating, "3.5");
}

TEST_F(SideServiceTest, TellsFailuresToOneCallbackOnly) {
    SetRules(
        R"([{"call": "GET side/bookRating/", "status": 500}, {"call": "POST side/errorLog/", "status": 500}])");
    Send({.APIUri = CustomAPI::BookRatingUri()}, Method::GET);
    Send({.APIUri = CustomAPI::DebugLogUri(), .body = "{}"}, Method::POST);
    EXPECT_EQ(TakeHeard(), (Lines{"no", "no"}));
    // A POST without a body and a call without an address are not sent, and neither callback is
    // called.
    Send({.APIUri = CustomAPI::DebugLogUri()}, Method::POST);
    Send({}, Method::GET);
    EXPECT_EQ(TakeHeard(), Lines{});
}

// Each list becomes a text that holds JSON, "[3,4]" or "[]" when empty, while result stays a
// number.
TEST_F(SideServiceTest, WritesListsOfAPlacementAsTexts) {
    CustomAPI::Placement placement(nullptr);
    placement.visitedLevelsList = {3, 4};
    placement.result = 4;
    const std::string text = Json::Write(placement, {.hasNulls = false});
    EXPECT_TRUE(text.ends_with(
        R"("result":4,"visitedLevels":"[3,4]","questions":"[]","answers":"[]","answersType":"[]"})"))
        << text;
}

// Knows the id "11" only and gives null for others, like a book that isn't in the store.
struct Books : IDataProviderGet<Model::Book> {
    Records<Model::Book> GetAll() const override { return {}; }
    Record<Model::Book> GetById(const std::string& id) const override {
        return id == "11" ? std::make_shared<const Model::Book>() : nullptr;
    }
};

TEST_F(SideServiceTest, KeepsTheLastRecommendations) {
    auto& manager = SceneObject::Create("Recommendations").Add<AIBookRecommendationsManager>();
    RunFrames();
    EXPECT_FALSE(manager.GetMyAIRecommendationsForced());
    // The first call gets two ids and the second a 503. Both rounds below expect the same list,
    // since a failure must not clear what came before.
    SetRules(R"([{"call": "GET side/getBookRecommendationsAI/", "body": {"recommended_books": [11, 99]}},
                 {"call": "GET side/getBookRecommendationsAI/", "status": 503}])");
    for (int i = 0; i < 2; ++i) {
        manager.GetAIRecommendations("12");
        RunFrames();
        EXPECT_EQ(manager.GetMyAIRecommendationsForced(), (Lines{"11", "99"}));
    }
    const auto books = manager.GetMyAIModelBookRecommendationsForced(Books());
    EXPECT_TRUE(books->at(0));
    // The unknown id 99 stays as a null entry, so books and ids keep the same positions.
    EXPECT_FALSE(books->at(1));
    // The first 60 characters end after "demo", which leaves out the rest of the secret.
    EXPECT_EQ(TakeWhole().at(0).target.substr(0, 60),
              "/side/getBookRecommendationsAI/?userId=12&client_secret=demo");
    EXPECT_EQ(log.find("client_secret"), std::string::npos);
}

}  // namespace
