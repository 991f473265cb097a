/*
 * Lays out right-to-left words, written here with Latin letters, in a real text object and
 * compares the string it ends up with. A line is filled from the end of the text, so the last
 * words come first and the leftover words go below.
 */
#include "base/Folders.h"
#include "book_runtime/text/ArabicUtils.h"
#include "engine/scene/Probe.h"
#include "text/Text.h"
#include "ui/RectTransform.h"
#include "ui/SizeFitter.h"

using ArabicUtilsTest = SceneTest;

TEST_F(ArabicUtilsTest, BreaksLinesFromTheRight) {
    Folders::SetAssets("assets");
    auto& text = SceneObject::Create("Text").Add<Text>();
    text.SetSize(40);
    // The extra 5 leaves room for two words but not three. Cases of width 0 are broken at this
    // width, that of the text's own box.
    const float twoWords = TextLayout::Measure("AAAA BBBB", text.GetStyle(), 1000).x + 5;
    text.GetRect().SetSize({twoWords, 400});
    struct Case {
        const char* text;
        float width;
        const char* shown;
    };
    const Case cases[] = {
        {"AAAA BBBB CCCC", 1000, "AAAA BBBB CCCC"},
        {"AAAA BBBB CCCC", 0, "BBBB CCCC\nAAAA"},
        {"  AAAA BBBB CCCC \r\n\r\nBBBB\n", 0, "BBBB CCCC\nAAAA\n\nBBBB"},
        {"?AAA BBBB CC", 0, "BBBB CC\n?AAA"},
        {"", 0, ""},
        {" \n ", 0, ""},
    };
    for (const Case& each : cases) {
        ArabicUtils::RepairArabic(&text, each.text, each.width);
        EXPECT_EQ(text.GetText(), each.shown);
    }

    // At size 200 the two words would need about five times the box, yet best fit must leave the
    // given lines alone.
    TextStyle fitting = text.GetStyle();
    fitting.isBestFit = true;
    fitting.maxSize = 200;
    text.SetStyle(fitting);
    text.GetRect().SetSize({twoWords, 60});
    ArabicUtils::RepairArabic(&text, "AAAA BBBB\nCCCC");
    EXPECT_EQ(text.GetText(), "AAAA BBBB\nCCCC");
}

TEST_F(ArabicUtilsTest, KeepsWordsWholeWhereTheTextGivesTheWidth) {
    Folders::SetAssets("assets");
    auto& text = SceneObject::Create("Text").Add<Text>();
    text.GetObject().Add<SizeFitter>().SetHorizontalFit(SizeFitter::Fit::Preferred);
    // The second, longer text comes into the same object, so a width fitted to the first must not
    // wrap it.
    for (const char* words : {"AAAA BBBB", "AAAA BBBB CCCC"}) {
        ArabicUtils::Show(text, words, true);
        EXPECT_EQ(text.GetText(), words);
    }
}
