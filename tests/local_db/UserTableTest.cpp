/*
 * Checks who is signed in and whose turn it is: the account that signed in and the active user,
 * who may be one of its children, are told apart. The tests sign in, then restart the program, cut
 * the network or have the service answer late, oddly or not at all. Callbacks append to heard, and
 * comparing the whole list from TakeHeard also shows answers that came twice or in the wrong
 * order. Rules meant for a start have to be set after Restart and before Initialize or Start,
 * where the stored sign-in is confirmed.
 */
#include <thread>

#include "device/Device.h"
#include "local_db/DatabaseTest.h"
#include "scene/FrameLoop.h"

namespace {

class UserTableTest : public DatabaseTest {
protected:
    // Goes through tables at each call, so that it also fits after a restart.
    DatabaseUserTable& users() { return tables->mUserTable; }

    // Writes "name state code", with 0 for a missing code: "Theo 0 0" is a success, "refused 1
    // 401" a wrong password. The name is copied, as the answer may come after this function's
    // caller has moved on.
    auto HearLogin(const std::string& name) {
        return [this, name](LoginState state, auto code) {
            heard.push_back(name + " " + std::to_string(static_cast<int>(state)) + " " +
                            std::to_string(code.value_or(0)));
        };
    }
    void AskWhoIsThere() {
        users().IsLoggedIn([this](LoginState state) {
            heard.push_back(state == LoginState::LoggedIn ? "signed in" : "nobody");
        });
    }
    std::string GetActive() {
        const auto user = users().GetActiveUser();
        return user ? user->GetName() : "nobody";
    }
};

TEST_F(UserTableTest, TheSignInSurvivesRestarts) {
    Start();
    AskWhoIsThere();
    EXPECT_EQ(TakeHeard(), Lines{"nobody"});
    LogIn();
    EXPECT_EQ(users().GetMyChildren().size(), 3u);
    users().SwitchUser("12");
    RunFrames();

    Restart();
    // Listens before Initialize, as the states passed on the way to the sign-in are part of what
    // is expected. The answer to AskWhoIsThere has to come after the last of them.
    users().InnerStateChanged().Add(*tables, [&](UsertableInnerState state) {
        heard.push_back(std::to_string(static_cast<int>(state)));
    });
    tables->Initialize();
    AskWhoIsThere();
    EXPECT_EQ(TakeHeard(), (Lines{"5", "3", "4", "6", "signed in"}));
    EXPECT_EQ(GetActive(), "Theo");

    Restart();
    Device::Get().hasNetwork = false;
    tables->Initialize();
    AskWhoIsThere();
    EXPECT_EQ(TakeHeard(), Lines{"signed in"});
    users().LogOut();
    RunFrames();

    Restart();
    Start();
    EXPECT_EQ(GetActive(), "nobody");
    // The sign-out has to outlast the restart as well, token included.
    EXPECT_FALSE(AccountHandler::GetAccessToken());
}

// Whatever goes wrong while a stored sign-in is confirmed, whoever waits for it is answered.
TEST_F(UserTableTest, NobodyIsLockedOutAtTheStart) {
    struct Case {
        const char* rule;
        const char* answer;
    };
    // Here only 401 and 403 to the renewal of the tokens end the stored sign-in. The other errors,
    // the unreadable bodies and a 401 to the request for the user leave it as it is.
    const Case cases[] = {
        {R"({"call": "PUT oauth/token", "status": 401})", "nobody"},
        {R"({"call": "PUT oauth/token", "status": 403})", "nobody"},
        {R"({"call": "PUT oauth/token", "status": 404})", "signed in"},
        {R"({"call": "PUT oauth/token", "status": 429})", "signed in"},
        {R"({"call": "PUT oauth/token", "status": 503})", "signed in"},
        {R"({"call": "PUT oauth/token", "body": {}})", "signed in"},
        {R"({"call": "PUT oauth/token", "body": "<html>"})", "signed in"},
        {R"({"call": "GET mobile/users/me", "status": 401, "times": -1})", "signed in"},
        {R"({"call": "GET mobile/users/me", "cut": 3, "times": -1})", "signed in"},
        {R"({"call": "GET mobile/children", "status": 429, "times": -1})", "signed in"},
    };
    for (const Case& c : cases) {
        Start();
        LogIn();
        Restart();
        // Set after LogIn, so that the rule meets the confirmation of the stored sign-in.
        SetRules("[" + std::string(c.rule) + "]");
        tables->Initialize();
        AskWhoIsThere();
        EXPECT_EQ(TakeHeard(), Lines{c.answer}) << c.rule;
        AskWhoIsThere();
        EXPECT_EQ(TakeHeard(), Lines{c.answer}) << c.rule << ", later";
        // Account, children and refresh token have to stay or go together: three children and a
        // token, or neither.
        const std::size_t children = users().GetLoggedInUser() ? 3 : 0;
        EXPECT_EQ(users().GetMyChildren().size(), children) << c.rule;
        EXPECT_EQ(AccountHandler::GetRefreshToken().has_value(), children > 0) << c.rule;
        SetRules("[]");
    }
}

TEST_F(UserTableTest, ChildrenThatASignInWasNotToldOfComeAfterIt) {
    Start();
    // The answer is cut off, so the list has to be asked for again before the three children can
    // be there.
    SetRules(R"([{"call": "GET mobile/children", "cut": 3}])");
    LogIn();
    EXPECT_EQ(users().GetMyChildren().size(), 3u);
}

TEST_F(UserTableTest, TheTokensAreRenewedAsSoonAsTheServiceAnswers) {
    Start();
    LogIn();
    const auto countRefreshes = [this] {
        return std::ranges::count(TakeWhole(), "/api/oauth/token", &Sent::target);
    };
    Restart();
    // A start without a network can't renew the tokens and leaves that for later.
    Device::Get().hasNetwork = false;
    Start();
    Device::Get().hasNetwork = true;
    SetRules(R"([{"call": "PUT oauth/token", "status": 503}])");
    // The first round meets the 503 and the second gets through, so the query after the loop has
    // nothing left to renew.
    for (int minute = 0; minute < 2; ++minute) {
        tables->FrequentItemQuery();
        TakeWhole();
    }
    EXPECT_EQ(users().InnerState(), UsertableInnerState::Online_LoggedIn);
    tables->FrequentItemQuery();
    EXPECT_EQ(countRefreshes(), 0);

    // A refusal signs nobody out who is reading.
    Restart();
    Device::Get().hasNetwork = false;
    Start();
    Device::Get().hasNetwork = true;
    SetRules(R"([{"call": "PUT oauth/token", "status": 401, "times": -1}])");
    // One attempt and its refusal, then no more: the second query must not ask again.
    for (const int count : {1, 0}) {
        tables->FrequentItemQuery();
        EXPECT_EQ(countRefreshes(), count);
    }
    EXPECT_EQ(GetActive(), "Robin Park");
}

// The answer has the tokens of another account, and then nobody whom they belong to.
TEST_F(UserTableTest, AnUnreadableSignInLeavesTheOneBefore) {
    Start();
    LogIn();
    const auto token = AccountHandler::GetAccessToken();
    SetRules(
        R"([{"call": "POST oauth/token/accessCode", "body": {"access_token": "other", "user": {"id": 9}}}])");
    users().LoginWithAccessToken(HearLogin("odd"), "THEO07");
    // The callback hears of a failure, while the user and the token of the earlier sign-in have to
    // be the same as before.
    EXPECT_EQ(TakeHeard(), Lines{"odd 1 405"});
    EXPECT_EQ(GetActive(), "Robin Park");
    EXPECT_EQ(AccountHandler::GetAccessToken(), token);
}

TEST_F(UserTableTest, ASignInIsDoneWhenItsTablesAre) {
    Start();
    TakeWhole();
    users().Login(HearLogin("refused"), "family@demo.example", "wrong");
    EXPECT_EQ(TakeHeard(), Lines{"refused 1 401"});
    Device::Get().hasNetwork = false;
    users().Login(HearLogin("offline"), "family@demo.example", "Picture-books1");
    EXPECT_EQ(TakeHeard(), Lines{"offline 1 404"});
    AskWhoIsThere();
    EXPECT_EQ(TakeHeard(), Lines{"nobody"});

    Device::Get().hasNetwork = true;
    users().Login(
        [&](LoginState, auto) {
            // Looks at the tables inside the callback, since they might become ready between the
            // answer and a later check. The casts give the pointers one type, without which the
            // list in braces could not be looped over.
            for (DatabaseRemoteTable* table :
                 {static_cast<DatabaseRemoteTable*>(&tables->mBookUserDataTable),
                  static_cast<DatabaseRemoteTable*>(&tables->mNotificationTable),
                  static_cast<DatabaseRemoteTable*>(&tables->mCompTestsTable),
                  static_cast<DatabaseRemoteTable*>(&tables->mSpecialBooksTable)}) {
                heard.push_back(table->GetName().record + " " +
                                std::to_string(static_cast<int>(table->GetSyncState())));
            }
        },
        "family@demo.example", "Picture-books1");
    EXPECT_EQ(TakeHeard(), (Lines{"BookUserData 8", "Notification 8", "CompTest 8", "SpecialBook 8"}));
}

TEST_F(UserTableTest, ASignInDoesNotWaitForTheNextRefreshOfTheBooks) {
    Start();
    SetRules(R"([{"call": "GET mobile/books/latestUpdate", "status": 429}])");
    tables->RefreshItemQuery();
    RunFrames();
    // The rest shows nothing unless the books are in this state, hence an assertion that ends the
    // test.
    ASSERT_EQ(tables->mBookTable.GetState(), SyncState::Offline);
    LogIn();

    // It does with the stored ones for as long as these can't be refreshed.
    users().LogOut();
    SetRules(R"([{"call": "GET mobile/books/latestUpdate", "status": 500, "times": -1}])");
    tables->RefreshItemQuery();
    LogIn();
}

// The answer to a sign-in comes when the user has left again, and somebody else is there.
TEST_F(UserTableTest, LateAnswersChangeNothing) {
    Start();
    LogIn("mila.park", "Mila-reads4");
    // Holds these answers back until the sign-in by code further down, so that those meant for the
    // account before it come when somebody else is there.
    SetRules(R"([{"call": "GET mobile/users/me", "after": "POST oauth/token/accessCode"},
                 {"call": "GET mobile/children", "after": "POST oauth/token/accessCode"}])");
    users().ForceRefresh();
    users().Login(HearLogin("family"), "family@demo.example", "Picture-books1");
    for (int i = 0; i < 50; ++i) {
        FrameLoop::RunFrame(0.01f);
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    users().LogOut();
    users().LoginWithAccessToken(HearLogin("Theo"), "THEO07");
    // The callback of the family's sign-in must not be called at all, not even with an error.
    EXPECT_EQ(TakeHeard(), Lines{"Theo 0 0"});
    EXPECT_EQ(GetActive(), "Theo");
    EXPECT_EQ(AccountHandler::GetApiAccount()->GetName(), "Theo");

    Restart();
    Start();
    EXPECT_EQ(GetActive(), "Theo");
}

// One child leaves and another one comes while the first one's lists are on their way.
TEST_F(UserTableTest, EachChildGetsItsOwnLists) {
    Start();
    LogIn("mila.park", "Mila-reads4");
    SetRules(R"([{"call": "GET mobile/child/11/bookUserData", "wait": 0.3}])");
    tables->mBookUserDataTable.ForceRefresh();
    // Lets the request leave before the child does. Its answer is held for 0.3 seconds and may
    // come in the time of the next child.
    FrameLoop::RunFrame(0.01f);
    users().LogOut();
    users().Login(
        [&](auto&&...) {
            const auto books = tables->mBookUserDataTable.GetAllActiveUserData();
            heard.push_back(books.empty() ? "nothing read" : "has read");
        },
        "theo.park", "Theo-reads7");
    EXPECT_EQ(TakeHeard(), Lines{"has read"});
}

TEST_F(UserTableTest, AChildRemovedElsewhereLeavesTheDeviceToTheAccount) {
    Start();
    LogIn();
    users().SwitchUser("12");
    // An empty but readable list is a removal, unlike the lists with odd entries in
    // AnOddAnswerEndsNoTurn.
    SetRules(R"([{"call": "GET mobile/children", "times": -1, "body": "{\"result\": []}"}])");
    users().ForceRefresh();
    RunFrames();
    EXPECT_EQ(GetActive(), "Robin Park");

