/*
 * Plays rounds of a listening game, each with one right option, and checks counts, timing, sounds
 * and the size of the option area. `OpenRounds` builds the rounds as JSON; `GetOptions` and
 * `Choose` then work on the options that are visible, so a test needs to let a round begin before
 * it chooses. The counts in `results` are right, wrong and total.
 */
#include "book_runtime/player/AudioEffect.h"
#include "games/common/GameTest.h"
#include "games/new_listening/ItemNewListening.h"
#include "games/new_listening/NewListening.h"
#include "text/Text.h"

namespace {

class NewListeningTest : public GameTest {
protected:
    // Rounds of options whose right one is called "yes".
    NewListening& OpenRounds(std::vector<int> optionCounts, const std::string& more = "") {
        // A count of 4 gives "no", "yes", "no", "no", with the right one at index 1. Counts below
        // 2 would leave out "yes". `more` is put after the rounds and has to begin with a comma.
        std::string rounds;
        for (const int count : optionCounts) {
            rounds +=
                std::string(rounds.empty() ? "" : ",") + R"({"correctanswer":1,"options":[{"text":"no"})";
            for (int i = 1; i < count; ++i) rounds += i == 1 ? R"(,{"text":"yes"})" : R"(,{"text":"no"})";
            rounds += "]}";
        }
        return OpenGame<NewListening>("newlistening", R"({"type":1,"rounds":[)" + rounds + "]" + more + "}");
    }

    static std::vector<ItemNewListening*> GetOptions() {
        auto options = Book::Instance->GetCurrentPage()->GetObject().GetAllBelow<ItemNewListening>();
        // Options that are hidden, themselves or through a parent, would otherwise be counted and
        // pressed too.
        std::erase_if(options, [](auto* option) { return !option->GetObject().IsActiveInTree(); });
        return options;
    }
    static void Choose(const std::string& text) {
        for (const auto* option : GetOptions()) {
            // Several options may read "no"; the first one is pressed. Going by text and not by
            // place also works when the options are shuffled.
            if (option->GetText()->GetText() != text) continue;
            Press(GetCenter(*option)), Release();
            return;
        }
        // Ends this function but not the test that called it.
        FAIL() << "no option " << text;
    }
};

TEST_F(NewListeningTest, CountsTheRoundsThatWereAnsweredRight) {
    const NewListening& game = OpenRounds({4, 3, 2}, R"(,"randomize":true,"textBgBorderX":12.5)");
    Run(1.5f);
    Choose("yes");
    Choose("no");  // too late
    EXPECT_EQ(game.GetScoreText(), "1/3");
    Run(5);
    Choose("no");
    // The wrong answer has settled this round, so the right one can't mend it: one wrong in the
    // result.
    Choose("yes");
    Run(5);
    Choose("yes");
    Run(5);
    EXPECT_TRUE(game.IsFinished());
    EXPECT_EQ(game.UserRating, Game::Rating::Good);
    EXPECT_EQ(results, std::vector<std::string>{"newlistening : Succes / 2 / 1 / 3"});
}

TEST_F(NewListeningTest, RoundsTakeTheTimeThatTheyShould) {
    OpenRounds({4, 3});
    // Stopping and playing again makes the times below count from a fresh start.
    Book::Instance->GetCurrentPage()->Stop(false);
    Book::Instance->GetCurrentPage()->Play();
    Run(0.8f);
    // Options take no answer at 0.8 seconds but do at 1.3.
    EXPECT_FALSE(GetOptions()[0]->IsInteractable());
    Run(0.5f);
    ASSERT_TRUE(GetOptions()[0]->IsInteractable());
    Choose("yes");
    Run(1);
    Book::Instance->Pause();
    Run(5);
    Book::Instance->Resume();
    // Without the five paused seconds this is 2.8 seconds after the answer, with the four options
    // of the first round still there. At 3.7 seconds the three of the second have come.
    Run(1.8f);
    EXPECT_EQ(GetOptions().size(), 4u);
    Run(0.9f);
    EXPECT_EQ(GetOptions().size(), 3u);
}

TEST_F(NewListeningTest, ItsQuestionRestsWithTheBook) {
    const auto isAsking = [] {
        const auto sounds = Book::Instance->GetCurrentPage()->GetObject().GetAllBelow<AudioEffect>();
        return std::ranges::any_of(sounds, &AudioEffect::IsPlaying);
    };
    OpenGame<NewListening>("newlistening",
                           R"({"type":1,"rounds":[{"soundRes":"sound","options":[{"text":"yes"}]}]})");
    // The question starts some frames after the page, so this looks frame by frame and stops as
    // soon as it is heard. If it weren't playing, the check in the pause would prove nothing.
    for (int i = 0; i < 40 && !isAsking(); ++i) RunFrames(1);
    ASSERT_TRUE(isAsking());
    Book::Instance->Pause();
    EXPECT_FALSE(isAsking());
    Book::Instance->Resume();
    EXPECT_TRUE(isAsking());
}

TEST_F(NewListeningTest, WhoLeavesHalfWayHasTheRestWrong) {
    const NewListening& game = OpenRounds({2, 2, 2, 2});
    Run(1);
    Choose("yes");
    ASSERT_TRUE(game.soundDragEndCorrectEffect->IsPlaying());
    Book::Instance->GetCurrentPage()->Stop(false);
    RunFrames(1);
    // One round was answered right and the three left open count as wrong.
    EXPECT_EQ(results, std::vector<std::string>{"newlistening : Fail / 1 / 3 / 4"});
    EXPECT_TRUE(GetOptions().empty());
    EXPECT_FALSE(game.soundDragEndCorrectEffect->IsPlaying());
}

TEST(NewListeningDataTest, ItsSizeFollowsFromTheOptions) {
    struct Case {
        int type;
        int options;
        Vec2 size;
    };
    // The gaps are 10 wide. Three options in a row need 3 * 400 + 2 * 10 = 1220, while five would
    // need 2040 and are held to the 1600 there is. A column is held to 720 in the same way. Type 2
    // puts two in a row, so a third option adds a second row: 270 + 10 + 270 = 550.
    for (const Case& one : {Case{0, 3, {1220, 400}}, Case{0, 5, {1600, 400}}, Case{1, 3, {400, 458}},
                            Case{1, 5, {400, 720}}, Case{2, 2, {1600, 270}}, Case{2, 3, {1600, 550}}}) {
        NewListeningData data;
        data.type = one.type;
        data.contentSpacingX = data.contentSpacingY = 10;
        EXPECT_EQ(data.GetSize(one.options, {1600, 720}), one.size) << one.type << " " << one.options;
    }
}

}  // namespace
