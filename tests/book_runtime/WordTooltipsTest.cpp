/*
 * Checks how words are found in a text, matched with a word list, underlined and explained on a
 * card when they are touched. The fixture hands wordList to WordTooltipController whenever a
 * book's data has loaded, and the underlines then appear as WordTooltipTemplates below the text
 * layer. Touches go to the middle of an underline's rectangle, and the card is found below the
 * WordTooltipWindow. Narration is a shared setting, turned off for these tests and on again after
 * each.
 */
#include "BookTest.h"
#include "book_runtime/player/BookSettings.h"
#include "book_runtime/text/TextLayer.h"
#include "book_runtime/text/WordTooltipController.h"
#include "book_runtime/text/WordTooltipHelper.h"
#include "book_runtime/text/WordTooltipTemplate.h"
#include "book_runtime/text/WordTooltipWindow.h"
#include "text/Text.h"

class WordTooltipsTest : public BookTest {
protected:
    WordTooltipsTest() {
        BookSettings::SetNarration(false);
        // The list is read when the event comes, not here, so a test can put in another one before
        // it opens its layers.
        Book::Instance->EventDataLoaded.Add(
            mSubscriber, [this] { WordTooltipController::Setup(wordList, Book::Instance.Get()); });
    }
    ~WordTooltipsTest() override { BookSettings::SetNarration(true); }

    static std::string Layer(const std::string& text, const std::string& place = "") {
        return "<layer guid='it' type='2'>" + place +
               "<size x='600' y='300'/><variables><Variable name='fontsize' "
               "value='32'/><Variable name='text' value='" +
               text + "'/></variables></layer>";
    }
    // What the underlines of the open page stand below.
    static std::string UnderlinedWords() {
        RunFrames(1);
        std::string words;
        for (const auto* each : Get("it").GetObject().GetAllBelow<WordTooltipTemplate>()) {
            // Underlines that were switched off may still be there, so just the running ones
            // count.
            if (each->IsRunning()) words += each->GetWord() + " ";
        }
        return words;
    }

    // "apple" is listed twice, once with a capital and a space at its end. The first entry wins,
    // so the explanation "never" must not be shown.
    std::string wordList = R"({"texts": [{"layerGuid": "it", "data": [
        {"w": "Apple ", "e": "A fruit.", "wc": "noun"}, {"w": "apple", "e": "never", "wc": ""}, {"w": "two words"},
        {"w": "猫", "e": "一种动物"}, {"w": "熊猫", "e": "黑白的"}]}]})";

private:
    Subscriber mSubscriber;
};

TEST(WordTooltipHelper, FindsWordsBetweenMarkupAndMarks) {
    struct Case {
        const char* text;
        const char* words;  // each with its first and last place; after a "+" that of its punctuation
    };
    // Places count the markup too: in the first text "cat" starts at 3, after the tag, and its
    // comma is found at 10, behind the closing one. A "<" that opens no tag is passed over. Vowel
    // marks are left out of the Arabic word but still count, so its three letters reach from 0 to
    // 4.
    const Case cases[] = {
        {"<b>cat</b>, dog.", "cat 3-5+10 dog 12-14+15 "},
        {"don't  !", "don 0-2 t 4-4+7 "},
        {"a < b", "a 0-0 b 4-4 "},
        {"año 9", "año 0-2 9 4-4 "},
        {"كَتَب", "كتب 0-4 "},
        {"大伞", ""},
        {"", ""},
    };
    for (const Case& each : cases) {
        std::string words;
        for (const auto& word : WordTooltipHelper::GetWordList(each.text, "it")) {
            words += word.word + " " + std::to_string(word.position) + "-" + std::to_string(word.positionEnd);
            words += (word.lastInSentence ? "+" + std::to_string(word.positionEndWPunc) : "") + " ";
        }
        EXPECT_EQ(words, each.words);
    }
}

TEST_F(WordTooltipsTest, UnderlineEveryListedWord) {
    struct Case {
        const char* text;
        const char* underlined;
    };
    // Words match whole and in any case: not inside "pineapple", but across a colour tag that
    // splits "apple". In the Chinese text the longer "熊猫" is taken first, and the "猫" within it
    // gets no underline of its own.
    const Case cases[] = {
        {"An apple, two words, APPLE", "apple APPLE "},
        {"&lt;size=40&gt;pineapple &lt;color=red&gt;ap&lt;/color&gt;ple", "apple "},
        {"小熊猫和猫", "熊猫 猫 "},
        {"Nothing here", ""},
    };
    for (const Case& each : cases) {
        OpenLayers(Layer(each.text));
        EXPECT_EQ(UnderlinedWords(), each.underlined) << each.text;
        Book::Instance->GetCurrentPage()->EnableWordTooltip(false);
        EXPECT_EQ(UnderlinedWords(), "");
    }

    // Positions count in the text that is shown, without its size tags.
    OpenLayers(Layer("&lt;size=40&gt;An apple&lt;/size&gt;"));
    RunFrames(1);
    const auto& underline = *Get("it").GetObject().GetBelow<WordTooltipTemplate>();
    const auto& characters = Get<TextLayer>("it").GetTextComponent()->GetLayout().characters;
    EXPECT_FLOAT_EQ(underline.GetRect().GetLocalPosition().x, characters[3].cursorX);
    // "apple" takes up places 3 to 7 of "An apple", so its width reaches to the cursor at 8,
    // behind the last letter.
    EXPECT_NEAR(underline.GetRect().GetWidth(), characters[8].cursorX - characters[3].cursorX, 0.01f);
}