    // As earlier versions left it.
    std::string file = ReadFile("TableUser.json");
    const std::string active = R"("lastActiveUserId": ")";
    // The active account has the id 1, so replacing one character turns "1" into "12", a child
    // that the account no longer has.
    file.replace(file.find(active) + active.size(), 1, "12");
    Restart();
    WriteFile("TableUser.json", file);
    Device::Get().hasNetwork = false;
    tables->Initialize();
    EXPECT_EQ(GetActive(), "Robin Park");
}

// None of them is a removal or a sign-in.
TEST_F(UserTableTest, AnOddAnswerEndsNoTurn) {
    const std::string other =
        R"("body": {"id": 14, "type": "child", "name": "Lena", "accessToken": "hers"}})";
    // The first two answer for the account with a child and its token, the others put something
    // that is no child beside one.
    for (const std::string& rule :
         {R"({"call": "GET mobile/users/me", )" + other, R"({"call": "PUT mobile/users/me", )" + other,
          std::string(R"({"call": "GET mobile/children", "body": [{"id": 11}, "12"]})"),
          std::string(R"({"call": "GET mobile/children", "body": [{"id": 11}, {}]})")}) {
        Start();
        LogIn();
        users().SwitchUser("12");
        const auto expectTheo = [&](const std::string& when) {
            EXPECT_EQ(GetActive(), "Theo") << when << rule;
            EXPECT_EQ(users().GetLoggedInUser()->GetName(), "Robin Park") << when << rule;
            EXPECT_EQ(users().GetMyChildren().size(), 3u) << when << rule;
            EXPECT_NE(AccountHandler::GetApiAccountId(), "14") << when << rule;
            EXPECT_NE(AccountHandler::GetAccessToken(), "hers") << when << rule;
        };
        SetRules("[" + rule + "]");
        // Brings about the PUT that the second rule waits for, and the refresh after it the GETs
        // of the others.
        users().SaveMe(*users().GetLoggedInUser(), {}, {}, {}, [](auto, auto) {});
        users().ForceRefresh();
        RunFrames();
        expectTheo("while it is used: ");

        Restart();
        SetRules("[" + rule + "]");
        Start();
        expectTheo("at the start: ");
    }
}

