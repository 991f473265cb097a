// What the stand-in service itself promises to those who rely on it.
#include "api/ServiceTest.h"
#include "api/engine/AccountHandler.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Gzip.h"
#include "net/HttpClient.h"

namespace {

using Method = HttpRequest::Method;

class StandInTest : public ServiceTest {
protected:
    // Sends a request past the endpoints, so that a test can give it a wrong path, header or body,
    // and returns what came back. The callback writes to a local by reference, which holds because
    // RunFrames doesn't return while the client is busy.
    HttpAnswer Ask(HttpRequest request) {
        HttpAnswer answer;
        request.address = address + request.address;
        HttpClient::Send(owner, request, [&](HttpAnswer given) { answer = std::move(given); });
        RunFrames();
        return answer;
    }
    // Empty when nobody is signed in.
    static std::string GetToken() { return AccountHandler::GetAccessToken().value_or(""); }
};

TEST_F(StandInTest, RefusesWhatTheApiDoesNotHave) {
    // Ends after a comma: the cases that use it add the remaining members and the closing brace.
    const std::string signIn =
        R"({"client_id": 2, "client_secret": "demo000000000000000000000000000000000app", )";
    const std::vector<std::pair<std::string, std::string>> json{{"Content-Type", "application/json"}};
    const std::vector<std::pair<std::string, std::string>> token{{"Authorization", "Bearer unknown"}};
    struct Case {
        HttpRequest request;
        int status;
    };
    // An unknown path, a missing api/ or a wrong method gives 404; a missing locale or an unknown
    // parameter 400; no token, an unknown one or a wrong client secret 401. A body gives 422 when
    // a value is null, a member is unknown, or the password comes as typed instead of as the 32
    // digits the client sends. In the last case %2F must not act as a slash that leads out of the
    // pictures folder.
    const Case cases[] = {
        {{.address = "api/mobile/shelves?locale=en"}, 404},
        {{.address = "mobile/terms?locale=en"}, 404},
        {{.method = Method::Post, .address = "api/mobile/terms?locale=en"}, 404},
        {{.address = "api/mobile/terms"}, 400},
        {{.address = "api/mobile/terms?locale=en&page=2"}, 400},
        {{.address = "api/mobile/users/me"}, 401},
        {{.address = "api/mobile/users/me", .headers = token}, 401},
        {{.address = "api/mobile/books/11/download"}, 401},
        {{.method = Method::Post,
          .address = "api/oauth/token/accessCode",
          .headers = json,
          .body = R"({"client_id": 2, "client_secret": "guess", "accessCode": "MILA04"})"},
         401},
        {{.method = Method::Post,
          .address = "api/oauth/token/accessCode",
          .headers = json,
          .body = signIn + R"("accessCode": null})"},
         422},
        {{.method = Method::Post,
          .address = "api/oauth/token/password",
          .headers = json,
          .body = signIn + R"("username": "theo.park", "password": "Theo-reads7"})"},
         422},
        {{.method = Method::Post,
          .address = "api/oauth/token/accessCode",
          .headers = json,
          .body = signIn + R"("accessCode": "MILA04", "remember": true})"},
         422},
        {{.address = "files/pictures/..%2Fpeople.json"}, 404},
    };
    for (const Case& one : cases) {
        EXPECT_EQ(Ask(one.request).status, one.status)
            << one.request.address << " " << one.request.body.value_or("");
    }
}

TEST_F(StandInTest, KeepsFamiliesApart) {
    SignIn("mila.park", "Mila-reads4");
    const HttpRequest request{.address = "api/mobile/child/12/stat",
                              .headers = {{"Authorization", "Bearer " + GetToken()}}};
    // The token is good, so the answer is 403 and not the 401 of an unknown one.
    EXPECT_EQ(Ask(request).status, 403);
}

TEST_F(StandInTest, AnswersOutOfOrder) {
    // The terms are asked for first but held until the badges are answered, so the lines come in
    // the opposite order.
    SetRules(R"([{"call": "GET mobile/terms", "after": "GET mobile/badges"}])");
    for (const std::string list : {"terms", "badges"}) {
        HttpClient::Send(owner, {.address = address + "api/mobile/" + list + "?locale=en"},
                         [this, list](const HttpAnswer& answer) {
                             EXPECT_EQ(answer.status, 200);
                             heard.push_back(list);
                         });
    }
    EXPECT_EQ(TakeHeard(), (Lines{"badges", "terms"}));
}

TEST_F(StandInTest, PacksBooksIntoArchives) {
    SignIn("theo.park", "Theo-reads7");
    // This call passes the token in a header called token, without Bearer.
    const auto answer = Ask({.address = "api/mobile/books/11/download", .headers = {{"token", GetToken()}}});
    // GzipReader opens a path, so the body goes to disk first.
    const std::string file = Folders::GetData() + "/book.lrr";
    ASSERT_TRUE(Files::Write(file, answer.body));
    const std::string content = GzipReader(file).Read(10000);
    using namespace std::string_literals;
    // A name stands as a four-byte length in characters, lowest byte first, then two bytes a
    // character: 8 for book.xml. The content follows its own length in bytes: 14 for {"texts": []}
    // and the line break. The s suffix keeps the zero bytes, at which a plain literal would end.
    EXPECT_TRUE(content.starts_with("\x08\0\0\0b\0o\0o\0k\0.\0x\0m\0l\0"s));
    EXPECT_TRUE(content.ends_with("\x0a\0\0\0w\0o\0r\0d\0s\0.\0j\0s\0o\0n\0\x0e\0\0\0{\"texts\": []}\n"s));
}

}  // namespace
