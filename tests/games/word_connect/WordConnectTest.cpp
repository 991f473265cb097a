/*
 * Checks which letters a round offers, how they are laid out on the wheel, and how words drawn by
 * finger change the score. Draw looks up the letters in the round that is shown, by way of
 * FindLetter and GetRound, and slides over them. The shown round is replaced some time after its
 * word is found or skipped, so it is looked up anew for each drawing.
 */
#include "games/common/GameTest.h"
#include "games/word_connect/WordConnect.h"
#include "games/word_connect/WordConnectCPLetter.h"
#include "games/word_connect/WordConnectRound.h"

namespace {

using Texts = std::vector<std::string>;

// There is room for 12 letters: the ten of the answer, then "k" and "é". The empty entry takes no
// place, and "m" no longer fits. Sorting makes the comparison independent of the order on the
// wheel.
TEST(WordConnectDataTest, TheAnswersLettersComeFirstWhereRoomIsShort) {
    WordConnectData::Round round;
    round.answer = "abcdefghij";
    round.plusLetters = {"k", "", "é", "m"};
    std::u16string letters = round.GetAllLetters();
    std::sort(letters.begin(), letters.end());
    EXPECT_EQ(letters, u"abcdefghijké");
}

// The rim is 420 from the middle, so a letter touches it when its own middle is half its size
// further in: for "ab" that is 420 - 90 = 330. With more letters they get smaller, for twelve 140,
// which puts them at 350.
TEST_F(GameTest, TheWheelsLettersTouchItsRim) {
    const std::pair<const char*, float> cases[] = {
        {"ab", 180}, {"abc", 180}, {"abcdef", 500 / 3.0f}, {"abcdefghijkl", 140}};
    for (const auto& [answer, size] : cases) {
        SCOPED_TRACE(answer);
        auto& game = OpenGame("wordconnect", std::string("{\"rounds\":[{\"answer\":\"") + answer + "\"}]}");
        const auto letters = game.GetObject().GetAllBelow<WordConnectCPLetter>();
        // The first letter stands straight above the middle, so its height alone is the whole
        // distance.
        EXPECT_EQ(letters[0]->GetAnchoredPosition().y, 420 - size / 2);
        for (const auto* letter : letters) {
            EXPECT_FLOAT_EQ(letter->GetSize().x, size);
            EXPECT_FLOAT_EQ(letter->GetAnchoredPosition().Length(), 420 - size / 2);
        }
    }
}

class WordConnectTest : public GameTest {
protected:
    // The letters on the wheel, by finger: "pat" goes from p over a to t.
    void Draw(const std::string& word) {
        std::vector<const Component*> way;
        // The letters found so far are passed along, so that "noon" goes over two different n and
        // two different o.
        for (const char letter : word) way.push_back(&FindLetter(letter, way));
        Press(GetCenter(*way.front()));
        // No time runs in Draw, so a round whose letters are still moving sees the whole line at
        // once.
        Move(GetCenter(*way.front()) + Vec2{0, 20});
        for (const Component* letter : way) Move(GetCenter(*letter));
        Release();
    }

    // Throws instead of returning nothing, so a letter that is not on the wheel ends the test with
    // its name.
    const Component& FindLetter(char letter, const std::vector<const Component*>& taken = {}) {
        for (const auto* found : GetRound().GetObject().GetAllBelow<WordConnectCPLetter>()) {
            const bool isFree = std::find(taken.begin(), taken.end(), found) == taken.end();
            if (isFree && found->GetLetter() == letter) return *found;
        }
        throw std::runtime_error(std::string("no letter ") + letter);
    }

    WordConnectRound& GetRound() {
        for (auto* round : game.GetObject().GetAllBelow<WordConnectRound>()) {
            if (round->GetObject().IsActive()) return *round;
        }
        throw std::runtime_error("no round is shown");
    }

    // Opened before the body of each test begins, with the letters t, a, p and s in the first
    // round and those of "noon" in the second.
    WordConnect& game = OpenGame<WordConnect>(
        "wordconnect", R"({"rounds":[{"answer":"tap","plusLetters":["s"]},{"answer":"noon"}]})");
};

TEST_F(WordConnectTest, IsWonWithAllWords) {
    Run(1);
    Draw("pat");
    EXPECT_EQ(game.GetScoreText(), "0/2");
    Draw("tap");
    EXPECT_EQ(game.GetScoreText(), "1/2");
    Draw("tap");  // admired, but over
    Run(3);
    Draw("noon");
    Run(3);
    EXPECT_TRUE(game.IsFinished());
    // Two words were found, one drawing was wrong, and there were two rounds. The second "tap" is
    // counted neither as right nor as wrong.
    EXPECT_EQ(results, Texts{"wordconnect : Succes / 2 / 1 / 2"});
}

TEST_F(WordConnectTest, IsLostWithASkippedWord) {
    Run(0.2f);  // while its letters still come
    GetRound().OnSkip();
    // The second call hits a round that is already over. It must not skip "noon" as well, which
    // can still be drawn below.
    GetRound().OnSkip();
    Run(2);
    Draw("noon");
    // The word has been found by now, so skipping can't take it back: the result has one found
    // word of two.
    GetRound().OnSkip();
    Run(3);
    EXPECT_EQ(results, Texts{"wordconnect : Fail / 1 / 0 / 2"});
    EXPECT_EQ(game.GetScoreText(), "1/2");
}

TEST_F(WordConnectTest, StandsStillWithThePage) {
    Run(1);
    Draw("tap");
    Book::Instance->Pause();
    const WordConnectRound* round = &GetRound();
    // Longer than the 3 seconds that are enough after Resume, so the round would have changed if
    // its time had gone on. The drawing in the pause must have no effect either.
    Run(4);
    Draw("s");
    EXPECT_EQ(&GetRound(), round);
    Book::Instance->Resume();
    Run(3);
    EXPECT_NE(&GetRound(), round);
    EXPECT_EQ(game.GetScoreText(), "1/2");
}

TEST_F(WordConnectTest, CanBeLeftWhileALineIsDrawn) {
    Run(1);
    Press(GetCenter(FindLetter('t')));
    Move(GetCenter(FindLetter('a')));
    Move(GetCenter(FindLetter('p')));
    // The line already covers the whole answer, but a word is judged when the finger is lifted.
    // Stopping the page drops the line, so the Release below can't win the round any more.
    Book::Instance->GetCurrentPage()->Stop(false);
    Release();
    RunFrames(1);
    EXPECT_EQ(results, Texts{"wordconnect : Fail / 0 / 0 / 2"});
    EXPECT_EQ(game.GetScoreText(), "0/2");

    Press(GetCenter(FindLetter('t')));
    Book::Instance->ShowNextPage();
    WaitForPage();
    Release();
}

TEST_F(WordConnectTest, ShufflingTakesTheLettersAlong) {
    Run(1);
    GetRound().OnShuffle();
    // The letters are still on their way to their new places, so the line finds none of them. A
    // second later the same word counts, at the new places that FindLetter looks up.
    Draw("tap");  // nothing to hold on to yet
    EXPECT_EQ(game.GetScoreText(), "0/2");
    Run(1);
    Draw("tap");
    EXPECT_EQ(game.GetScoreText(), "1/2");
}

}  // namespace