TEST_F(UserTableTest, ANewIdOfTheAccountLeavesTheChildItsTurn) {
    Start();
    LogIn();
    users().SwitchUser("12");
    SetRules(
        R"([{"call": "GET mobile/users/me", "times": -1, "body": {"id": 101, "type": "parent", "name": "Robin"}}])");
    // The same answer has to come twice before the new id is taken: after the first refresh the
    // account is still 1, after the second it is 101.
    for (const char* id : {"1", "101"}) {
        users().ForceRefresh();
        RunFrames();
        EXPECT_EQ(users().GetLoggedInUser()->GetId(), id);
        EXPECT_EQ(GetActive(), "Theo") << id;
    }
}

TEST_F(UserTableTest, ProfilesChangeWithTheServer) {
    Start();
    LogIn();
    const auto hear = [&](auto state, auto code) {
        heard.push_back(std::to_string(static_cast<int>(state)) + " " + std::to_string(code.value_or(0)));
    };
    Model::Child child;
    child.name = "Noa";
    child.username = "noa";
    users().RegisterChild(child, "noa-reads", hear);
    EXPECT_EQ(TakeHeard(), Lines{"0 0"});
    const auto noa = users().GetMyChildren().back();
    EXPECT_EQ(noa->GetName(), "Noa");

    // Works on a copy, so that the table learns of the name through SaveChild and not through a
    // shared object.
    const auto changed = Model::Copy(*noa);
    changed->name = "Noah";
    users().SaveChild(*changed, {}, hear, false);
    EXPECT_EQ(TakeHeard(), Lines{"0 0"});
    users().SwitchUser(noa->GetId());
    EXPECT_EQ(GetActive(), "Noah");

    users().DeleteChild(noa->GetId(), hear);
    EXPECT_EQ(TakeHeard(), Lines{"0 0"});
    // The deleted child was the active one, so the turn goes back to the account.
    EXPECT_EQ(GetActive(), "Robin Park");
    EXPECT_EQ(users().GetUser(noa->GetId()), nullptr);
}

