/*
 * Drives APIRequestHandler against a scripted server, from the request line and headers it sends
 * to the callback that ends each call. On lays down the answers for a request line, Send or
 * SendApiCall hands over a request, and RunFrames lets the answers come in. TakeHeard and
 * TakeRequests then give what callbacks and server got, in order. Tests that create a handler
 * object check its queue, and the others send without one. Tokens, the network flag and the log
 * are shared state, so their order within a test matters.
 */
#include "api/ApiTest.h"
#include "api/engine/AccountHandler.h"
#include "device/Device.h"
#include "scene/FrameLoop.h"
#include "scene/SceneObject.h"

namespace {

// Leaves the type at its default, which goes out as a GET.
APIRequest Get(const std::string& path, int priority = APIRequest::lowestPriority) {
    APIRequest request;
    request.path = path;
    request.priority = priority;
    return request;
}

// Each case changes a fresh request and states the request line, token and body that must result.
// A plain DELETE has no body, but one with forceSendBody or to the admin address sends "null".
// Calls to the token addresses carry no Authorization header, as their body holds the credentials.
TEST_F(ApiTest, SendsEachKindOfCallToItsAddress) {
    struct Case {
        std::function<void(APIRequest&)> change;
        std::string line, authorization, body;
    };
    const Case cases[] = {
        {[](APIRequest& r) { r.path = "terms", r.query = "locale=en"; }, "GET /api/mobile/terms?locale=en ",
         "Bearer old", ""},
        {[](APIRequest& r) { r.type = RequestType::PUT, r.path = "a", r.body = "{}", r.customToken = "new"; },
         "PUT /api/mobile/a ", "Bearer new", "{}"},
        {[](APIRequest& r) { r.type = RequestType::DELETE, r.path = "a"; }, "DELETE /api/mobile/a ",
         "Bearer old", ""},
        {[](APIRequest& r) { r.type = RequestType::DELETE, r.path = "a", r.forceSendBody = true; },
         "DELETE /api/mobile/a ", "Bearer old", "null"},
        {[](APIRequest& r) {
             // The path already has a query, so "c" is dropped and the target stays "a?b=1".
             r.type = RequestType::DELETE, r.path = "a?b=1", r.query = "c", r.isAdminRequest = true;
         },
         "DELETE /api/admin/a?b=1 ", "Bearer old", "null"},
        {[](APIRequest& r) {
             r.type = RequestType::LOGIN, r.path = "token/password";
             // The value looks like the key's name to show that only the key is rewritten:
             // userName becomes username, while "{userName}" arrives unchanged.
             r.body = R"({"userName":"{userName}","password":null})";
         },
         "POST /api/oauth/token/password ", "",
         R"({"client_id":2,"client_secret":"app-secret","username":"{userName}","password":null})"},
        {[](APIRequest& r) { r.type = RequestType::PUT, r.path = "token"; }, "PUT /api/oauth/token ", "",
         R"({"client_id":2,"client_secret":"app-secret","refresh_token":"again"})"},
    };
    for (const Case& one : cases) {
        // Set anew for each case, because the PUT case needs "again" as its refresh token and the
        // others need "old".
        AccountHandler::SetTokens("old", "again");
        APIRequest request;
        one.change(request);
        Send(std::move(request));
        RunFrames();
        const std::string sent = TakeRequests().at(0);
        EXPECT_TRUE(sent.starts_with(one.line)) << sent;
        const std::string authorization = "Authorization: " + one.authorization + "\r\n";
        // Without an expected token the bare header name must be missing; otherwise the whole
        // header line must be there. Both sides of the comparison are then equal, true in the
        // first case and false in the second.
        EXPECT_EQ(sent.find(one.authorization.empty() ? "Authorization" : authorization) == std::string::npos,
                  one.authorization.empty())
            << sent;
        EXPECT_NE(sent.find("Accept: application/json\r\n"), std::string::npos) << sent;
        EXPECT_NE(sent.find("User-Agent: PictureBooks/"), std::string::npos) << sent;
        // The content type is present exactly when there is a body.
        EXPECT_EQ(sent.find("Content-Type: application/json\r\n") == std::string::npos, one.body.empty());
        EXPECT_EQ(GetBody(sent), one.body);
    }
}

TEST_F(ApiTest, SendsMediaAsAFormWithoutAToken) {
    // A token is at hand, so its absence from the request below is the handler's doing and not for
    // want of one.
    AccountHandler::SetTokens("old", {});
    On("POST /api/media ", {{.status = "201 Created", .body = R"({"result":{"path":"a"}})"}});
    APIRequest request;
    request.type = RequestType::POST;
    request.isMediaRequest = true;
    request.bodyForm = {{.name = "type", .content = "game-audio"}};
    Send(std::move(request), true);
    RunFrames();
    EXPECT_EQ(TakeHeard(), "answer: {\"path\":\"a\"}\n");
    const std::string sent = TakeRequests().at(0);
    EXPECT_EQ(sent.find("Authorization"), std::string::npos);
    EXPECT_NE(sent.find("Content-Type: multipart/form-data"), std::string::npos);
}

// Only the outermost result is unpacked, and a list inside it wins over its neighbours. Objects
// and lists keep their spacing, a text loses its quotes and escapes, and a time is rewritten day
// first. A date without a time, or a time inside an object, stays as it is, and so does an answer
// without result.
TEST_F(ApiTest, UnpacksAnswers) {
    const std::pair<std::string, std::string> cases[] = {
        {R"({"result": {"list": [1, 2], "count": 2}})", "[1, 2]"},
        {R"({"result": [1, 2]})", "[1, 2]"},
        {R"({"result": "o\"k"})", "o\"k"},
        {R"({"result": "2024-05-01T10:20:30.5Z"})", "01/05/2024 10:20:30"},
        {R"({"result": "2024-05-01"})", "2024-05-01"},
        {R"({"result": {"at": "2024-05-01T10:20:30Z"}})", R"({"at": "2024-05-01T10:20:30Z"})"},
        {R"({"result": null})", ""},
        {R"({"result": true})", "True"},
        {R"({"result": 7})", "7"},
        {R"({"list": [1]})", R"({"list": [1]})"},
        {"<html>", "<html>"},
        {"", ""},
    };
    for (const auto& [answer, result] : cases)
        EXPECT_EQ(APIRequestHandler::GetResult(answer), result) << answer;
}

