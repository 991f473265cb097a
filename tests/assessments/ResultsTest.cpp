#include <thread>

#include "app/profiles/ProfileSelectorScript.h"
#include "assessments/centre/TestList.h"
#include "assessments/placement/AssessmentTestsManager.h"
#include "assessments/reading_level/DetermineProperForm.h"
#include "assessments/results/UnsentResults.h"
#include "base/Clock.h"
#include "base/Folders.h"
#include "base/Json.h"
#include "base/Preferences.h"
#include "local_db/DatabaseTables.h"
#include "local_db/LocalData.h"
#include "scene/FrameLoop.h"
#include "scene/SceneObject.h"
#include "screens/models/assessments/AICompTestQuestion.h"
#include "screens/models/assessments/AICompTestReview.h"
#include "session/ChosenLevels.h"
#include "session/DemoTest.h"
#include "session/Users.h"

namespace {

// Ines, in her family's account.
class ResultsTest : public DemoTest {
protected:
    ResultsTest() {
        LogIn();
        SwitchUser(ines);
        TakeWhole();
    }

    // Of eight questions; `right` is -1 for a test that wasn't taken.
    static Model::CompTest MakeTest(const std::string& title, Model::Text exp, int right) {
        static int count = 0;
        Model::CompTest test;
        test.testId = ++count;
        test.title = title;
        test.exp = exp;
        test.questions.assign(8, {1, 11, "?", {"yes", "no"}, "yes"});
        if (right >= 0) test.results.emplace(8, Model::CompResult{1, 1});
        for (int i = 0; i < right; ++i) (*test.results)[i].answer = 0;
        return test;
    }

    void GiveTests(const std::vector<Model::CompTest>& tests) {
        SetRules(R"([{"call": "GET mobile/child/13/comprehensionTests", "body": )" +
                 Json::Write(R"({"result": {"tests": )" + Json::Write(tests) + "}}") + "}]");
        RefreshTests();
    }

    void RefreshTests() {
        DatabaseTables::Get().mCompTestsTable.ForceRefresh();
        RunFrames();
    }

    static Lines GetCards() {
        Lines cards;
        const auto tests = Query::GetTests(LocalData::userProvider().GetUser(ines));
        for (const auto& row : tests->items) {
            const auto& card = static_cast<const ScreenModel::Test&>(*row);
            const char* colour = card.isDueDateGreen || card.isResultPerfect   ? "green"
                                 : card.isDueDateYellow || card.isResultYellow ? "yellow"
                                                                               : "red";
            cards.push_back(card.isPlaceholder
                                ? "-"
                                : card.title + "|" + card.exp + "|" + card.resultPercentage + "|" + colour +
                                      (card.isTestAllowedToReview ? "|review" : ""));
        }
        return cards;
    }

    // What reaches the service about levels and scores once that time has passed.
    Lines Wait(double seconds) {
        for (; seconds > 0; seconds -= 0.25) FrameLoop::RunFrame(0.25f);
        RunFrames();
        Lines calls;
        for (const Sent& sent : TakeWhole()) {
            const std::string name = sent.target.substr(sent.target.rfind('/') + 1);
            if (sent.method == "GET" || name == "authToken") continue;
            calls.push_back(name == ines ? "child" : name + " " + WithoutBlanks(sent.body));
        }
        return calls;
    }

