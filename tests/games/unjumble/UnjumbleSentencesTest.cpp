/*
 * Plays the sentence game by simulated touches and checks the score text, the result lines and the
 * places of the tiles. GetWords reads the tiles of the board that is active now, Carry and
 * PutBefore move a single one, and Solve joins them into an insertion sort. After a solved
 * sentence another board takes over, so the tests let time run and fetch the words anew instead of
 * keeping old pointers.
 */
#include "games/common/GameTest.h"
#include "games/unjumble/UnjumbleSentence.h"
#include "games/unjumble/UnjumbleWord.h"

namespace {

using Texts = std::vector<std::string>;

class UnjumbleSentencesTest : public GameTest {
protected:
    // The text goes between the brackets of a JSON array, so it has to be one or more objects
    // separated by commas, without brackets of its own.
    UnjumbleSentences& OpenSentences(const std::string& sentences) {
        return OpenGame<UnjumbleSentences>("unjumblesentences",
                                           "{\"lineSpacing\":40,\"sentences\":[" + sentences + "]}");
    }

    // Takes the first active board and sorts its tiles by their present place, so that an index
    // into the result is a place in the sentence. The order is a snapshot: after a move it has to
    // be fetched again. Without an active board the list is empty.
    static std::vector<UnjumbleWord*> GetWords() {
        for (auto* board : Book::Instance->GetCurrentPage()->GetObject().GetAllBelow<UnjumbleSentence>()) {
            if (!board->GetObject().IsActive()) continue;
            auto words = board->GetObject().GetAllBelow<UnjumbleWord>();
            std::sort(words.begin(), words.end(),
                      [](auto* a, auto* b) { return a->currentWordIndex < b->currentWordIndex; });
            return words;
        }
        return {};
    }

    // The tile hovers above the finger.
    static void Carry(const UnjumbleWord& word, Vec2 center) {
        // To bring the middle of the tile to center, the finger has to aim half a tile's height
        // below it.
        const Vec2 finger = center - Vec2{0, word.GetRect().GetHeight() / 2};
        Press(GetCenter(word));
        Move(GetCenter(word) + Vec2{0, 30});
        Move(finger);
        Move(finger);
    }
    // Drops the word on the zone in front of next, then gives the tiles half a second to settle,
    // because the next GetWords relies on their new places.
    static void PutBefore(const UnjumbleWord& word, const UnjumbleWord& next) {
        Carry(word, next.GetDropZone(true).GetScreenRect().Center());
        Release();
        Run(0.5f);
    }

    // From left to right, as a child would who knows it.
    static void Solve(const Texts& sentence) {
        // Before step i the places 0 to i-1 are already right. The words must all be on the board,
        // since the result of the search is used without a check.
        for (std::size_t i = 0; i < sentence.size(); ++i) {
            const auto words = GetWords();
            if (words[i]->GetWord() == sentence[i]) continue;
            // Searching from place i on keeps a repeated word from being taken out of its right
            // place: for the second "the" of "the cat sat on the mat" the search begins at place 4
            // and can't find the one at 0.
            const auto next = std::find_if(words.begin() + i, words.end(),
                                           [&](auto* word) { return word->GetWord() == sentence[i]; });
            PutBefore(**next, *words[i]);
        }
    }
};

TEST_F(UnjumbleSentencesTest, IsWonWithAllSentences) {
    UnjumbleSentences& game = OpenSentences(
        R"({"text":"we all like apples","fixedWordIndexes":[2]},{"text":"Yes!"},{"text":"the cat sat on the mat","newLineWordIndexes":[2]})");
    Run(1);
    Solve({"we", "all", "like", "apples"});
    // The last word alone doesn't raise the score. That happens at some time in the four seconds
    // that follow.
    EXPECT_EQ(game.GetScoreText(), "0/3");
    Run(4);
    EXPECT_EQ(game.GetScoreText(), "1/3");
    Run(4);  // there is nothing to put into order in the second one
    EXPECT_EQ(game.GetScoreText(), "2/3");
    Run(1);
    Solve({"the", "cat", "sat", "on", "the", "mat"});
    Run(4);
    EXPECT_TRUE(game.IsFinished());
    ASSERT_EQ(results.size(), 1u);
    EXPECT_TRUE(results[0].starts_with("unjumblesentences : Succes / ")) << results[0];
    // The 10 is 4 + 6 words: the fixed "like" is counted, the single "Yes!" is not. The 0 stands
    // for no wrong drops.
    EXPECT_TRUE(results[0].ends_with(" / 0 / 10")) << results[0];
}

TEST_F(UnjumbleSentencesTest, ALongSentenceIsShownSmaller) {
    std::string words;
    // The numbers make all words different, and the space is left out before the first one.
    for (int i = 0; i < 90; ++i) words += (i ? " word" : "word") + std::to_string(i);
    OpenGame<UnjumbleSentences>("unjumblesentences",
                                R"({"textFontSize":80,"sentences":[{"text":")" + words + "\"}]}");
    Run(1);
    ASSERT_EQ(GetWords().size(), 90u);
    // The first and the last word stand at the two ends of the text, so if both fit between bottom
    // and top, the lines between them do too.
    for (const UnjumbleWord* word : {GetWords().front(), GetWords().back()}) {
        const Rect place = word->GetRect().GetScreenRect();
        EXPECT_GE(place.y, 0);
        EXPECT_LE(place.Top(), 1536);
    }
}

