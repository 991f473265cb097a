/*
 * Checks which account, children and tokens the handler holds after answers come late, in another
 * order than asked, or after a sign-out. On sets the answers for a call, and `after` holds one
 * back until another request has been made, which fixes the order of arrival. Ask sends a request
 * and gives its answer to SetApiAccount, whose result is written to `heard`; TakeAccount runs the
 * frames and takes that text. The getters then show what was really kept.
 */
#include "api/engine/AccountHandler.h"

#include "api/ApiTest.h"
#include "api/engine/SSOLoginConfig.h"
#include "scene/SceneObject.h"

namespace {

using Ids = std::vector<std::string>;

class AccountHandlerTest : public ApiTest {
protected:
    // Writes a line such as "3 Adult with 2". The list of children may be null, which means that
    // they couldn't be fetched and is not the same as having none. The string is held by reference
    // and has to outlive the callback.
    static AccountHandler::AccountCallback Write(std::string& heard) {
        return [&heard](const Record<Model::User>& account, const auto& children) {
            heard += account->GetId() + " " + account->type.value_or("") + " with ";
            heard += children ? std::to_string(children->size()) : "unknown";
        };
    }
    ErrorMessage WriteError() {
        return [this](const std::string& text, Model::ErrorCode) { heard += text; };
    }

    // Signs in or reads the account, as the endpoints do.
    void Ask(const std::string& path, RequestType type = RequestType::GET) {
        APIRequest request;
        request.type = type;
        request.path = path;
        request.body = "{}";
        // The answer goes on as plain text, whether it is a sign-in or an account, so
        // SetApiAccount has to tell the two apart.
        request.apiCallback = [this](const std::string& answer) {
            AccountHandler::SetApiAccount(Write(heard), WriteError(), answer);
        };
        request.errorCallback = WriteError();
        APIRequestHandler::SendApiCall(std::move(request));
    }
    // The frames come first, since answers arrive in them. Texts are joined without a separator if
    // several callbacks run before this.
    std::string TakeAccount() {
        RunFrames();
        return std::exchange(heard, {});
    }

    // The id is part of both tokens, "access3" and "refresh3" for "3", so a token shows which
    // sign-in it came from.
    static std::string SignIn(const std::string& id, const std::string& type = "PARENT") {
        return R"({"access_token": "access)" + id + R"(", "refresh_token": "refresh)" + id +
               R"(", "user": {"id": )" + id + R"(, "type": ")" + type + "\"}}";
    }