    const ReadingResult reading{
        "L2774", 0, DateTime::FromDate(2026, 3, 10, 10, 0, 0, DateTime::Zone::Utc), false, {}};
    const std::string scoring = R"(standard {"formId":"L2774","framework":"lexile","numberCorrect":0})";
    UnsentResults* unsent = &SceneObject::Create("Assessments").Add<UnsentResults>();
};

TEST_F(ResultsTest, ListsTestsByDeadlineAndScore) {
    auto empty = MakeTest("No questions", {}, -1);
    empty.questions.clear();
    auto ofPlaylist = MakeTest("海港街", {}, -1);
    ofPlaylist.playlistID = "43";
    GiveTests({ofPlaylist, MakeTest("Missed", "2026-03-10 00:00:00", -1),
               MakeTest("Tomorrow", "2026-03-11", -1), MakeTest("Five days", "2026-03-15", -1),
               MakeTest("Any time", " ", -1), MakeTest("Odd", "soon", -1), MakeTest(" ", {}, -1), empty,
               MakeTest("Three", "2026-03-10", 3), MakeTest("One", "2026-03-09", 1), MakeTest("Five", {}, 5),
               MakeTest("All", "soon", 8)});
    const Lines finished{"Missed|Deadline passed|0%|red", "Three|10 March 2026|38%|red",
                         "One|09 March 2026|12%|red|review", "Five|No deadline|62%|yellow|review",
                         "All||100%|green"};
    Lines all{"Harbour Street|No deadline||green",
              "Tomorrow|11 March 2026||yellow",
              "Five days|15 March 2026||green",
              "Any time|No deadline||green",
              "Odd|||green",
              "-"};
    all.insert(all.end(), finished.begin(), finished.end());
    EXPECT_EQ(GetCards(), all);

    SwitchUser(robin);
    EXPECT_EQ(GetCards(), finished);
}

TEST_F(ResultsTest, ShowsTheBooksOfATestAndItsAnswers) {
    auto test = MakeTest("Mixed", {}, 0);
    test.questions = {{1, 12, "Who?", {"a", "b", "c"}, "b"},
                      {2, 999, "Why?", {"a", "b"}, "z"},
                      {3, 11, "How?", {"a", "b"}, "a"},
                      {4, 12, "When?", {"a"}, "a"}};
    test.results = {{1, 1}, {2, 0}, {3, 7}, {4, -1}};
    auto cutShort = MakeTest("Cut short", {}, 3);
    cutShort.results->pop_back();
    GiveTests({test, cutShort});

    const QueryParams params{{"testId", std::to_string(test.testId)}};
    EXPECT_EQ(Run<ScreenModel::AICompTestQuestion>("AICompTest", params).bookIds, (Lines{"12", "11"}));
    const auto review = Run<ScreenModel::AICompTestReview>("AICompTestReview", params);
    EXPECT_EQ(Column(review, "userAnswer"), (Lines{"b", "a", "-", "-"}));
    EXPECT_EQ(Column(review, "optionC"), (Lines{"c", "-", "-", "-"}));
    EXPECT_TRUE(
        Run<ScreenModel::AICompTestReview>("AICompTestReview", {{"testId", std::to_string(cutShort.testId)}})
            .items.empty());
}

TEST_F(ResultsTest, TheSetUpOffersATestUntilOneWasTaken) {
    using enum ProfileSelectorScript::ScreenOrder;
    const auto getNextAfterRestart = [] {
        if (AssessmentTestsManager::Instance) AssessmentTestsManager::Instance->GetObject().Destroy();
        SceneObject::Create("History").Add<AssessmentTestsManager>();
        return ProfileSelectorScript::GetScreenBeforeLibrary(TopicPickerReg);
    };
    ChangeChild(ines, [](Model::Child& child) { child.ability.reset(); });
    Preferences::Set("PN_usersCompletedAssessmentTest", "{broken");
    EXPECT_EQ(getNextAfterRestart(), TestLauncher);

    AssessmentTestsManager::Instance->AddAndSaveLevelHistory(ines, 4);
    Clock::SetDate(Clock::GetNow().AddDays(5));
    EXPECT_EQ(getNextAfterRestart(), Library);
    EXPECT_FALSE(Preferences::Has("PN_usersAssessmentTestResults"));
    EXPECT_EQ(getNextAfterRestart(), Library);
}

TEST_F(ResultsTest, AnswersOutlastARefreshAndAreSentUntilTheyArrive) {
    const auto isAnswered = [](const IDataProvider<Model::CompTest>& table) {
        return table.GetById("13_504")->IsAnswered();
    };
    Model::CompTest taken = *LocalData::compTestsTable().GetById("13_504");
    taken.results.emplace(taken.questions.size());
    SetRules(R"([{"call": "POST mobile/child/13/comprehensionTests", "status": 400}])");
    LocalData::SendTakenTest(taken);
    RunFrames();
    RefreshTests();
    EXPECT_TRUE(isAnswered(LocalData::compTestsTable()));
    EXPECT_FALSE(isAnswered(DatabaseTables::Get().mCompTestsTable));

    DatabaseTables::Get().FrequentItemQuery();
    RunFrames();
    EXPECT_TRUE(isAnswered(DatabaseTables::Get().mCompTestsTable));
    TakeWhole();
    DatabaseTables::Get().FrequentItemQuery();
    EXPECT_EQ(Wait(0), Lines());
}

TEST_F(ResultsTest, SendsOnlyTheNewestLevelEveryTenMinutesUntilItIsAccepted) {
    const Lines sent{R"(level {"level":"4"})"};
    SetRules(R"([{"call": "PUT mobile/child/13/level", "status": 400}])");
    unsent->KeepLevel(ines, 8);
    unsent->KeepLevel(ines, 4);
    EXPECT_EQ(Users::GetActiveChild()->level->title, "4");
    unsent->ResendSoon();
    EXPECT_EQ(Wait(1), sent);
    EXPECT_EQ(Wait(500), Lines());
    EXPECT_EQ(Wait(101), sent);
    EXPECT_EQ(Wait(601), Lines());
}

TEST_F(ResultsTest, ALevelIsTheChildsBeforeTheServerHasIt) {
    const auto expectLevel = [](const char* when) {
        EXPECT_EQ(Users::GetActiveChild()->level->title, "4") << when;
        ChosenLevels::library.SelectChildLevelForced();  // as the next start does
        EXPECT_EQ(ChosenLevels::library.Get(), "804") << when;
    };
    unsent->KeepLevel(ines, 4);
    expectLevel("found");
    DatabaseTables::Get().mUserTable.ForceRefresh();
    RunFrames();
    expectLevel("the account was fetched");
    LocalData::userProvider().SaveChild(
        *Model::Copy(*Users::GetActiveChild()), {}, [](auto...) {}, false);
    RunFrames();
    expectLevel("the profile was saved");

    SetRules(R"([{"call": "GET mobile/children", "after": "PUT mobile/child/13/level"}])");
    DatabaseTables::Get().mUserTable.ForceRefresh();
    for (int i = 0; i < 20; ++i) {
        FrameLoop::RunFrame(0.01f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    unsent->ResendSoon();
    Wait(1);
    expectLevel("an answer from before the level was sent");
}

TEST_F(ResultsTest, TheLaterOfTwoTestsDecidesTheLevel) {
    const auto getLevelAtLast = [&] {
        Wait(601);
        DatabaseTables::Get().mUserTable.ForceRefresh();
        EXPECT_EQ(Wait(601), Lines());
        return Users::GetActiveChild()->level->title;
    };
    unsent->KeepReading(ines, reading);
    unsent->KeepLevel(ines, 8);
    EXPECT_EQ(getLevelAtLast(), "8");
    EXPECT_EQ(Users::GetActiveChild()->ability, -50);

    ReadingResult better = reading;
    better.numberCorrect = 10;
    unsent->KeepLevel(ines, 9);
    unsent->KeepReading(ines, better);
    EXPECT_EQ(getLevelAtLast(), "3");
}

TEST_F(ResultsTest, AnAcceptedLevelIsNotRepeatedWhileAnOlderScoreIsRefused) {
    SetRules(R"([{"call": "PUT mobile/child/13", "status": 400, "times": 2}])");
    unsent->KeepReading(ines, reading);
    unsent->KeepLevel(ines, 8);
    Wait(601);
    EXPECT_EQ(Wait(601), Lines{"child"});
    EXPECT_EQ(Wait(601), (Lines{"child", R"(level {"level":"8"})"}));
}

TEST_F(ResultsTest, RecordsNoScoreThatTheServiceDidNotGive) {
    const auto before = Users::GetActiveChild()->ability;
    unsent->KeepReading(ines, reading);
    for (const char* rule :
         {R"("call": "POST levels/authToken", "status": 403)",
          R"("call": "POST levels/authToken", "body": "<html>")",
          R"("call": "POST levels/api/*", "status": 500)", R"("call": "POST levels/api/*", "body": "<html>")",
          R"("call": "POST levels/api/*", "body": "{}")"}) {
        SetRules("[{" + std::string(rule) + "}]");
        unsent->Score(ines, reading, [&](auto score) { heard.push_back(score ? "score" : "none"); });
        EXPECT_EQ(TakeHeard(), Lines{"none"}) << rule;
    }
    EXPECT_EQ(Users::GetActiveChild()->ability, before);
    EXPECT_TRUE(unsent->HasReading(ines));
}

TEST_F(ResultsTest, AScoreIsAskedForOnceAndIsThePriorOfTheNext) {
    SetRules(R"([{"call": "PUT mobile/child/13", "status": 400}])");
    unsent->KeepReading(ines, reading);
    EXPECT_EQ(Wait(601), (Lines{scoring, "child"}));
    EXPECT_EQ(Wait(601), Lines{"child"});

    unsent->Score(ines, {"L2777", 7, reading.takenAt.AddSeconds(3.9 * 24 * 3600), true, {}}, [](auto) {});
    EXPECT_EQ(Wait(0), Lines{R"(bayes {"formId":"L2777","framework":"lexile","numberCorrect":7,)"
                             R"("priorAbility":-50,"priorUncertainty":100,"elapsedDays":3})"});
}

TEST_F(ResultsTest, ChoosesTheFormByScoreOrElseByAge) {
    const struct {
        std::optional<int> ability, age;
        const char* form;
    } cases[] = {{325, 13, "L2774"}, {326, 4, "L2777"}, {826, {}, "L2801"}, {{}, {}, "L2774"},
                 {{}, 7, "L2774"},   {{}, 8, "L2777"},  {{}, 12, "L2780"}};
    for (const auto& [ability, age, form] : cases) {
        const auto child = std::make_shared<Model::Child>();
        child->ability = ability;
        child->age = age;
        EXPECT_EQ(DetermineProperForm::FindForm(child), form);
    }
    EXPECT_EQ(DetermineProperForm::FindForm(nullptr), "L2774");
}

}  // namespace