// A failing GET is repeated for 500 and 503 only, up to 4 requests in all, and just the last
// failure is told. With 503, 500 and then 200 the caller hears the answer after 3 requests and
// nothing of the failures. The last scripted answer is given again when requests outnumber
// answers. A body shorter than its Content-Length counts as not arrived, with status 0.
TEST_F(ApiTest, EveryAnswerEndsInOneCallback) {
    struct Case {
        std::deque<Answer> answers;
        std::string heard;
        std::size_t sent;  // 0 for as often as redirects are followed
    };
    const Answer busy{.status = "503 Busy"};
    const Case cases[] = {
        {{{.body = "[1]"}}, "answer: [1]\n", 1},
        {{{.status = "201 Created"}}, "answer: \n", 1},
        {{{.status = "204 Nothing"}}, "event: a : 204\nerror: 405\n", 1},
        {{{.status = "400 Bad"}}, "event: a : 400\nerror: 400\n", 1},
        {{{.status = "401 Who"}}, "event: a : 401\nerror: 401\n", 1},
        {{{.status = "403 No"}}, "event: a : 403\nerror: 405\n", 1},
        {{{.status = "404 None"}}, "event: a : 404\nerror: 404\n", 1},
        {{{.status = "409 Twice"}}, "event: a : 409\nerror: 409\n", 1},
        {{{.status = "422 Odd"}}, "event: a : 422\nerror: 422\n", 1},
        {{{.status = "429 Slow"}}, "event: a : 429\nerror: 429\n", 1},
        {{{.status = "500 Oh"}}, "event: a : 500\nerror: 500\n", 4},
        {{busy}, "event: a : 503\nerror: 405\n", 4},
        {{busy, {.status = "500 Oh"}, {.body = "[2]"}}, "answer: [2]\n", 3},
        {{{.body = "<html>Please sign in</html>"}}, "event: a : X\nerror: 405\n", 1},
        {{{.body = "[", .headers = "Content-Length: 9\r\n"}}, "event: a : 0\nerror: 404\n", 1},
        {{{.status = "302 Found", .headers = "Location: /api/mobile/a\r\n"}},
         "event: a : 302\nerror: 405\n",
         0},
    };
    for (const Case& one : cases) {
        On("GET /api/mobile/a ", one.answers);
        Send(Get("a"));
        RunFrames();
        EXPECT_EQ(TakeHeard(), one.heard);
        const std::size_t sent = TakeRequests().size();
        // For 0 both sides are 0, so the number of redirects followed is left open.
        EXPECT_EQ(one.sent ? sent : 0, one.sent) << one.heard;
    }
}

