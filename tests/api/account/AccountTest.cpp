/*
 * Checks the account calls from both ends: what a callback hears and the exact request that went
 * out. A test starts calls on account, whose callbacks add lines to heard; TakeHeard waits for the
 * answers and TakeSent lists the requests. Calls run one after another where a TakeHeard or
 * RunFrames stands between them, and side by side where none does. The signed-in account, its
 * tokens and the children's ids are kept by AccountHandler, which the base fixture logs out after
 * each test.
 */
#include "api/ServiceTest.h"
#include "api/account/AccountEndpoint.h"
#include "data_model/users/Teacher.h"

namespace {

// How every sign-in begins.
const std::string credentials = R"("client_id":2,"client_secret":"demo000000000000000000000000000000000app")";
// The flags as they stand in a profile when a test sets none of them. There is no comma at the
// end, so whatever follows brings its own.
const std::string userFlags = R"("IsUserSSO":false,"IsOfflineAvailable":true,"IsViewRestricted":false,)"
                              R"("IsCloseButtonNeeded":false,"IsStayLoggedIn":false)";

// A child's body can hold these beside members that differ in the first letter alone: in
// RegistersAChild, ReadTimeGoal is 300 while readTimeGoal is null.
const std::string childFlags = R"("CanStartLirraPlacementTestSchool":true,"ReadTimeGoal":300)";

class AccountTest : public ServiceTest {
protected:
    // Hears "name, type, number of children". Missing children count as 0, so the line doesn't
    // tell them from an empty list.
    auto HearAccount() {
        return [this](const Record<Model::User>& user, const std::optional<Records<Model::Child>>& children) {
            heard.push_back(user->GetName() + ", " + user->type.value_or("") + ", " +
                            std::to_string(children.value_or(Records<Model::Child>()).size()));
        };
    }
    // Takes whatever arguments a callback gets, so it fits success and error alike.
    auto Hear(const std::string& text) {
        return [this, text](auto&&...) { heard.push_back(text); };
    }

