/*
 * Tests the parts of a sentence game that need no page: shuffling the words, laying them out in
 * lines and moving one word beside another. They share the idea of slots, the places in the
 * sentence, some of which can be fixed and keep their word. The cases are tables of input and
 * expected result.
 */
#include <gtest/gtest.h>

#include "base/Align.h"
#include "games/unjumble/SentenceLayout.h"
#include "games/unjumble/WordOrder.h"

namespace {

using Sentence = UnjumbleSentencesData::Sentence;

TEST(JumbledWordsTest, FewestWordsStayInPlace) {
    // The number is how many words are still right after shuffling. In "on and on and on" three of
    // five words are "on" and just two slots hold another word, so one "on" must stay. Among the
    // fixed indexes, 3 counts once though given twice, and 8 and -2 match no word.
    const std::tuple<const char*, std::vector<int>, std::size_t> cases[] = {
        {"we all like to play", {}, 0},    {" we all like to play ", {0, 3, 3, 8, -2}, 2},
        {"the cat sat on the mat", {}, 0}, {"no no no", {}, 3},
        {"on and on and on", {}, 1},       {"", {}, 1},
        {"it rains.  we go in", {}, 1},
    };
    for (const auto& [text, fixed, count] : cases) {
        SCOPED_TRACE(text);
        Sentence sentence;
        sentence.text = text;
        sentence.fixedWordIndexes = fixed;
        sentence.JumbleWords();
        // Equal words are interchangeable: "no no no" counts as three in place, whichever was
        // moved where.
        EXPECT_EQ(sentence.GetCorrectWordIndexes(sentence.jumbledWords).size(), count);
        std::vector<std::string> words = sentence.Words();
        for (int i = 0; i < std::ssize(words); ++i) {
            EXPECT_TRUE(!sentence.IsFixed(i) || sentence.jumbledWords[i] == words[i]);
        }
        EXPECT_TRUE(std::is_permutation(words.begin(), words.end(), sentence.jumbledWords.begin()));
    }
}

TEST(SentenceLayoutTest, AlignsLinesInTheArea) {
    UnjumbleSentencesData data;
    const auto layOut = [&](Align align) {
        data.textAlignment = static_cast<int>(align);
        return SentenceLayout::Create(data, {}, {100, 200, 300, 400}, 50, {1000, 700});
    };
    using Places = std::vector<Vec2>;
    const SentenceLayout middle = layOut(Align::MiddleCenter);
    // Places are top left corners, measured from the middle of the area. Words are 20 apart: 100 +
    // 20 + 200 + 20 + 300 = 640, so the first line starts at -320. The last word would make it
    // 1060, more than 1000, and goes to the next line, 50 + 20 = 70 lower. Both lines are 120 high
    // together, so the top is at 60.
    EXPECT_EQ(middle.positions, (Places{{-320, 60}, {-200, 60}, {20, 60}, {-200, -10}}));
    ASSERT_EQ(middle.lines.size(), 2u);
    EXPECT_EQ(middle.lines[0].underlineCenter, Vec2(0, 0));
    // The underline is 20 wider than its line, 640 + 20, and its centre lies 10 below the words'
    // lower edge.
    EXPECT_EQ(middle.lines[0].underlineSize, Vec2(660, 10));
    EXPECT_EQ(middle.lines[1].underlineCenter, Vec2(0, -70));
    EXPECT_EQ(middle.lines[1].underlineSize, Vec2(420, 10));
    EXPECT_EQ(layOut(Align::UpperLeft).positions,
              (Places{{-500, 350}, {-380, 350}, {-160, 350}, {-500, 280}}));
    EXPECT_EQ(layOut(Align::LowerRight).positions,
              (Places{{-140, -230}, {-20, -230}, {200, -230}, {100, -300}}));
}

TEST(SentenceLayoutTest, BreaksWhereTheSentenceSaysAndAWordIsTooWide) {
    Sentence sentence;
    sentence.newLineWordIndexes = {0};
    // The three words would fit in one line, so the second line comes from the asked break alone.
    EXPECT_EQ(SentenceLayout::Create({}, sentence, {10, 10, 10}, 50, {1000, 700}).lines.size(), 2u);
    // A word wider than the area gets a line to itself, with no empty line before it.
    EXPECT_EQ(SentenceLayout::Create({}, {}, {2000, 10, 10}, 50, {1000, 700}).lines.size(), 2u);
}

TEST(WordOrderTest, PutsAWordBesideAnother) {
    struct Case {
        int dragged, target;
        bool isBefore;
        std::vector<int> fixed;
        std::vector<int> order;
    };
    // Orders list the word in each slot. A fixed slot keeps its word, and the others are moved
    // among the free slots. In the last case the free words 0, 1, 3 become 1, 0, 3; they fill
    // slots 0, 1 and 3 around the fixed 2, which gives 1, 0, 2, 3.
    const Case cases[] = {
        {3, 0, true, {}, {3, 0, 1, 2}},  {0, 3, false, {}, {1, 2, 3, 0}},  {0, 2, true, {}, {1, 0, 2, 3}},
        {3, 1, false, {}, {0, 1, 3, 2}}, {0, 1, true, {}, {0, 1, 2, 3}},   {1, 0, false, {}, {0, 1, 2, 3}},
        {3, 1, true, {0}, {0, 3, 1, 2}}, {3, 0, false, {1}, {0, 1, 3, 2}}, {2, 1, true, {0, 1}, {0, 1, 2, 3}},
        {0, 3, true, {2}, {1, 0, 2, 3}},
    };
    for (const Case& each : cases) {
        const auto isFixed = [&](int slot) {
            return std::find(each.fixed.begin(), each.fixed.end(), slot) != each.fixed.end();
        };
        EXPECT_EQ(MoveWord(4, isFixed, each.dragged, each.target, each.isBefore), each.order)
            << each.dragged << " to " << each.target;
    }
}

}  // namespace
