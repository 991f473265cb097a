/*
 * Lays out text and checks line breaks, alignment, the choice of size and the cutting to a number
 * of lines. Characters are counted in UTF-16 units of the source, markup included, so a line's
 * first character is also a place in the source. Many expected numbers come from measuring another
 * string, which keeps the cases free of fixed glyph widths. The y axis points up: a line's top
 * minus its height is its bottom.
 */
#include "text/TextLayout.h"

#include <gtest/gtest.h>

#include "base/Utf16.h"
#include "draw/Mesh.h"
#include "text/Font.h"

namespace {

constexpr float kEnough = 100000;

float WidthOf(std::string_view text, const TextStyle& style = {}) {
    return TextLayout::Measure(text, style, kEnough).x;
}

// A line runs to the start of the next one and the last to the end of the source, so the pieces
// joined give the whole source, with blanks and line ends kept on the line before the break.
std::vector<std::string> LinesOf(std::string_view text, float width, const TextStyle& style = {}) {
    const TextLayout layout = TextLayout::Create(text, style, {0, 0, width, kEnough});
    const std::u16string units = ToUtf16(text);
    std::vector<std::string> lines;
    for (std::size_t i = 0; i < layout.lines.size(); ++i) {
        const auto start = static_cast<std::size_t>(layout.lines[i].firstCharacter);
        const auto end = i + 1 < layout.lines.size()
                             ? static_cast<std::size_t>(layout.lines[i + 1].firstCharacter)
                             : units.size();
        lines.push_back(ToUtf8(std::u16string_view(units).substr(start, end - start)));
    }
    return lines;
}

}  // namespace

TEST(TextLayout, HasOneCharacterForEveryUnitOfTheSource) {
    const struct {
        const char* text;
        std::vector<int> withoutWidth;
    } cases[] = {
        {"", {}},
        {"a fox", {}},
        {"<b>cat</b>, dog", {0, 1, 2, 6, 7, 8, 9}},
        {"a<size=60>b", {1, 2, 3, 4, 5, 6, 7, 8, 9}},
        {"office", {}},             // a ligature
        {"e\u0301t\u00E9", {1}},    // an accent of its own
        {"\U00020000\u72D0", {1}},  // a pair of units
        {"one\r\ntwo", {3, 4}},
    };
    for (const auto& [text, withoutWidth] : cases) {
        SCOPED_TRACE(text);
        const auto characters = TextLayout::Create(text, {}, {0, 0, kEnough, 100}).characters;
        // The extra entry is the cursor's place after the last unit. Markup, line ends, combining
        // accents and the second half of a surrogate pair keep entries of width 0, while every
        // letter of a ligature gets some width. In the size case the tag fills entries 1 to 9.
        ASSERT_EQ(characters.size(), ToUtf16(text).size() + 1);
        std::vector<int> found;
        for (std::size_t i = 0; i + 1 < characters.size(); ++i) {
            if (characters[i].width == 0) found.push_back(static_cast<int>(i));
            const float next = characters[i + 1].cursorX;
            // Lines start at 0 here, and across a break the cursor does not continue from the
            // previous character.
            if (next == 0) continue;  // a new line
            EXPECT_NEAR(next, characters[i].cursorX + characters[i].width, 0.01f);
        }
        EXPECT_EQ(found, withoutWidth);
        EXPECT_EQ(characters.back().width, 0);
    }
}

TEST(TextLayout, BreaksLines) {
    using Lines = std::vector<std::string>;
    // Blanks at a line's end may hang over the width, so four of them still fit behind "the cat".
    // Markup inside a word is no place to break. A word wider than the line is split where the
    // width ends, and a no-break space counts as part of the word. In 小狐狸。月亮 three characters fit,
    // but a full stop may not start a line, so 狸 moves down with it.
    const struct {
        const char* text;
        const char* widest;  // what just fits into a line
        Lines lines;
    } cases[] = {
        {"the cat sat", "the cat", {"the cat ", "sat"}},
        {"the cat    sat", "the cat", {"the cat    ", "sat"}},
        {"the cat ", "the cat", {"the cat "}},
        {"the <b>cat</b> sat", "<b>cat</b>", {"the ", "<b>cat</b> ", "sat"}},
        {"the c<i></i>at", "the c", {"the ", "c<i></i>at"}},
        {"one\n\ntwo\n", "one two", {"one\n", "\n", "two\n", ""}},
        {"one\r\ntwo", "one two", {"one\r\n", "two"}},
        {"well-known", "known-", {"well-", "known"}},
        {"no\u00A0break", "break", {"no\u00A0br", "eak"}},
        {"小狐狸抬头看", "小狐狸抬", {"小狐狸抬", "头看"}},
        {"小狐狸。月亮", "小狐狸", {"小狐", "狸。月", "亮"}},
        {"“小狐狸”跑", "“小狐狸", {"“小狐", "狸”跑"}},
        {"", "a", {""}},
    };
    for (const auto& [text, widest, lines] : cases) EXPECT_EQ(LinesOf(text, WidthOf(widest)), lines) << text;

    EXPECT_EQ(LinesOf("the cat sat", 1, {.isWrapped = false}), Lines{"the cat sat"});
    // A line takes at least one character even when there is no width.
    EXPECT_EQ(LinesOf("abc", 0), (Lines{"a", "b", "c"}));
}