    AccountEndpoint account;
};

TEST_F(AccountTest, SignsInByEachWay) {
    // Each TakeHeard lets one sign-in finish before the next begins; otherwise the order in
    // TakeSent would be open.
    account.Login(HearAccount(), Fail(), "family@demo.example", "Picture-books1");
    EXPECT_EQ(TakeHeard(), Lines{"Robin Park, Adult, 3"});
    account.LoginWithAccessCode(HearAccount(), Fail(), "MILA04");
    EXPECT_EQ(TakeHeard(), Lines{"Mila, Child, 0"});
    account.LoginWithSSO(HearAccount(), Fail(), "demo-teacher-server", "classera", "");
    EXPECT_EQ(TakeHeard(), Lines{"Ms Lindqvist, Teacher, 2"});
    // The sign-in of an adult or a teacher is followed by a request for the children, that of a
    // child isn't. The password goes out as 32 hexadecimal digits, not as typed.
    EXPECT_EQ(
        TakeSent(),
        (Lines{"POST /api/oauth/token/password {" + credentials +
                   R"(,"username":"family@demo.example","password":"58d74194b12317925197830870961052"})",
               "GET /api/mobile/children",
               "POST /api/oauth/token/accessCode {" + credentials + R"(,"accessCode":"MILA04"})",
               "POST /api/oauth/token/sso {" + credentials +
                   R"(,"token":"demo-teacher-server","sso_id":"classera"})",
               "GET /api/mobile/children"}));
}

TEST_F(AccountTest, RenewsTheSignIn) {
    SignIn("theo.park", "Theo-reads7");
    // Both are kept before the renewal: the access token is about to change, and the request must
    // carry the refresh token from before.
    const auto old = account.GetToken();
    const auto refresh = account.GetRefreshToken();
    account.RefreshToken(Hear("renewed"), Fail());
    EXPECT_EQ(TakeHeard(), Lines{"renewed"});
    EXPECT_NE(account.GetToken(), old);
    EXPECT_EQ(TakeSent(),
              Lines{"PUT /api/oauth/token {" + credentials + R"(,"refresh_token":")" + *refresh + R"("})"});

    // Copied before LogOut ends the sign-in. LogOut itself sends nothing: the list below has just
    // the two GETs.
    const std::string token = *account.GetToken();
    account.LogOut();
    account.GetMeCustomToken(HearAccount(), Fail(), token);
    EXPECT_EQ(TakeHeard(), Lines{"Theo, Child, 0"});
    EXPECT_EQ(account.GetToken(), token);
    // A token given from outside comes without a refresh token, and the earlier one must be gone.
    EXPECT_FALSE(account.GetRefreshToken());
    // GetMe is given no token; it succeeds because GetMeCustomToken has kept the one it got.
    account.GetMe(HearAccount(), Fail());
    EXPECT_EQ(TakeHeard(), Lines{"Theo, Child, 0"});
    EXPECT_EQ(TakeSent(), (Lines{"GET /api/mobile/users/me", "GET /api/mobile/users/me"}));
}

TEST_F(AccountTest, FollowsTheServerToAnActivationLink) {
    const auto hear = [this](const std::string& link) { heard.push_back(link); };
    // The four calls run side by side and may finish in any order, so both lists are sorted before
    // they are compared. The unknown user is no error to the client: the refusal arrives through
    // the normal callback, as a link with exceptionMessage.
    account.StartSSOLoginProcessWithClientCode(hear, Fail(), "classera", "demo-family-code", "", "");
    // The return address has to be escaped, or its &e would read as a parameter of its own.
    account.StartSSOLoginProcessWithClientToken(hear, Fail(), "classera", "demo-family", "https://a.b/?c=d&e",
                                                "");
    // A return address of blanks is left out of the query like an empty one.
    account.StartSSOBookLoginProcessWithClientCode(hear, Fail(), "11", "classera", "demo-family-code", " ",
                                                   "");
    // Escaping keeps a/b a single part of the path, a%2Fb; the blank in the token becomes %20.
    account.StartSSOBookLoginProcessWithClientToken(hear, Fail(), "11", "a/b", "no one", "", "");
    RunFrames();
    EXPECT_EQ(Sort(TakeHeard()), (Lines{"lirrareading://?exceptionMessage=unknown_user",
                                        "lirrareading://?ssoId=classera&token=demo-family-server",
                                        "lirrareading://?ssoId=classera&token=demo-family-server",
                                        "lirrareading://?ssoId=classera&token=demo-family-server&book=11"}));
    Lines sent = TakeSent();
    std::ranges::sort(sent);
    EXPECT_EQ(
        sent,
        (Lines{
            "GET /api/oauth/sso/app/login/classera?code=demo-family-code",
            "GET "
            "/api/oauth/sso/app/login/classera?token=demo-family&returnUrl=https%3A%2F%2Fa.b%2F%3Fc%3Dd%26e",
            "GET /api/oauth/sso/book/11/login/a%2Fb?token=no%20one",
            "GET /api/oauth/sso/book/11/login/classera?code=demo-family-code"}));
}

TEST_F(AccountTest, RegistersAnAdult) {
    Model::Adult adult;
    // The quotes go out escaped, so that the name doesn't end early in the body.
    adult.name = "Sam \"Sunny\" Ode";
    adult.username = "sam@demo.example";
    adult.type = "Adult";
    account.RegisterAdult(HearAccount(), Fail(), adult, "a secret");
    EXPECT_EQ(TakeHeard(), Lines{"Sam \"Sunny\" Ode, Adult, 0"});
    // Registering also signs in.
    EXPECT_TRUE(account.GetToken());
    EXPECT_EQ(TakeSent(), Lines{R"(POST /api/mobile/users/me {"username":"sam@demo.example",)"
                                R"("name":"Sam \"Sunny\" Ode","type":"Adult",)" +
                                userFlags +
                                R"(,"password":"8b32185212f8625d1752b360f224fba2","consentMarketing":true,)"
                                R"("consentChildStats":true})"});
}