TEST_F(UnjumbleSentencesTest, WordsFollowTheWindowAlsoInAPause) {
    Device::Get().SetScreen({2800, 1200});
    OpenGame(
        "unjumblesentences",
        R"({"textFontSize":80,"paddingX":60,"sentences":[{"text":"the little fox went all alone to the lighthouse"}]})");
    Run(2);
    Book::Instance->Pause();
    // The window shrinks to less than a third of its width while the book is paused. The tiles
    // have to be laid out again without waiting for Resume.
    Device::Get().SetScreen({900, 1200});
    RunFrames(3);
    for (const UnjumbleWord* word : GetWords()) {
        const Rect place = word->GetRect().GetScreenRect();
        EXPECT_GE(place.x, 0) << word->GetWord();
        EXPECT_LE(place.Right(), 900) << word->GetWord();
    }
}

TEST_F(UnjumbleSentencesTest, LightWordsStandOnDarkTiles) {
    // No colours at all give a dark tile, black text gives a light one, and a tile colour that is
    // set is kept, here a dark green. The snippets end with a comma because they are put in front
    // of "sentences".
    for (const auto& [colours, isDark] : {std::pair{"", true},
                                          {R"("textColor":{"r":0,"g":0,"b":0,"a":1},)", false},
                                          {R"("textBgColor":{"r":0,"g":0.4,"b":0,"a":1},)", true}}) {
        SCOPED_TRACE(colours);
        const auto& game = OpenGame<UnjumbleSentences>(
            "unjumblesentences", "{" + std::string(colours) + R"("sentences":[{"text":"a b c"}]})");
        EXPECT_EQ(IsLight(game.GetData().textBg.color), !isDark);
    }
}

TEST_F(UnjumbleSentencesTest, CountsWrongDropsAndKeepsTheOrder) {
    OpenSentences(R"({"text":"one two three four five"})");
    Run(1);
    const auto before = GetWords();
    // This point is far from the sentence, so the drop counts as a wrong one and the tile has to
    // return.
    Carry(*before[4], {1000, 1400});
    Release();
    Run(1);
    // Pointers are compared, not texts, so the very same tiles must stand in the same order.
    EXPECT_EQ(GetWords(), before);
    Book::Instance->GetCurrentPage()->Stop(false);
    RunFrames(1);
    // No word was put right, one drop was wrong, and the sentence has five words.
    EXPECT_EQ(results, Texts{"unjumblesentences : Fail / 0 / 1 / 5"});
}

TEST_F(UnjumbleSentencesTest, WordsInPlaceAndFixedOnesStay) {
    OpenSentences(R"({"text":"one two three four","fixedWordIndexes":[0]})");
    Run(1);
    // The fixed word at place 0 must ignore the drag, though "one" may well be right where it is.
    PutBefore(*GetWords()[0], *GetWords()[3]);
    EXPECT_EQ(GetWords()[0]->GetWord(), "one");
    // Half a sentence is enough for Solve, which stops after place 1. From then on "two" is in its
    // place and can't be dragged away.
    Solve({"one", "two"});
    PutBefore(*GetWords()[1], *GetWords()[3]);
    EXPECT_EQ(GetWords()[1]->GetWord(), "two");
}

TEST_F(UnjumbleSentencesTest, CanBeLeftBetweenTheLastWordAndTheCelebration) {
    UnjumbleSentences& game = OpenSentences(R"({"text":"we play"})");
    Run(1);
    Solve({"we", "play"});
    Book::Instance->GetCurrentPage()->Stop(false);
    Run(4);
    // Both words are right, as the 2 in the result shows, but the page was stopped before the
    // sentence was counted. Letting time run afterwards must not count it either.
    EXPECT_EQ(game.GetScoreText(), "0/1");
    EXPECT_EQ(results, Texts{"unjumblesentences : Fail / 2 / 0 / 2"});
    // A finger that still holds a tile while the page is turned must do no harm when it is lifted.
    // Nothing is compared here: getting to the end is the test.
    Carry(*GetWords()[0], {1000, 1400});
    Book::Instance->ShowNextPage();
    WaitForPage();
    Release();
}

}  // namespace