TEST(TextLayout, TakesTheSpaceThatWasMeasured) {
    for (const float size : {9.f, 37.3f, 64.f, 301.f}) {
        const TextStyle style{.size = size, .lineSpacing = 1.3f};
        const std::string_view text = "The <b>little</b> fox looked up at the moon, 小狐狸抬头看着月亮。";
        const Vec2 whole = TextLayout::Measure(text, style, kEnough);
        // The measured width must be enough for the text itself; a slight rounding down would push
        // its end onto a second line.
        EXPECT_EQ(LinesOf(text, whole.x, style).size(), 1u);

        const float width = whole.x / 3;
        const float height = TextLayout::Measure(text, style, width).y;
        const auto lines = TextLayout::Create(text, style, {0, 0, width, height}).lines;
        EXPECT_GE(lines.size(), 3u);
        EXPECT_NEAR(lines.back().top - lines.back().height, 0, 0.01f * size);
        // Spacing lies between the tops of lines and is not added below the last: three lines of
        // height h take h + 2 × 1.3h = 3.6h.
        EXPECT_NEAR(lines[0].top - lines[1].top, lines[0].height * 1.3f, 0.01f * size);
    }
}

TEST(TextLayout, AlignsInNineWaysAroundThePivot) {
    const Vec2 size = TextLayout::Measure("fox", {}, kEnough);
    const Rect rect{-100, -300, 400, 600};
    for (int i = 0; i < 9; ++i) {
        const auto layout = TextLayout::Create("fox  ", {.align = static_cast<Align>(i)}, rect, 2);
        // The two trailing blanks do not count, so the width of "fox" alone sets the place. For i
        // = 5 the column is 2 and the row is 1: right-aligned and halfway down. The rect is given
        // around the pivot at 0, so scale 2 simply doubles each position.
        const float x = rect.x + (rect.width - size.x) * static_cast<float>(i % 3) / 2;
        const float top = rect.Top() - (rect.height - size.y) * static_cast<float>(i / 3) / 2;
        EXPECT_NEAR(layout.characters[0].cursorX, x * 2, 0.01f) << i;
        EXPECT_NEAR(layout.lines[0].top, top * 2, 0.01f) << i;
        EXPECT_NEAR(layout.lines[0].height, size.y * 2, 0.01f) << i;
    }
}

TEST(TextLayout, AlignsByWhatIsSeen) {
    const Rect rect{0, 0, 400, 300};
    for (const Align align : {Align::UpperLeft, Align::UpperCenter, Align::UpperRight}) {
        const auto layout =
            TextLayout::Create("I\nfox", {.size = 200, .align = align, .isAlignedByInk = true}, rect);
        Mesh mesh;
        layout.AddTo(mesh, {}, {});
        const float left = mesh.vertices.at(0).position.x;
        const float right = mesh.vertices.at(2).position.x;
        // The three alignments have the values 0, 1 and 2, which put none, half or all of the free
        // width to the left of the ink.
        const float expected = (rect.width - (right - left)) * static_cast<float>(align) / 2;
        EXPECT_NEAR(left, expected, 1.5f);
        EXPECT_NEAR(layout.characters[0].cursorX, left, 30);
    }
}