// A refused call waits for a renewal under way and is then sent once more, which makes 3 requests.
// The first two cases let the refusal come before and after the renewal's answer, as both orders
// have to work. If the renewal fails, the refusal goes to the caller after 2 requests.
TEST_F(ApiTest, WhatIsRefusedForItsTokenIsAskedAgainWithTheNewOne) {
    const std::string call = "GET /api/mobile/a ";
    const std::string renewal = "PUT /api/oauth/token ";
    const std::string renewed = R"({"access_token": "new", "user": "renewed"})";
    struct Case {
        Answer refusal, renewal;
        std::string heard;
        std::size_t sent;
    };
    const Case cases[] = {
        {{.status = "401 Who"}, {.body = renewed, .after = call}, "answer: \"renewed\"\nanswer: [1]\n", 3},
        {{.status = "401 Who", .after = renewal}, {.body = renewed}, "answer: \"renewed\"\nanswer: [1]\n", 3},
        {{.status = "401 Who"},
         {.status = "503 Busy", .after = call},
         "error: 405\nevent: a : 401\nerror: 401\n",
         2},
    };
    for (const Case& one : cases) {
        // A renewal that succeeded in the case before has replaced the tokens, so they are put
        // back.
        AccountHandler::SetTokens("old", "again");
        On(call, {one.refusal, {.body = "[1]"}});
        On(renewal, {one.renewal});
        // Has to be sent before the renewal, so that it goes out with the old token and can be
        // refused for it.
        Send(Get("a"));
        APIRequest refresh = Get("token");
        refresh.type = RequestType::PUT;
        Send(std::move(refresh));
        RunFrames();
        EXPECT_EQ(TakeHeard(), one.heard);
        const auto sent = TakeRequests();
        // Stops the test on a wrong count, since back() on an empty list is undefined.
        ASSERT_EQ(sent.size(), one.sent);
        // Only the repeated call may carry the new token, and it is the last of the 3.
        EXPECT_EQ(sent.back().find("Bearer new") != std::string::npos, one.sent == 3);
    }
}

TEST_F(ApiTest, ARenewalThatEndsByAnExceptionHoldsUpNoRefusal) {
    AccountHandler::SetTokens("old", "again");
    On("GET /api/mobile/a ", {{.status = "401 Who"}});
    On("PUT /api/oauth/token ", {{.status = "503 Busy", .after = "GET /api/mobile/a "}});
    APIRequest refresh = Get("token");
    refresh.type = RequestType::PUT;
    // Throws while the failed renewal is being reported. If the handler still took the renewal as
    // running afterwards, refused calls would wait for it without end.
    refresh.errorCallback = [](auto&&...) { throw std::runtime_error("unexpected"); };
    APIRequestHandler::SendApiCall(std::move(refresh));
    // The first round is refused while the renewal is open, the second after it has ended. Both
    // must hear their 401 at once, without a repeat.
    for (const char* when : {"during it", "after it"}) {
        Send(Get("a"));
        RunFrames();
        EXPECT_EQ(TakeHeard(), "event: a : 401\nerror: 401\n") << when;
    }
}

TEST_F(ApiTest, ACallbackThatCantReadItsAnswerHearsAnError) {
    On("GET /api/mobile/a ", {{.body = "\"secret\""}});
    APIRequest request = Get("a");
    std::string error;
    // What the callback throws is passed to errorCallback with code 405. The text given there ends
    // in a space, hence "not a list 405", and does not quote the body.
    request.apiCallback = [](const std::string&) { throw std::runtime_error("not a list"); };
    request.errorCallback = [&](const std::string& text, Model::ErrorCode code) {
        error += text + std::to_string(static_cast<int>(code));
    };
    APIRequestHandler::SendApiCall(std::move(request));
    RunFrames();
    EXPECT_EQ(error, "not a list 405");
    EXPECT_EQ(TakeHeard(), "event: a : X\n");
}

