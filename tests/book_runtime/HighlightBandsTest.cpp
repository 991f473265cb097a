/*
 * Checks the rectangles drawn behind highlighted characters, once from a text layout and once from
 * measured boxes. Both ways take a range whose end is exclusive, accept its ends in either order
 * and cut it to the characters there are. The result has at least one band per line touched, in
 * coordinates where y goes up.
 */
#include <gtest/gtest.h>

#include "base/Folders.h"
#include "book_runtime/text/HighlightBands.h"
#include "book_runtime/text/TextMeasures.h"
#include "text/TextLayout.h"

namespace {

// The top edge is at -300 + 300 = 0, so lines have negative y.
constexpr Rect place{-100, -300, 200, 300};

TextLayout LayOut(const char* text) {
    Folders::SetAssets("assets");
    // Laid out at scale 2, which is why the tests halve each measure before comparing.
    return TextLayout::Create(text, {.size = 40}, place, 2);
}

}  // namespace

TEST(HighlightBands, StandBehindTheirCharactersOnEachLine) {
    struct Case {
        const char* text;
        int start;
        int end;
        std::vector<std::pair<int, int>> bands;  // first and last character of each
    };
    // The line break at 5 belongs to the first line, so 2 to 9 gives 2 to 5 and 6 to 8. Characters
    // of tags count in the indexes, so "cat" in bold starts at 5.
    const Case cases[] = {
        {"a cat\nand a dog", 2, 5, {{2, 4}}},
        {"a cat\nand a dog", 5, 2, {{2, 4}}},
        {"a cat\nand a dog", 2, 9, {{2, 5}, {6, 8}}},
        {"a cat\nand a dog", 12, 99, {{12, 14}}},
        {"a cat\nand a dog", -4, 1, {{0, 0}}},
        {"a cat\nand a dog", 3, 3, {}},
        {"a cat\nand a dog", 40, 50, {}},
        {"a <b>cat</b>\nand", 5, 12, {{5, 7}}},
        {"", 0, 5, {}},
    };
    for (const Case& each : cases) {
        const TextLayout layout = LayOut(each.text);
        // The band reaches 6 above its line and 3 below it.
        const auto bands = FindHighlightBands(layout, each.start, each.end, place, {6, 3});
        ASSERT_EQ(bands.size(), each.bands.size()) << each.text << each.start;
        for (std::size_t i = 0; i < bands.size(); ++i) {
            const auto [first, last] = each.bands[i];
            const TextLine& line = layout.lines[layout.FindLine(first)];
            const auto& end = layout.characters[static_cast<std::size_t>(last)];
            EXPECT_FLOAT_EQ(bands[i].x, layout.characters[static_cast<std::size_t>(first)].cursorX / 2);
            EXPECT_FLOAT_EQ(bands[i].Right(), (end.cursorX + end.width) / 2);
            EXPECT_FLOAT_EQ(bands[i].Top(), line.top / 2 + 6);
            EXPECT_FLOAT_EQ(bands[i].y, (line.top - line.height) / 2 - 3);
        }
    }
}

TEST(HighlightBands, EndWhereTheLineWraps) {
    // The long run of spaces may fall at a wrap, where it must not push a band past the right
    // edge.
    const TextLayout layout = LayOut("seven words        that take three lines");
    const auto bands = FindHighlightBands(layout, 0, 100, place, {});
    ASSERT_EQ(bands.size(), layout.lines.size());
    EXPECT_GT(bands.size(), 2u);
    for (const Rect& band : bands) EXPECT_LE(band.Right(), place.Right());
}

TEST(HighlightBands, JoinTheBoxesOfMeasuredCharacters) {
    const auto measures = TextMeasuresAdapter::Read(R"({"characterBoundings": [
        {"x": 90, "y": 10, "width": 10, "height": 40}, {"x": 80, "y": 10, "width": 10, "height": 40}, null,
        {"x": 40, "y": 10, "width": 20, "height": 40}, {"x": 85, "y": 60, "width": 15, "height": 40}]})");
    // Measured y goes down from the top, so a box at 10 with height 40 lands at -(10 + 40) = -50.
    // The first two boxes touch and become one from 80 to 100, while the one from 40 to 60 stays
    // apart. Bands of later characters come first.
    const std::vector<Rect> expected{{85, -100, 15, 40}, {40, -50, 20, 40}, {80, -50, 20, 40}};
    EXPECT_EQ(FindHighlightBands(*measures, 0, 99), expected);
    EXPECT_EQ(FindHighlightBands(*measures, 2, 0), std::vector<Rect>{expected[2]});
    EXPECT_TRUE(FindHighlightBands(*measures, 7, 9).empty());
}