TEST_F(AccountTest, RegistersAChild) {
    SignIn("teacher@demo.example", "Chalk-and-stars2");
    Model::Child child;
    child.name = "Kit";
    child.type = "Child";
    child.age = 5;
    account.ReigsterChild([this](const auto& created) { heard.push_back(created->GetName()); }, Fail(), child,
                          "kit kit");
    EXPECT_EQ(TakeHeard(), Lines{"Kit"});
    // The list below holds no GET for the children, so the new id comes from the answer to the
    // POST.
    EXPECT_EQ(AccountHandler::GetChildrenIds().size(), 3u);
    // Here unset members go out as null, while RegisterAdult and SaveMyChild leave them out. The
    // password is sent twice, the second time as its confirmation.
    EXPECT_EQ(TakeSent(),
              Lines{R"(POST /api/mobile/children {"id":null,"username":null,"mobileNumber":null,)"
                    R"("name":"Kit","avatar":null,"type":"Child","sso":null,)" +
                    userFlags +
                    R"(,"level":null,"isFirstLogin":null,"interestedTopics":null,"hiddenLevels":null,)"
                    R"("studentDatas":null,"badges":null,"weeklyReport":null,"age":5,"birthyear":null,)"
                    R"("statistics":null,"canStartLexileSchool":null,)"
                    R"("canStartLirraPlacementTestSchool":null,"ability":null,"uncertaintity":null,)"
                    R"("lexileTestDate":null,"isVoiceRecordingEnabled":null,"readTimeGoal":null,)"
                    R"("assignedPlaylists":null,)" +
                    childFlags +
                    R"(,"password":"f20ca5958bd28882ef7b69d49cfebc98",)"
                    R"("passwordConfirmation":"f20ca5958bd28882ef7b69d49cfebc98","accept_tos":true})"});
}

TEST_F(AccountTest, SavesTheOwnProfile) {
    SignIn("family@demo.example", "Picture-books1");
    // Changes a copy, so that the account AccountHandler keeps isn't altered by the test itself.
    auto changed = Model::Copy(*AccountHandler::GetApiAccount());
    changed->name = "Robin P";
    // The part that the cases share. It has no closing brace, as each case adds its own members
    // and avatarId, the avatar's id 64 once more, comes last.
    const std::string profile = R"({"id":"1","name":"Robin P","avatar":{"id":"64","mediaUrls":{"optimal":")" +
                                address + R"(files/pictures/bear.png"}},"type":"Adult",)" + userFlags +
                                R"(,"privacyPolicyAccepted":true,"consentNewsletter":false)";
    struct Case {
        Model::Text password, oldPassword, email;
        std::string added;
    };
    // Without a new password nothing is added. A new one goes out with the old one; if the old one
    // is missing, originalPassword is null and the service refuses. The email is sent as username.
    const Case cases[] = {
        {{}, {}, {}, ""},
        {"newer",
         "Picture-books1",
         {},
         R"(,"newPassword":"0c10f4a0c12ba89211235026b861263d",)"
         R"("originalPassword":"58d74194b12317925197830870961052")"},
        {"newer",
         {},
         "r@demo.example",
         R"(,"newPassword":"0c10f4a0c12ba89211235026b861263d","username":"r@demo.example","originalPassword":null)"},
    };
    for (const Case& one : cases) {
        account.SaveMe(Hear("saved"), Hear("refused"), *changed, one.password, one.oldPassword, one.email);
        RunFrames();
        // TakeWhole instead of TakeSent, which would report the refused third call as a failure.
        EXPECT_EQ(WithoutBlanks(TakeWhole().at(0).body), profile + one.added + R"(,"avatarId":"64"})");
    }
    // The last is for accounts that have no password yet.
    EXPECT_EQ(TakeHeard(), (Lines{"saved", "saved", "refused"}));
}

TEST_F(AccountTest, SavesAChildsProfile) {
    SignIn("family@demo.example", "Picture-books1");
    Model::Child child;
    child.id = "11";
    child.username = "mila4";
    child.name = "Mila M";
    // With a password and true, the body holds the username, and the password twice. With neither,
    // the username is left out, although the child still has one.
    account.SaveMyChild(Hear("saved"), Fail(), child, "mila mila", true);
    RunFrames();
    account.SaveMyChild(Hear("saved"), Fail(), child, {}, false);
    RunFrames();
    account.SetChildLevel(Hear("level"), Fail(), "11", "2");
    EXPECT_EQ(TakeHeard(), (Lines{"saved", "saved", "level"}));
    EXPECT_EQ(
        TakeSent(),
        (Lines{R"(PUT /api/mobile/child/11 {"id":"11","username":"mila4","name":"Mila M",)" + userFlags +
                   "," + childFlags +
                   R"(,"password":"9ed163bf3341a44779426316c6895e69",)"
                   R"("passwordConfirmation":"9ed163bf3341a44779426316c6895e69"})",
               R"(PUT /api/mobile/child/11 {"id":"11","name":"Mila M",)" + userFlags + "," + childFlags + "}",
               R"(PUT /api/mobile/child/11/level {"level":"2"})"}));
}

