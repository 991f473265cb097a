/*
 * Checks how fonts are found by name, how characters are taken from other fonts and how a font is
 * made from bytes. The tests on bytes read a font file from a fixed system path.
 */
#include "text/Font.h"

#include <gtest/gtest.h>

#include <fstream>
#include <random>

#include "text/TextLayout.h"

namespace {

std::vector<std::uint8_t> ReadFont() {
    std::ifstream file("/usr/share/fonts/truetype/andika/Andika-Italic.ttf", std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

}  // namespace

TEST(Font, IsFoundByNameOrElseTheDefault) {
    EXPECT_EQ(Font::Find("chinese")->GetName(), "chinese");
    EXPECT_EQ(Font::Find("no such font"), Font::GetDefault());

    std::shared_ptr<Font> font;
    EXPECT_TRUE(ValueForm<std::shared_ptr<Font>>::FromValue("heading", font));
    EXPECT_EQ(font->GetName(), "heading");
    // Reading a value rejects an unknown name, whereas Find answers it with the default font.
    EXPECT_FALSE(ValueForm<std::shared_ptr<Font>>::FromValue("hading", font));
}

TEST(Font, TakesMissingCharactersFromOtherFonts) {
    for (const char16_t* text : {u"a", u"é", u"狐", u"，", u"ع", u"\uFE94"}) {
        const auto shaped = Font::GetDefault()->Shape(text, false, false);
        ASSERT_EQ(shaped->glyphs.size(), 1u);
        // Glyph 0 is what a font shows for a character it lacks.
        EXPECT_NE(shaped->glyphs[0].id, 0u) << static_cast<int>(text[0]);
    }
}

TEST(Font, ComesFromTheBytesOfABook) {
    const auto font = Font::FromBytes(ReadFont(), "book");
    ASSERT_TRUE(font);
    const Rect rect{0, 0, 500, 100};
    // The text has eight UTF-16 units, and one more entry stands for its end.
    EXPECT_EQ(TextLayout::Create("A fox, 狐", {.font = font, .isBold = true}, rect).characters.size(), 9u);

    EXPECT_FALSE(Font::FromBytes({}, "empty"));
    EXPECT_FALSE(Font::FromBytes({'n', 'o', ' ', 'f', 'o', 'n', 't'}, "text"));
}

TEST(Font, SurvivesBrokenBytes) {
    const std::vector<std::uint8_t> bytes = ReadFont();
    std::minstd_rand random(1);
    // Even rounds cut the file at a random length, and every third round keeps the changes within
    // the first 600 bytes, where the table directory lies. The fixed seed repeats the same damage
    // in each run. FromBytes may accept or refuse the bytes; the round only has to get through.
    for (int i = 0; i < 60; ++i) {
        auto broken = bytes;
        if (i % 2 == 0) broken.resize(random() % broken.size());
        // The cut can leave no bytes at all, and the remainder by a size of zero below would be
        // undefined.
        for (int changes = 0; changes < 200 && !broken.empty(); ++changes) {
            const std::size_t place =
                random() % (i % 3 == 0 ? std::min<std::size_t>(broken.size(), 600) : broken.size());
            broken[place] = static_cast<std::uint8_t>(random());
        }
        const auto font = Font::FromBytes(broken, "broken");
        if (font) TextLayout::Create("The quick office fox é", {.font = font}, {0, 0, 500, 100});
    }
}