// With isRedirectUrlCatch the address where the redirects end is the answer, not the body. An
// address of another scheme is handed over without being opened. If there is no redirect, the
// request's own address is the answer, even with status 404.
TEST_F(ApiTest, ARedirectIsFollowedToItsEnd) {
    struct Case {
        Answer answer;
        std::string heard;
    };
    const Case cases[] = {
        {{.status = "302 Found", .headers = "Location: lirrareading://book?token=abcdef\r\n"},
         "answer: lirrareading://book?token=abcdef\n"},
        {{.status = "404 None"}, "/api/oauth/sso?token=abcdef\n"},
    };
    for (const Case& one : cases) {
        On("GET /api/oauth/sso", {one.answer});
        APIRequest request = Get("sso");
        request.MIDDLE = APIRequestHandler::OAUTH;
        request.query = "token=abcdef";
        request.isRedirectUrlCatch = true;
        Send(std::move(request));
        RunFrames();
        // Compares the end only, since host and port come before the path.
        EXPECT_TRUE(TakeHeard().ends_with(one.heard));
    }
    Device::Get().hasNetwork = false;
    // The query is part of the path here, yet the event names just "sso" and the token must not
    // reach the log.
    APIRequest request = Get("sso?token=abcdef");
    request.isRedirectUrlCatch = true;
    Send(std::move(request), true);
    RunFrames();
    EXPECT_EQ(TakeHeard(), "event: sso : 0\nerror: 404\n");
    EXPECT_EQ(log.find("abcdef"), std::string::npos) << log;
}

TEST_F(ApiTest, WhatARedirectLeftBehindHasNotArrived) {
    // The redirect turns the POST into a GET of /login, which succeeds. That success says nothing
    // about the upload, whose body was left behind, so the call must fail.
    On("POST /api/mobile/a ", {{.status = "302 Found", .headers = "Location: /login\r\n"}});
    On("GET /login ", {{.body = "{}"}});
    APIRequest upload = Get("a");
    upload.type = RequestType::POST;
    Send(std::move(upload));
    RunFrames();
    EXPECT_EQ(TakeHeard(), "event: a : 0\nerror: 404\n");
}

// Sends four calls that are refused and looks for each secret in error texts and log together.
// Secrets come from the request bodies, the stored tokens and the client secret.
TEST_F(ApiTest, NothingSecretIsLoggedOrHandedOn) {
    AccountHandler::SetTokens("access-token", "refresh-token");
    APIRequest login;
    login.type = RequestType::LOGIN;
    login.path = "token/password";
    login.body = R"({"userName":"ann","password":"5f4dcc3b","token":"a/ticket"})";
    APIRequest registration;
    registration.type = RequestType::POST;
    registration.path = "users/me";
    registration.body = R"({"password":"5f4dcc3b","token":"a/ticket"})";
    // Marks a body outside the token addresses as one whose values must be hidden.
    registration.hasSecret = true;
    APIRequest refresh;
    refresh.type = RequestType::PUT;
    refresh.path = "token";
    // Echoes the secrets back. The ticket is written with an escaped slash, so it has to be
    // recognised in that form as well as in the plain one.
    On("POST",
       {{.status = "422 Odd",
         .body = R"({"email": "taken", "sent": ["5f4dcc3b", "app-secret", "access-token", "a\/ticket"]})"}});
    On("PUT", {{.status = "422 Odd", .body = R"(["refresh-token", "app-secret"])"}});
    std::string errors;
    for (APIRequest request : {login, registration, refresh, Get("a")}) {
        request.errorCallback = [&](const std::string& text, Model::ErrorCode) { errors += text; };
        APIRequestHandler::SendApiCall(std::move(request));
    }
    RunFrames();
    // The rest of the refusal must survive, as it tells the caller what was wrong; just the
    // secrets become "***".
    EXPECT_NE(errors.find(R"(422 : {"email": "taken", "sent": ["***")"), std::string::npos) << errors;
    // "ticket" is searched without its "a/", which finds both ways of writing the slash.
    for (const char* secret : {"5f4dcc3b", "app-secret", "access-token", "refresh-token", "ticket"}) {
        EXPECT_EQ((errors + log).find(secret), std::string::npos) << errors << log;
    }
}

