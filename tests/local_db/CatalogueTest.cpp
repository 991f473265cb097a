/*
 * Runs the tables of books, terms and other lists against a test server and checks what they keep
 * on the device, what they answer offline, and when they ask again. SetRules makes chosen calls
 * slow, late or refused. Hear gives a table a callback that notes its answer in heard, and the
 * tests compare these lines in their order. Start and Restart play the beginning and the end of
 * the program, so what is still there afterwards came from the disk.
 */
#include <thread>

#include "api/engine/APIRequestHandler.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "device/Device.h"
#include "local_db/DatabaseTest.h"
#include "net/Network.h"

using Translations::Lang;

namespace {

class CatalogueTest : public DatabaseTest {
protected:
    // The name tells several callbacks apart. The state is written as a number, so a line reads
    // like "forced 0". The name is copied, as the answer may come long after this call.
    auto Hear(const std::string& name) {
        return [this, name](TableState state) {
            heard.push_back(name + " " + std::to_string(static_cast<int>(state)));
        };
    }
    // Empty when no book is shown or the first one has no title, so an empty text serves the tests
    // as a sign of no books.
    std::string GetTitle() const {
        const auto books = tables->mBookTable.GetAll();
        return books.empty() ? "" : books.front()->title.value_or("");
    }
};

TEST_F(CatalogueTest, StaysOnTheDevice) {
    Start();
    const std::string title = GetTitle();
    EXPECT_NE(title, "");
    EXPECT_TRUE(tables->AllUpToDate());
    // On the disk the file is not plain JSON, while ReadFile of the fixture returns it in a form
    // in which the title can be found.
    EXPECT_FALSE(Files::Read(Folders::GetData() + "/TableV2Book.json")->starts_with("{"));
    EXPECT_NE(ReadFile("TableV2Book.json").find(title), std::string::npos);

    Restart();
    // Without a network the title can come from nowhere but the files.
    Device::Get().hasNetwork = false;
    Start();
    EXPECT_EQ(GetTitle(), title);
    EXPECT_EQ(tables->mBookTable.GetState(), SyncState::Offline);
    // Both calls have to be answered, even though nothing can be fetched. Otherwise a caller would
    // wait forever.
    tables->mBookTable.RefreshTable(Hear("forced"), true);
    tables->mBookTable.RefreshTable(Hear("not forced"));
    EXPECT_EQ(TakeHeard(), (Lines{"forced 0", "not forced 0"}));
}

TEST_F(CatalogueTest, BeginsAnewWithFilesItCanNotUse) {
    Device::Get().hasNetwork = false;
    // Plain JSON is accepted. The next file breaks off in the middle, the one after it says itself
    // that its data has to be fetched, and the last is a folder where a file should be. Those
    // three tables begin without data and must not stop the others.
    WriteFile("TableTerm.json", R"({"mElements": {"cn": {"7": {"id": 7, "title": "plain text"}}}})");
    WriteFile("TableBadge.json", R"({"mElements": {"cn": {"7": {"id": 7, "streak": "much")");
    WriteFile("TableFaq.json", R"({"mRemoteDataNeeded": true, "mElements": {"cn": {"7": {"id": 7}}}})");
    Files::CreateFolder(Folders::GetData() + "/TableAvatar.json");
    Start();
    EXPECT_EQ(tables->mTermTable.GetById("7")->title, "plain text");
    EXPECT_EQ(tables->mBadgeTable.GetState(), SyncState::NoData);
    EXPECT_EQ(tables->mFaqTable.GetState(), SyncState::NoData);
    EXPECT_EQ(tables->mAvatarTable.GetState(), SyncState::NoData);
    EXPECT_TRUE(Files::IsFolder(Folders::GetData() + "/TableAvatar.json")) << "replaced by an empty table";
}

TEST_F(CatalogueTest, AnswersInTheDefaultLanguageUntilThePresentOneWasFetched) {
    Device::Get().hasNetwork = false;
    WriteFile("TableFaq.json", R"({"mElements": {"cn": {"7": {"id": 7}}}})");
    WriteFile("TableTerm.json", R"({"mElements": {"cn": {"7": {"id": 7}}, "en": {"8": {"id": 8}}}})");
    Start();
    // The first table has nothing in English, so a question without a language is answered in
    // Chinese, but one that names English is not. The second table has English entries, so its
    // Chinese entry 7 is no longer found.
    tables->mAppSettingsDatabase.Settings().language = Lang::en;
    EXPECT_TRUE(tables->mFaqTable.GetById("7"));
    EXPECT_FALSE(tables->mFaqTable.GetById("7", Lang::en));
    EXPECT_FALSE(tables->mTermTable.GetById("7"));
    EXPECT_TRUE(tables->mTermTable.GetById("8"));
}

// The tables are still fetching one language when the other is chosen.
TEST_F(CatalogueTest, SwitchesTheLanguageInTheMiddleOfARefresh) {
    // The slow answer for the books keeps the first refresh going while the next ones are started.
    SetRules(R"([{"call": "GET mobile/v2/books", "wait": 0.2}])");
    tables->Initialize();
    tables->UpdateLanguage(Lang::en, Hear("first"));
    tables->UpdateLanguage(Lang::en, [&](TableState state) {
        Hear("second")(state);
        heard.push_back(std::to_string(tables->mBookTable.GetAll(Lang::en).size()) + " books");
    });
    // The first caller learns that it was overtaken, the second that all went well, and by then
    // the English books are there.
    EXPECT_EQ(TakeHeard(), (Lines{"first 2", "second 1", "1 books"}));
}

TEST_F(CatalogueTest, SwitchesTheLanguageThoughTheAccountCanNotBeFetched) {
    Start();
    LogIn();
    // The account is refused each time, not just once, so the switch can't wait for it to succeed.
    SetRules(R"([{"call": "GET mobile/users/me", "status": 429, "times": -1}])");
    tables->mUserTable.ForceRefresh();
    RunFrames();
    tables->UpdateLanguage(Lang::en, Hear("switched"));
    EXPECT_EQ(TakeHeard(), Lines{"switched 1"});
}

TEST_F(CatalogueTest, ALanguageChosenOfflineArrivesWithTheConnection) {
    // Takes the requests sent since they were last taken, so a second call looks at new ones
    // alone.
    const auto fetches = [this](const std::string& call) {
        return std::ranges::count(TakeWhole(), "/api/mobile/" + call, &Sent::target) > 0;
    };
    Start();
    LogIn();
    Device::Get().hasNetwork = false;
    tables->UpdateLanguage(Lang::en, Hear("offline"));
    EXPECT_EQ(TakeHeard(), Lines{"offline 0"});
    // Empties the list, so that the notifications found below were asked for after the connection
    // came back.
    TakeWhole();

    Device::Get().hasNetwork = true;
    ASSERT_TRUE(APIRequestHandler::IsOnline());
    RunFrames();
    EXPECT_FALSE(tables->mBookTable.GetAll(Lang::en).empty());
    EXPECT_TRUE(tables->AllUpToDate());
    // The language chosen offline is also used for the lists that belong to the account.
    EXPECT_TRUE(fetches("notifications?locale=en"));

    tables->UpdateLanguage(Lang::cn, Hear("online"));
    EXPECT_EQ(TakeHeard(), Lines{"online 1"});
    EXPECT_TRUE(fetches("notifications?locale=cn"));
}

// The device has a network, but the line behind its router is down.
TEST_F(CatalogueTest, ASilentServiceIsAskedWhetherItIsBack) {
    Start();
    TakeWhole();
    // While the service answers, this question is not sent at all.
    tables->FrequentItemQuery();
    EXPECT_TRUE(TakeWhole().empty());
    Network::Watch();
    // The silence is measured in real time, which is why the test sleeps here instead of running
    // frames.
    const auto wait = [] { std::this_thread::sleep_for(std::chrono::milliseconds(1100)); };
    // A failure told to Network may concern another host. It takes one told to APIRequestHandler,
    // and then time without an answer, before the service counts as silent.
    Network::TellAnswer(false, "a picture's host is down");
    wait();
    EXPECT_FALSE(APIRequestHandler::IsSilent());
    APIRequestHandler::TellAnswer(false);
    EXPECT_FALSE(APIRequestHandler::IsSilent()) << "one failure says little";
    wait();
    EXPECT_TRUE(APIRequestHandler::IsSilent());
    // Now the question is sent, and its answer ends the silence.
    tables->FrequentItemQuery();
    EXPECT_FALSE(TakeWhole().empty());
    EXPECT_FALSE(APIRequestHandler::IsSilent());

    // What failed without a network doesn't count when that is back.
    APIRequestHandler::TellAnswer(false);
    // Goes offline and back again, which has to forget the failure told before. Otherwise the wait
    // below would turn it into a silence.
    for (const bool hasNetwork : {false, true}) {
        Device::Get().hasNetwork = hasNetwork;
        EXPECT_EQ(APIRequestHandler::IsOnline(), hasNetwork);
    }
    wait();
    EXPECT_FALSE(APIRequestHandler::IsSilent());
    Network::Unwatch();
}

TEST_F(CatalogueTest, OnlyAWhitelistThatIsThereHidesBooks) {
    Start();
    // An empty list that is there allows no book, while null means that there is no list and hides
    // nothing. With this order the second round also shows that the books come back.
    for (const auto& [list, isShown] : {std::pair{"[]", false}, {"null", true}}) {
        SetRules(std::string(R"([{"call": "GET mobile/whitelist/cn", "body": ")") + list + "\"}]");
        tables->mWhitelistTable.ForceRefresh();
        RunFrames();
        EXPECT_EQ(!GetTitle().empty(), isShown) << list;
    }
}

TEST_F(CatalogueTest, AsksAgainForWhatCouldNotBeRefreshed) {
    // A refusal and a body that is not JSON both count as failed. Each rule is used up after one
    // call, so the second attempt gets proper answers.
    SetRules(
        R"([{"call": "GET mobile/faq", "status": 429}, {"call": "GET mobile/avatars", "body": "<html>"}])");
    Start();
    EXPECT_FALSE(tables->AllUpToDate());
    tables->RefreshItemQuery();
    RunFrames();
    EXPECT_TRUE(tables->AllUpToDate());
}

// A service that has lost its books will find them again.
TEST_F(CatalogueTest, AnEmptyListOfBooksReplacesNone) {
    // The empty list is sent once. The date far in the future is sent each time, so the tables
    // keep believing that there are newer books to fetch.
    const std::string rules = R"([{"call": "GET mobile/v2/books", "body": {"result": []}},
                                  {"call": "GET mobile/books/latestUpdate", "body": {"result": "2099-01-01"}, "times": -1}])";
    SetRules(rules);
    Start();
    // With nothing stored yet the empty list leaves no books, and the next query has to fetch
    // them.
    EXPECT_EQ(GetTitle(), "");
    tables->RefreshItemQuery();
    RunFrames();
    const std::string title = GetTitle();
    EXPECT_NE(title, "");

    Restart();
    SetRules(rules);
    Start();
    // The same empty answer now meets books that are stored, and these have to stay.
    EXPECT_EQ(GetTitle(), title);
}

TEST_F(CatalogueTest, BooksArriveAfterWhatTheyReferTo) {
    // The answers for terms come too late, and the first one is refused.
    SetRules(R"([{"call": "GET mobile/terms", "status": 429, "after": "GET mobile/v2/books"}])");
    // Notes how many books there are at the moment they are announced.
    tables->mBookTable.OnRemoteDataAvailable.Add(
        *tables, [&] { heard.push_back(std::to_string(tables->mBookTable.GetAll().size()) + " books"); });
    Start();
    // The books have arrived but wait for their terms, so they are not set and nobody is told of
    // them.
    EXPECT_EQ(tables->mBookTable.GetState(), SyncState::DataNotSet);
    EXPECT_EQ(TakeHeard(), Lines());

    // Whoever needs the books makes the terms come too.
    tables->mBookTable.RefreshTable(Hear("refreshed"));
    // The books are announced before the caller gets its answer.
    EXPECT_EQ(TakeHeard(), (Lines{"1 books", "refreshed 1"}));
}

}  // namespace