TEST_F(WordTooltipsTest, AreNoneWithoutAWordList) {
    for (const char* list :
         {"", "null", "[1]", "{\"texts\": []}", "{\"texts\": null}", "{\"texts\": [{\"data\": 5}]}",
          "{\"texts\": [{\"layerGuid\": \"it\", \"data\": [{\"w\": \"apple\"}"}) {
        wordList = list;
        OpenLayers(Layer("An apple"));
        EXPECT_EQ(UnderlinedWords(), "") << list;
        EXPECT_FALSE(WordTooltipController::HasData()) << list;
    }
}

TEST_F(WordTooltipsTest, ComeWithAWordListThatIsLate) {
    // Leaves an empty list for the fixture to set up when the book opens, and keeps the real one
    // for the call below, which has to underline a text that is already open.
    const std::string late = std::exchange(wordList, "");
    OpenLayers(Layer("An apple"));
    EXPECT_EQ(UnderlinedWords(), "");
    WordTooltipController::Setup(late, Book::Instance.Get());
    EXPECT_EQ(UnderlinedWords(), "apple ");
}

TEST_F(WordTooltipsTest, ShowTheirMeaningNextToTheWord) {
    // The last two stand at the edges of the screen.
    for (const Vec2 place : {Vec2{-600, 500}, Vec2{600, 500}, Vec2{-600, -500}, Vec2{600, -500},
                             Vec2{-720, 500}, Vec2{1220, -500}}) {
        OpenLayers(Layer(
            "apple", "<position x='" + std::to_string(place.x) + "' y='" + std::to_string(place.y) + "'/>"));
        RunFrames(1);
        WaitForTouches();
        const Rect word = Get("it").GetObject().GetBelow<WordTooltipTemplate>()->GetRect().GetScreenRect();
        Press(word.Center()), Release();
        const SceneObject& window =
            *Book::Instance->GetObject().GetBelow<WordTooltipWindow>()->GetRect().GetObject().FindBelow(
                "Card");
        ASSERT_TRUE(window.IsActiveInTree());
        EXPECT_EQ(window.FindBelow("Explanation")->Get<Text>()->GetText(), "A fruit.");

        const Rect card = window.GetRect().GetScreenRect();
        EXPECT_GE(card.x, 0);
        EXPECT_LE(card.Right(), 2048);
        // In the upper half of the screen the card hangs below the word, in the lower half it
        // stands above. A gap between 0 and 100 keeps it near without covering the word.
        const float gap = place.y > 0 ? word.y - card.Top() : card.y - word.Top();
        EXPECT_GT(gap, 0);
        EXPECT_LT(gap, 100);
        // A touch away from the word closes the card.
        Press({1024, 768}), Release();
        EXPECT_FALSE(window.IsActiveInTree());
    }
}

TEST_F(WordTooltipsTest, TellTheNextWordsMeaningAtOneTouch) {
    OpenLayers(Layer("An apple 猫"));
    RunFrames(1);
    WaitForTouches();
    const SceneObject& card =
        *Book::Instance->GetObject().GetBelow<WordTooltipWindow>()->GetRect().GetObject().FindBelow("Card");
    const auto words = Get("it").GetObject().GetAllBelow<WordTooltipTemplate>();
    for (const auto* word : words) {
        // From the second word on the card is already open. This one touch has to change it,
        // without another to close it first.
        Press(word->GetRect().GetScreenRect().Center()), Release();
        ASSERT_TRUE(card.IsActiveInTree());
        EXPECT_EQ(card.FindBelow("Word")->Get<Text>()->GetText(), word->GetWord());
    }
    // Touching the word whose card is open closes it.
    Press(words.back()->GetRect().GetScreenRect().Center()), Release();
    EXPECT_FALSE(card.IsActiveInTree());

    Press(words.back()->GetRect().GetScreenRect().Center()), Release();
    SceneObject& hidden = words.front()->GetObject();
    hidden.SetActive(false);
    // The finger comes down while the word is hidden and is lifted when it is back. The press
    // closes the open card, and the release alone must not open the word's own.
    Press(hidden.GetRect().GetScreenRect().Center());
    hidden.SetActive(true);
    Release();
    EXPECT_FALSE(card.IsActiveInTree()) << "what comes under a finger wasn't touched";
}

TEST(WordTooltipLookUpTest, FindsAWordByAnyOfItsCharacters) {
    // Both words take up places 3 to 5, so just the layer's guid tells them apart. Both ends
    // belong to the word, 2 and 6 don't. The result points into the list that was passed in and is
    // good only as long as that list.
    const std::vector<WordTooltip> list{{3, 5, "cat", "", "", "a"}, {3, 5, "dog", "", "", "b"}};
    for (const int index : {2, 3, 5, 6}) {
        EXPECT_EQ(WordTooltipController::GetWordTooltip(list, "b", index),
                  index == 3 || index == 5 ? &list[1] : nullptr);
    }
}
