/*
 * Checks which address, method and token a path gets once it is listed for diversion, and in which
 * form its answer reaches the caller. The fixture fills the handler's static lists and the shared
 * settings, Call sends one request and runs the frames, and the tests then compare what the
 * callbacks heard with what the server received. The last test needs no server and feeds texts
 * straight to WordPressApi::Normalise.
 */
#include "api/ApiTest.h"
#include "api/engine/AccountHandler.h"
#include "api/engine/ServiceSettings.h"
#include "api/engine/WordPressApi.h"
#include "base/FormatError.h"

namespace {

class DiversionTest : public ApiTest {
protected:
    // The addresses are joined without a separator, so productionAddress has to end in a slash:
    // ".../api/" gives ".../api/wp/v2/". The path "b", used below, is in none of the lists and so
    // takes the usual way.
    DiversionTest() {
        ServiceSettings& settings = ServiceSettings::Get();
        const std::string& rest = settings.productionAddress;
        settings.diversionAddress = rest + "other";
        settings.contentAddress = rest + "wp/v2/";
        settings.contentAppAddress = rest + "app/v1/";
        APIRequestHandler::exceptions = {"terms", "faq", "a", "child/7/Notifications"};
        APIRequestHandler::wordpressPaths = {"terms"};
        APIRequestHandler::wordpressPaths2 = {"faq"};
        AccountHandler::SetTokens("secret-token", {});
    }
    // The lists are static and would otherwise still divert paths in tests that run later in the
    // same process.
    ~DiversionTest() override {
        APIRequestHandler::exceptions.clear();
        APIRequestHandler::wordpressPaths.clear();
        APIRequestHandler::wordpressPaths2.clear();
    }

    void Call(RequestType type, const std::string& path, bool needsToken = true) {
        APIRequest request;
        request.type = type;
        request.path = path;
        request.query = "locale=en";
        request.needsToken = needsToken;
        Send(std::move(request));
        RunFrames();
    }
};

TEST_F(DiversionTest, SendsEachPathToItsPlace) {
    struct Case {
        RequestType type;
        std::string path;
        bool needsToken;
        std::string line;
        std::string heard;
        bool hasToken = true;
    };
    // Replaces the locale query that Call sets. The space at the end closes the target, so a
    // longer query would not match.
    const std::string list = "?order=asc&order_by=id&per_page=100 ";
    const std::string raw = R"({"result":{"title":{"rendered":"A"}}})";
    const Case cases[] = {
        {RequestType::GET, "terms", false, "GET /api/wp/v2/terms" + list, R"({"result":{"title":"A"}})"},
        {RequestType::GET, "faq", true, "GET /api/app/v1/faq" + list, R"({"result":{"title":"A"}})"},
        {RequestType::PUT, "child/7/Notifications", true, "PUT /api/app/v1/child/7/Notifications ",
         R"({"result":{"title":"A"}})"},
        {RequestType::GET, "a", true, "POST /api/other ", raw},
        {RequestType::GET, "a", false, "POST /api/other ", raw, false},
        {RequestType::GET, "b", true, "GET /api/mobile/b?locale=en ", R"({"title":{"rendered":"A"}})"},
    };
    for (const Case& one : cases) {
        // The body is the same for each case, so differences in heard come from the path: "terms"
        // and "faq" keep result and flatten title, "a" gets the body untouched, "b" gets what is
        // inside result.
        On(one.line, {{.body = raw}});
        Call(one.type, one.path, one.needsToken);
        EXPECT_EQ(TakeHeard(), "answer: " + one.heard + "\n");
        const std::string sent = TakeRequests().at(0);
        const std::string token = one.path == "b" ? "Bearer secret-token" : "Basic secret-token";
        EXPECT_EQ(sent.find("Authorization: " + token + "\r\n") != std::string::npos, one.hasToken) << sent;
    }
}

TEST_F(DiversionTest, EveryCallEndsInOneCallback) {
    // The GET is sent again after the 503. With the page that is no JSON and the failing POST,
    // sent once each, that makes the 4 requests counted below.
    On("GET /api/app/v1/faq", {{.status = "503 Busy"}, {.body = "[]"}});
    Call(RequestType::GET, "faq");
    EXPECT_EQ(TakeHeard(), "answer: []\n");
    On("GET /api/app/v1/faq", {{.body = "<html>"}});
    Call(RequestType::GET, "faq");
    EXPECT_EQ(TakeHeard(), "error: 405\n");
    On("POST /api/other", {{.status = "500 Oh"}});
    Call(RequestType::POST, "a");
    EXPECT_EQ(TakeHeard(), "error: 500\n");
    EXPECT_EQ(TakeRequests().size(), 4u);
    Call(RequestType::DELETE, "terms");
    Call(RequestType::DELETE, "faq");
    EXPECT_EQ(TakeHeard(), "event: terms : X\nerror: 405\nevent: faq : X\nerror: 405\n");
    EXPECT_TRUE(TakeRequests().empty());
    EXPECT_EQ(log.find("secret-token"), std::string::npos);
}

TEST_F(DiversionTest, NeverSendsATokenWhereOthersCouldListenIn) {
    ServiceSettings::Get().diversionAddress = "http://reader.invalid/";
    Call(RequestType::GET, "a");
    EXPECT_EQ(TakeHeard(), "error: 404\n");
    EXPECT_NE(log.find("reader.invalid"), std::string::npos);
}

// A badge list shrinks to its first entry and false becomes null for the url fields, but an empty
// list for terms. A list written as text is parsed.
TEST(WordPressApi, GivesAnswersTheFormOfTheService) {
    const std::pair<std::string, std::string> cases[] = {
        {R"([{"title": {"rendered": "Theo&#8217;s"}}, {"title": "B"}])",
         R"([{"title":"Theo's"},{"title":"B"}])"},
        {R"({"badge": [{"title": {"rendered": "A"}}, 2], "iconurls": false, "imageUrls": []})",
         R"({"badge":{"title":"A"},"iconurls":null,"imageUrls":null})"},
        {R"({"user": {"readLater": "1", "isfeatured": 0, "newsLetter": true}})",
         R"({"user":{"readLater":true,"isfeatured":false,"newsLetter":true}})"},
        {R"({"pagesVisited": "[1, 2]", "pagesvisited": [3]})",
         R"({"pagesVisited":[1,2],"pagesvisited":[3]})"},
        {R"({"avatarUrls": false, "terms": false, "id": 7})", R"({"avatarUrls":null,"terms":[],"id":7})"},
        {R"({"title": {}, "terms": [4]})", R"({"title":null,"terms":[4]})"},
    };
    for (const auto& [answer, expected] : cases) EXPECT_EQ(WordPressApi::Normalise(answer), expected);
    // Nesting this deep has to end in an exception, not in a stack used up by recursion.
    EXPECT_THROW(WordPressApi::Normalise(std::string(100'000, '[')), FormatError);
}

}  // namespace
