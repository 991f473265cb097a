/*
 * Checks both directions between UTF-8 and UTF-16, where each broken byte or lone surrogate
 * becomes one U+FFFD.
 */
#include "base/Utf16.h"

#include <gtest/gtest.h>

TEST(Utf16, ConvertsBothWaysAndReplacesWhatIsNoText) {
    const std::string text = "fox é 狐狸 🦊";
    const std::u16string units = u"fox é 狐狸 🦊";
    EXPECT_EQ(ToUtf16(text), units);
    EXPECT_EQ(ToUtf8(units), text);

    EXPECT_EQ(ToUtf16("a\xFF\xE7"), u"a\uFFFD\uFFFD");
    EXPECT_EQ(ToUtf8(std::u16string{u'a', char16_t{0xD83E}}), "a\uFFFD");
    EXPECT_EQ(ToUtf16(""), u"");
}