TEST(TextLayout, ChoosesTheLargestSizeThatFits) {
    const std::string_view text = "Where does the river sleep?";
    TextStyle style{.isBestFit = true, .minSize = 10, .maxSize = 300};
    const Rect rect{0, 0, 500, 200};
    const TextLayout layout = TextLayout::Create(text, style, rect);
    const float chosen = layout.fontSize;
    EXPECT_GT(chosen, 20);
    EXPECT_LT(chosen, 200);

    const TextStyle same{.size = chosen};
    // One unit more must already overflow, which shows that the chosen size lies less than one
    // unit below the limit.
    const TextStyle larger{.size = chosen + 1};
    EXPECT_LE(TextLayout::Measure(text, same, rect.width).y, rect.height);
    EXPECT_GT(TextLayout::Measure(text, larger, rect.width).y, rect.height);
    EXPECT_EQ(LinesOf(text, rect.width, same).size(), layout.lines.size());

    // Words stay whole, and the limits hold.
    style.maxSize = 60.5f;
    EXPECT_EQ(TextLayout::Create("a", style, rect).fontSize, 60.5f);
    EXPECT_EQ(LinesOf("hippopotamus", 200, style).size(), 1u);
    // The lower limit wins over the rect: the size stays 10 although the text cannot fit into 5 by
    // 5.
    EXPECT_EQ(TextLayout::Create(text, style, {0, 0, 5, 5}).fontSize, 10);
}

TEST(TextLayout, TakesWhateverABookSays) {
    // The length 3 is given because the text would otherwise end at its zero byte.
    const std::string texts[] = {std::string(20000, 'x'), "\xFF\xC0 \xED\xA0\x80", std::string("a\0b", 3),
                                 "\u0301\u200D"};
    for (const std::string& text : texts) {
        for (const float size : {-5.0f, 0.0f, 0.01f, 40.0f, 1e6f}) {
            for (const float width : {-100.0f, 0.0f, 300.0f}) {
                const auto layout =
                    TextLayout::Create(text, {.size = size, .lineSpacing = -1}, {0, 0, width, width});
                EXPECT_EQ(layout.characters.size(), ToUtf16(text).size() + 1);
                Mesh mesh;
                layout.AddTo(mesh, {}, {});
                // A size of zero or less draws nothing, yet the layout still has an entry for each
                // character.
                EXPECT_TRUE(size > 0 || mesh.IsEmpty());
            }
        }
    }
}

TEST(TextLayout, FindsTheLineOfACharacter) {
    const auto layout = TextLayout::Create("one\ntwo\nsix", {}, {0, 0, kEnough, 100});
    // The lines start at 0, 4 and 8. The line end at 3 belongs to the line before it, 11 is the
    // end of the text, and numbers outside the text go to the nearest line.
    const std::pair<int, std::size_t> cases[] = {{-1, 0}, {0, 0}, {3, 0}, {4, 1}, {8, 2}, {11, 2}, {99, 2}};
    for (const auto& [character, line] : cases) EXPECT_EQ(layout.FindLine(character), line) << character;
}

TEST(TextLayout, CutsATextToItsLines) {
    const float width = WidthOf("one two three") + 1;
    const std::uint32_t ellipsis = TextLayout::Create("…", {}, {0, 0, 100, 100}).glyphs.at(0).id;
    const struct {
        const char* text;
        int maxLines;
        bool isCut;
    } cases[] = {
        {"one two three", 1, false},
        {"one two three four", 1, true},
        {"one two three four", 2, false},
        {"<b>one two three four five six seven</b> eight", 2, true},
        {"one\ntwo", 1, true},
        {"one\n\n\n", 2, true},
        {"onetwothreefourfivesix", 1, true},
        {"大大的伞下面有很多很多很多很多很多小动物", 2, true},
    };
    for (const auto& [text, maxLines, isCut] : cases) {
        SCOPED_TRACE(text);
        const TextStyle style{.maxLines = maxLines};
        const TextLayout layout = TextLayout::Create(text, style, {0, 0, width, kEnough});
        EXPECT_EQ(std::ssize(layout.lines), maxLines);
        // A cut shows by the ellipsis as last glyph, compared by its number in the font.
        EXPECT_EQ(layout.glyphs.back().id == ellipsis, isCut);
        // Characters that were cut away keep their entries, and the cursor at the end stays within
        // the width.
        EXPECT_EQ(layout.characters.size(), ToUtf16(text).size() + 1);
        EXPECT_LE(layout.characters.back().cursorX, width + 0.01f);
        EXPECT_NEAR(TextLayout::Measure(text, style, width).y, layout.lines[0].height * float(maxLines),
                    0.01f);
    }
}
