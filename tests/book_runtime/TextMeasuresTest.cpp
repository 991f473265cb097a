/*
 * Reads the measures of a text from JSON and fills their character boxes from chunks, with no book
 * open.
 */
#include <gtest/gtest.h>

#include "book_runtime/text/TextMeasures.h"

TEST(TextMeasures, AreReadAsFarAsTheyAreThere) {
    const auto measures = TextMeasuresAdapter::Read(
        R"({"height": 300, "plainPaddingTop": 20, "plainPaddingBottom": 30, "plainText": "ab", "kerning": true,
            "textColor": {"r": 255, "a": 255}, "characterBoundings": [null, {"x": 1, "y": 2, "width": 3, "height": 4}]})");
    ASSERT_TRUE(measures);
    // 300 less the paddings of 20 and 30. The bottom of the text is at 20 + 250 = 270.
    EXPECT_EQ(measures->GetTextHeight(), 250);
    EXPECT_EQ(measures->GetOffsetToTextBottom(), 270);
    EXPECT_EQ(TextMeasuresAdapter::ConvertFromTMColor(measures->textColor), Color(1, 0, 0, 1));
    ASSERT_EQ(measures->characterBoundingsU.size(), 2u);
    EXPECT_FALSE(measures->characterBoundingsU[0]);
    // Top and height change sign, as JSON counts downwards.
    EXPECT_EQ(measures->characterBoundingsU[1], Rect(1, -2, 3, -4));

    for (const char* broken :
         {"", "null", "[]", "{\"height\": \"tall\"}", "{\"height\": 3", "{\"textColor\": {\"r\": 256}}"}) {
        EXPECT_FALSE(TextMeasuresAdapter::Read(broken)) << broken;
    }
}

TEST(TextMeasures, TakeTheirBoxesFromChunks) {
    TextMeasures measures;
    measures.plainText = "añb";
    // Chunks name a place and a length and may come in any order. Places count characters, not
    // bytes, so "ñ" is one; "b" has no chunk and stays without a box.
    measures.SetCharacterBoundingsFromChunks({{1, 1, {.x = 5}}, {0, 1, {.x = 7}}});
    ASSERT_EQ(measures.characterBoundings.size(), 3u);
    EXPECT_EQ(measures.characterBoundings[0]->x, 7);
    EXPECT_EQ(measures.characterBoundings[1]->x, 5);
    EXPECT_FALSE(measures.characterBoundings[2]);
}