TEST_F(AccountTest, AnAnswerWithoutAUserChangesNobody) {
    SignIn("family@demo.example", "Picture-books1");
    // The saving and registering calls get a result without a user and must end in the error
    // callback. The list of children gets null, which GetMe must take without an error.
    SetRules(R"([{"call": "PUT mobile/*", "times": -1, "body": {"result": {}}},
                 {"call": "POST mobile/children", "body": {"result": {}}},
                 {"call": "GET mobile/children", "body": null}])");
    const auto children = AccountHandler::GetChildrenIds();
    const auto refuse = Hear("refused");
    account.SaveMe(Hear("saved"), refuse, *AccountHandler::GetApiAccount(), {}, {}, {});
    account.SaveMyChild(Hear("saved"), refuse, {}, {}, false);
    account.ReigsterChild(Hear("registered"), refuse, {}, "kit kit");
    EXPECT_EQ(TakeHeard(), (Lines{"refused", "refused", "refused"}));
    account.GetMe(HearAccount(), Fail());
    // 0 is what this callback hears; the ids kept from the sign-in stay, as the last check shows.
    EXPECT_EQ(TakeHeard(), Lines{"Robin Park, Adult, 0"});
    EXPECT_EQ(AccountHandler::GetApiAccountId(), "1");
    EXPECT_EQ(AccountHandler::GetChildrenIds(), children);
}

TEST_F(AccountTest, RemovesAccounts) {
    // Needs no sign-in. SignIn then clears the record of requests, which is why this one is
    // missing from the list below, though its callback is still heard.
    account.PasswordRecovery(Hear("recovery"), Fail(), "family@demo.example");
    SignIn("family@demo.example", "Picture-books1");
    account.DeleteChild(Hear("child"), Fail(), "11");
    // Finishes the child's removal before the account's begins, which fixes the order of both
    // lists.
    RunFrames();
    // A false answer adds an empty line and so fails the comparison.
    account.DeleteMe([this](bool isDone) { heard.push_back(isDone ? "account" : ""); }, Fail());
    EXPECT_EQ(TakeHeard(), (Lines{"recovery", "child", "account"}));
    EXPECT_EQ(TakeSent(), (Lines{"DELETE /api/mobile/child/11", "DELETE /api/mobile/users/me null"}));
}

TEST_F(AccountTest, LogsNoSecret) {
    // Puts the error messages into heard, so that they can be searched along with the log.
    const auto fail = [this](const std::string& message, Model::ErrorCode) { heard.push_back(message); };
    account.Login(HearAccount(), fail, "family@demo.example", "wrong-word");
    account.LoginWithSSO(HearAccount(), fail, "secret-token", "classera", "");
    account.LoginWithAccessCode(HearAccount(), fail, "SECRET99");
    account.StartSSOLoginProcessWithClientToken(Hear(""), fail, "classera", "secret-token", "", "");
    // A good sign-in at the end gives real tokens to look for; its RunFrames also waits for the
    // four calls above.
    SignIn("theo.park", "Theo-reads7");
    for (const std::string& text : heard) log += text;
    // The client secret begins with demo0000.
    const Lines secrets{"wrong-word", "secret-token",      "SECRET99",
                        "demo0000",   *account.GetToken(), *account.GetRefreshToken()};
    for (const std::string& secret : secrets) {
        EXPECT_EQ(log.find(secret), std::string::npos) << secret;
    }
    // Without this, the test would also pass with an empty log.
    EXPECT_NE(log.find("API CALL"), std::string::npos);
}

}  // namespace