    std::string heard;
};

TEST_F(AccountHandlerTest, ASignInBringsTheAccountWithItsChildren) {
    On("POST /api/oauth/token/password", {{.body = SignIn("3")}});
    // Two answers for two fetches: the first has one entry that is no record and is passed over,
    // leaving 5 and 7; the second fails.
    On("GET /api/mobile/children",
       {{.body = R"({"result": [{"id": 5}, "odd", {"id": 7}]})"}, {.status = "429 Slow"}});
    On("GET /api/mobile/users/me",
       {{.body = R"({"result": {"id": 3, "type": "teacher", "accessToken": "new"}})"}});

    Ask("token/password", RequestType::LOGIN);
    EXPECT_EQ(TakeAccount(), "3 Adult with 2");
    EXPECT_EQ(AccountHandler::GetAccessToken(), "access3");
    EXPECT_EQ(AccountHandler::GetRefreshToken(), "refresh3");
    // The children come first and the account's own id last.
    EXPECT_EQ(AccountHandler::GetApiAccountAndChildrenIds(), (Ids{"5", "7", "3"}));
    // An adult's own id isn't in this list. Once the account is a teacher, below, it is.
    EXPECT_EQ(AccountHandler::GetBlackListUserIds(), (Ids{"5", "7"}));

    Ask("users/me");
    EXPECT_EQ(TakeAccount(), "3 Teacher with unknown") << "children that can't be fetched are not gone";
    EXPECT_EQ(AccountHandler::GetChildrenIds(), (Ids{"5", "7"}));
    EXPECT_EQ(AccountHandler::GetBlackListUserIds(), (Ids{"5", "7", "3"}));
    // The token in the user's record replaces the one from the sign-in.
    EXPECT_EQ(AccountHandler::GetAccessToken(), "new");

    AccountHandler::LogOut();
    EXPECT_FALSE(AccountHandler::GetAccessToken() || AccountHandler::GetApiAccountId());
    EXPECT_EQ(AccountHandler::GetApiAccountAndChildrenIds(), Ids());
}

TEST_F(AccountHandlerTest, TheTokenMayStandInTheUsersRecord) {
    // Neither answer has a token beside the user. The first has one inside the record, which is
    // used instead; the second has none at all and ends in an error.
    On("POST /api/oauth/token/password",
       {{.body = R"({"user": {"id": 5, "type": "child", "accessToken": "own"}})"},
        {.body = R"({"user": {"id": 6, "type": "child"}})"}});
    Ask("token/password", RequestType::LOGIN);
    EXPECT_EQ(TakeAccount(), "5 Child with 0");
    EXPECT_EQ(AccountHandler::GetAccessToken(), "own");
    Ask("token/password", RequestType::LOGIN);
    EXPECT_EQ(TakeAccount(), "the answer has no token ");
}

TEST_F(AccountHandlerTest, AChildIsItsOwnOnlyChild) {
    // Called with a bare record and no sign-in. A child has no children to fetch, so no request is
    // made and the callback gets an empty list, while the lists of ids hold the child itself.
    AccountHandler::SetApiAccount(Write(heard), WriteError(), R"({"id": 5, "type": "child"})");
    EXPECT_EQ(TakeAccount(), "5 Child with 0");
    for (const auto& ids : {AccountHandler::GetChildrenIds(), AccountHandler::GetApiAccountAndChildrenIds(),
                            AccountHandler::GetBlackListUserIds()}) {
        EXPECT_EQ(ids, Ids{"5"});
    }
    // A type that isn't known is refused before anything is stored, so account 5 stays.
    AccountHandler::SetApiAccount(Write(heard), WriteError(), R"({"id": 6, "type": "robot"})");
    EXPECT_EQ(TakeAccount(), "Wrong type or Type = null");
    EXPECT_EQ(AccountHandler::GetApiAccountId(), "5");
    EXPECT_TRUE(TakeRequests().empty());
}

TEST_F(AccountHandlerTest, AnotherIdIsTheAccountsOwnWhenItIsToldTwiceInARow) {
    On("POST /api/oauth/token/password", {{.body = SignIn("3", "child")}});
    Ask("token/password", RequestType::LOGIN);
    TakeAccount();
    // Each pair is the id the server tells and the id that must be held afterwards. Starting from
    // 3, the first 4 is not believed, and the 3 after it starts the count anew. Only the last two
    // 4s stand in a row, so the second of them changes the account.
    for (const auto& [told, present] : {std::pair{"4", "3"}, {"3", "3"}, {"4", "3"}, {"4", "4"}}) {
        On("GET /api/mobile/users/me", {{.body = R"({"type": "child", "id": )" + std::string(told) + "}"}});
        Ask("users/me");
        TakeAccount();
        EXPECT_EQ(AccountHandler::GetApiAccountId(), present);
    }
}

TEST_F(AccountHandlerTest, ALateAnswerChangesNothingAfterASignOut) {
    On("POST /api/oauth/token/password", {{.body = SignIn("3", "child")}});
    // Held back until the sign-in that follows the sign-out, so the answer belongs to a session
    // that has ended. The same goes for the refresh and the account below.
    On("POST /api/oauth/token/accessCode",
       {{.body = SignIn("4", "child"), .after = "POST /api/oauth/token/sso"}});
    On("POST /api/oauth/token/sso", {{.body = SignIn("8", "child")}});
    On("PUT /api/oauth/token", {{.body = SignIn("3", "child"), .after = "POST /api/oauth/token/sso"}});
    On("GET /api/mobile/users/me",
       {{.body = R"({"id": 3, "type": "child"})", .after = "POST /api/oauth/token/sso"}});

    Ask("token/password", RequestType::LOGIN);
    TakeAccount();
    // Three requests are under way at the sign-out: another sign-in, a read of the account and a
    // refresh of the tokens. Each would change something if its answer were taken, so all three
    // values are checked at the end.
    Ask("token/accessCode", RequestType::LOGIN);
    Ask("users/me");
    APIRequest refresh;
    refresh.type = RequestType::PUT;
    refresh.path = "token";
    APIRequestHandler::SendApiCall(std::move(refresh));
    AccountHandler::LogOut();
    Ask("token/sso", RequestType::LOGIN);
    TakeAccount();
    EXPECT_EQ(AccountHandler::GetApiAccountId(), "8");
    EXPECT_EQ(AccountHandler::GetAccessToken(), "access8");
    EXPECT_EQ(AccountHandler::GetRefreshToken(), "refresh8");
}

// No account is held yet when the sign-out comes, so there is nothing to clear. It still has to
// make the sign-in under way count as old, or 3 would replace 8 when its answer arrives.
TEST_F(AccountHandlerTest, ASignOutAlsoEndsTheFirstSignIn) {
    On("POST /api/oauth/token/password",
       {{.body = SignIn("3", "child"), .after = "POST /api/oauth/token/sso"}});
    On("POST /api/oauth/token/sso", {{.body = SignIn("8", "child")}});
    Ask("token/password", RequestType::LOGIN);
    AccountHandler::LogOut();
    Ask("token/sso", RequestType::LOGIN);
    TakeAccount();
    EXPECT_EQ(AccountHandler::GetApiAccountId(), "8");
}

// Requests wait for a frame, and longer when many are asked at once.
TEST_F(AccountHandlerTest, WhatStillWaitsBelongsToWhoeverAskedForIt) {
    On("GET /api/mobile/children", {{.body = R"([{"id": 5}])"}});
    // With this component in the scene, requests are queued for a frame instead of going out at
    // once. That leaves time for the sign-out below.
    SceneObject::Create("Api").Add<APIRequestHandler>();
    AccountHandler::SetTokens("access1", "refresh1");
    // Whether the answer is outdated is asked inside the callback, where the handler can tell
    // which session the request came from.
    AccountHandler::FetchChildren(
        [&](auto&&...) { heard += AccountHandler::IsOutdated() ? "late" : "in time"; }, WriteError());
    APIRequest refresh;
    refresh.type = RequestType::PUT;
    refresh.path = "token";
    Send(std::move(refresh));
    // The session changes before any frame has run, so both requests are still waiting.
    AccountHandler::LogOut();
    AccountHandler::SetTokens("access2", "refresh2");
    EXPECT_EQ(TakeAccount(), "late");
    // The answer named child 5, but it was for the first session, so the second one doesn't get
    // it.
    EXPECT_EQ(AccountHandler::GetChildrenIds(), Ids());
    for (const std::string& request : TakeRequests()) {
        // The waiting refresh may not pick up the token of the session that came after it.
        EXPECT_EQ(request.find("refresh2"), std::string::npos) << request;
    }
}

TEST_F(AccountHandlerTest, OfTwoSignInsTheLaterAnswerWins) {
    // The sign-in asked first is answered last, so 3 arrives after 8 and is kept. Without a
    // sign-out between them, neither sign-in makes the other one old.
    On("POST /api/oauth/token/password",
       {{.body = SignIn("3", "child"), .after = "POST /api/oauth/token/sso"}});
    On("POST /api/oauth/token/sso", {{.body = SignIn("8", "child")}});
    // An account read that was asked with the tokens from before both sign-ins. Its id 1 must not
    // be what is left at the end.
    On("GET /api/mobile/users/me",
       {{.body = R"({"id": 1, "type": "child"})", .after = "POST /api/oauth/token/p"}});
    AccountHandler::SetTokens("access1", "refresh1");
    Ask("users/me");
    Ask("token/password", RequestType::LOGIN);
    Ask("token/sso", RequestType::LOGIN);
    TakeAccount();
    EXPECT_EQ(AccountHandler::GetApiAccountId(), "3");
    EXPECT_EQ(AccountHandler::GetAccessToken(), "access3");
}

TEST_F(AccountHandlerTest, SigningInTwiceKeepsTheChildren) {
    On("POST /api/oauth/token/password", {{.body = SignIn("3")}});
    // Both sign-ins are for account 3, and the children come only after the second has been asked.
    // The second must not make the first one's children count as lost.
    On("POST /api/oauth/token/sso", {{.body = SignIn("3"), .after = "POST /api/oauth/token/password"}});
    On("GET /api/mobile/children", {{.body = R"([{"id": 5}])", .after = "POST /api/oauth/token/sso"}});
    Ask("token/password", RequestType::LOGIN);
    Ask("token/sso", RequestType::LOGIN);
    // Two texts without a separator, each "3 Adult with 1"; the 13 is not a number of children.
    EXPECT_EQ(TakeAccount(), "3 Adult with 13 Adult with 1");
}

TEST_F(AccountHandlerTest, AChangeIsNotRepeatedWithTheTokenOfAnotherAccount) {
    On("POST /api/oauth/token/password", {{.body = SignIn("1", "child")}});
    On("POST /api/oauth/token/sso", {{.body = SignIn("2", "child")}});
    Ask("token/password", RequestType::LOGIN);
    TakeAccount();
    // A server error, after which the change could be sent again. By then account 2 may be signed
    // in, and the change was meant for account 1.
    On("PUT /api/mobile/users/me", {{.status = "500 Oh"}});
    Ask("users/me", RequestType::PUT);
    Ask("token/sso", RequestType::LOGIN);
    TakeAccount();
    for (const std::string& request : TakeRequests()) {
        // A child's sign-in fetches nothing further, so a request with this token could only be
        // the repeated change.
        EXPECT_EQ(request.find("Bearer access2"), std::string::npos) << request;
    }
}

TEST(SSOLoginConfig, ChoosesTheTestServerOfAPlatform) {
    // Test servers are on, "all" is the address for every platform, and the map has addresses for
    // single ones.
    SSOLoginConfig config{true, "all", {{"a", "one"}, {"b", ""}}};
    EXPECT_EQ(config.GetOverrideUrl("a", ""), "one");
    // An empty entry counts as none, so "b" gets the common address just like "c", which isn't
    // listed.
    EXPECT_EQ(config.GetOverrideUrl("b", ""), "all");
    EXPECT_EQ(config.GetOverrideUrl("c", ""), "all");
    // An address given by the caller goes before the platform's own.
    EXPECT_EQ(config.GetOverrideUrl("a", "given"), "given");
    config.useTestServer = false;
    // With test servers off, the entry for "a" is ignored and the result is empty.
    EXPECT_EQ(config.GetOverrideUrl("a", ""), "");
}

}  // namespace