TEST_F(ApiTest, AnAnswerThatIsNoRefusalIsNotQuoted) {
    // The closing brace is missing, so the text can't be parsed to find the tokens in it.
    const std::string tokens = R"({"access_token":"fresh", "accessToken":"fresh")";
    // The first login gets a body cut short, the second a complete transfer with status 202.
    // Neither is a refusal, so the error may not quote the body.
    On("POST /api/oauth/token/password",
       {{.body = tokens, .headers = "Content-Length: 900\r\n"}, {.status = "202 Accepted", .body = tokens}});
    On("GET /api/mobile/users/me", {{.body = tokens, .headers = "Content-Length: 900\r\n"}});
    APIRequest login;
    login.type = RequestType::LOGIN;
    login.path = "token/password";
    login.body = "{}";
    std::string errors;
    for (APIRequest request : {login, login, Get("users/me")}) {
        request.errorCallback = [&](const std::string& text, Model::ErrorCode) { errors += text; };
        APIRequestHandler::SendApiCall(std::move(request));
        RunFrames();
    }
    // Shows that the three errors did arrive, without which the search for "fresh" would prove
    // nothing.
    EXPECT_EQ(std::ranges::count(errors, '\n'), 6);
    EXPECT_EQ((errors + log).find("fresh"), std::string::npos) << errors << log;
}

// With a handler object, requests queue up and one leaves in each frame. Lower numbers go first
// and equal ones in the order they came: c (1), a (5), d (5), b (9).
TEST_F(ApiTest, SendsOneWaitingRequestAFrameByPriority) {
    SceneObject::Create("Api").Add<APIRequestHandler>();
    On("GET /", {{}});
    for (const auto& [path, priority] : {std::pair("a", 5), {"b", 9}, {"c", 1}, {"d", 5}}) {
        Send(Get(path, priority));
    }
    for (const char* path : {"c", "a", "d", "b"}) {
        // Cleared before the frame, so that the single line counted below belongs to this frame.
        log.clear();
        FrameLoop::RunFrame(0.01f);
        EXPECT_TRUE(log.starts_with("API CALL: ") &&
                    log.ends_with("/api/mobile/" + std::string(path) + "\n"));
        EXPECT_EQ(std::count(log.begin(), log.end(), '\n'), 1) << log;
    }
    // Lets the answers still on their way come in before the test ends.
    RunFrames();
}

// The queue outlives the handler object: "a" is neither sent nor answered while there is none, and
// goes out once another is created. Its 404 shows that it reached the server.
TEST_F(ApiTest, WhatStillWaitsIsSentByTheNextHandler) {
    auto& first = SceneObject::Create("Api");
    first.Add<APIRequestHandler>();
    auto& copy = SceneObject::Create("Copy");
    copy.Add<APIRequestHandler>();
    // There can be one handler at a time, so adding a second destroys the object it was added to.
    EXPECT_FALSE(copy.IsAlive());
    Send(Get("a"));
    first.Destroy();
    EXPECT_FALSE(APIRequestHandler::Instance);
    RunFrames();
    EXPECT_EQ(TakeHeard(), "");
    SceneObject::Create("Api").Add<APIRequestHandler>();
    RunFrames();
    EXPECT_EQ(TakeHeard(), "event: a : 404\nerror: 404\n");
}

TEST_F(ApiTest, WithoutANetworkRequestsFail) {
    int connections = 0;
    APIRequestHandler::OnConnected().Add(owner, [&] { ++connections; });
    Device::Get().hasNetwork = false;
    Send(Get("a"));
    // Without a handler object there is no queue, and the error comes before Send returns, with no
    // event. With one, as below, it waits for a frame and an event comes first.
    EXPECT_EQ(TakeHeard(), "error: 404\n") << "answered inside the call";

    SceneObject::Create("Api").Add<APIRequestHandler>();
    Send(Get("a"));
    EXPECT_EQ(TakeHeard(), "");
    RunFrames();
    EXPECT_EQ(TakeHeard(), "event: a : 0\nerror: 404\n");
    EXPECT_EQ(connections, 0);

    Device::Get().hasNetwork = true;
    // The second run shows that the event is raised once for the return of the network and not
    // again in later frames. The failed requests are not sent after all.
    RunFrames();
    RunFrames();
    EXPECT_EQ(connections, 1);
    EXPECT_TRUE(TakeRequests().empty());
}

}  // namespace