// The list that is on its way was written before.
TEST_F(UserTableTest, ProfilesKeepTheirChangesAlsoWhileAListArrives) {
    Start();
    LogIn();
    // Asks for the list first and has its answer wait for the call that send makes. The list thus
    // shows the state from before: for the DELETE it still names child 12, who must not come back.
    const auto change = [&](const std::string& call, const std::string& children, const auto& send) {
        SetRules(R"([{"call": "GET mobile/children", "after": ")" + call + R"(", "body": {"result": [)" +
                 children + "]}}]");
        users().ForceRefresh();
        send();
        RunFrames();
    };
    const auto ignore = [](auto, auto) {};
    const std::string mila = R"({"id": 11, "type": "child", "name": "Mila"})";
    const std::string theo = R"({"id": 12, "type": "child", "name": "Theo"})";

    change("DELETE mobile/child/12", mila + ", " + theo, [&] { users().DeleteChild("12", ignore); });
    EXPECT_EQ(users().GetUser("12"), nullptr);

    Model::Child child;
    child.name = "Noa";
    child.username = "noa";
    // The list lacks the new child, who has to stay all the same.
    change("POST mobile/children", mila, [&] { users().RegisterChild(child, "noa-reads", ignore); });
    EXPECT_EQ(users().GetMyChildren().back()->GetName(), "Noa");

    const auto renamed = Model::Copy(*users().GetMyChildren().front());
    renamed->name = "Mila Rose";
    change("PUT mobile/child/11", mila, [&] { users().SaveChild(*renamed, {}, ignore, false); });
    EXPECT_EQ(users().GetMyChildren().front()->GetName(), "Mila Rose") << "and its place";
}

}  // namespace
