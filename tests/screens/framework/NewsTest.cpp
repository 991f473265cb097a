/*
 * Checks when an open screen takes in changed data, and that it touches only what changed. News
 * comes from a table's arrival, a returning connection or a new date. The tests write marker texts
 * over bound values: a marker that is still there proves that its object was not refreshed.
 */
#include "FrameworkTest.h"
#include "api/engine/APIRequestHandler.h"
#include "base/Clock.h"
#include "device/Device.h"
#include "local_db/core/DatabaseTableBase.h"
#include "text/Text.h"
#include "ui/Pointer.h"
#include "ui/TextInput.h"

namespace {

using namespace sample;

// Carries no rows. It only announces an arrival, while the changed values come from tiles.model.
class ArrivingTable : public DatabaseTableBase {
public:
    ArrivingTable() : DatabaseTableBase({"", ""}) { mState.NoDataLoaded(); }
    void TakeData() {
        mState.RemoteDataArrived("", [] {});
    }

private:
    std::function<void()> Parse(const std::string&) override { return {}; }
    TableFiles::MakeText MakeFile() override { return {}; }
};

class News : public FrameworkTest {
protected:
    News() {
        tiles.model->title = otherTiles.model->title = "old";
        // Records a random number for each run, so that a test can compare the draws of two runs.
        tiles.onRun = [this](auto&) { draws.push_back(Clock::GetRandom(1'000'000)); };
        // The delimiter xml is needed because the onNews value contains a closing parenthesis
        // followed by a quote, which would end a plain raw string.
        Load(R"xml(<object name="Main" size="400 400">
                <PresenterScreen/><FollowsLocalData onNews="Told.SetActive(true)"/>
                <object name="Told" active="false"/>
                <object name="Changing"><Text/><TextPresenter textSource="Tiles.title"/></object>
                <object name="Typed"><TextInput/><TextPresenter textSource="Tiles.count"/></object>
                <object name="Steady"><Text/><TextPresenter textSource="OtherTiles.title"/></object>
            </object>
            <object name="Sheet"><PresenterScreen type="Window"/></object>)xml",
             R"(firstScreen="Main")");
        Get<Text>("Steady").SetText("not refreshed");
    }
    ~News() override { Pointer::Release(); }

    void Arrive(const std::string& title) {
        // A copy, so the model that the query handed out before keeps its old title.
        tiles.model = std::make_shared<Tile>(*tiles.model);
        tiles.model->title = title;
        table.TakeData();
    }

    ArrivingTable table;
    std::vector<int> draws;
};

TEST_F(News, AppearInPlaceOnceNothingMoves) {
    PresenterNavigator::OpenScreen("Sheet");
    Get<TextInput>("Typed").SetText("by a child");
    Arrive("new");
    Run(0.3f);
    EXPECT_EQ(TextOf("Changing"), "old");  // more may follow
    Pointer::Press({1, 1});
    Run(1);
    EXPECT_EQ(TextOf("Changing"), "old");
    Pointer::Release();
    // Two seconds of scrolling in steps of 0.2: each movement puts the refresh off again. It then
    // comes within 0.8 seconds of the last one.
    for (int turns = 0; turns < 10; ++turns) {
        Pointer::Scroll({1, 1}, {0, -1});
        Run(0.2f);
    }
    EXPECT_EQ(TextOf("Changing"), "old");
    Run(0.6f);
    EXPECT_EQ(TextOf("Changing") + ", " + TextOf("Steady"), "new, not refreshed");
    EXPECT_EQ(Get<TextInput>("Typed").GetText(), "by a child");
    EXPECT_EQ(Shown(), "Main Sheet");
    EXPECT_TRUE(Find("Told").IsActive());
}

TEST_F(News, ThatSayNothingNewRefreshNothing) {
    Get<Text>("Changing").SetText("not refreshed");
    Arrive("old");
    Run(1);
    EXPECT_EQ(TextOf("Changing"), "not refreshed");
    // One run for the opening and one to look for news. Both must draw the same number, or the
    // random part alone would count as a change.
    ASSERT_EQ(draws.size(), 2u);
    EXPECT_EQ(draws[0], draws[1]);  // what a query draws at random is no news
    EXPECT_NE(draws[0], Clock::GetRandom(1'000'000));
}

// Whatever a query or a picture has asked the service for may have failed without it.
TEST_F(News, AReturnOfTheConnectionRenewsWhatIsOpen) {
    // Changes the data without announcing it through the table, so only the connection can bring
    // it in.
    tiles.model = std::make_shared<Tile>(*tiles.model);
    tiles.model->title = "new";
    Pointer::Press({1, 1});
    for (const bool hasNetwork : {false, true}) {
        Device::Get().hasNetwork = hasNetwork;
        EXPECT_EQ(APIRequestHandler::IsOnline(), hasNetwork);
    }
    Run(1);
    EXPECT_EQ(TextOf("Changing"), "old");
    Pointer::Release();
    // The refresh was held back by the press alone, so a tenth of a second is enough after the
    // release.
    Run(0.1f);
    EXPECT_EQ(TextOf("Changing"), "new");
}

TEST_F(News, ANewDayIsSome) {
    Run(1);
    EXPECT_FALSE(Find("Told").IsActive());
    Clock::SetDate(Clock::GetNow().AddDays(1));
    Run(1);
    EXPECT_TRUE(Find("Told").IsActive());
    // The clock is shared, so later tests would otherwise keep the changed date.
    Clock::UseSystemDate();
}

}  // namespace
