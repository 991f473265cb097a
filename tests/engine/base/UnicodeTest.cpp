/*
 * Checks letters, sorting, dates and regular expressions on text beyond ASCII, all held as UTF-8.
 */
#include "base/Unicode.h"

#include <gtest/gtest.h>

#include "base/Culture.h"
#include "base/FormatError.h"
#include "base/Regex.h"

namespace {

TEST(Unicode, KnowsLettersOfEveryScript) {
    EXPECT_EQ(Unicode::ToLower("ÀÉ Ω 狐 I"), "àé ω 狐 i");
    // One letter can become two, so the result may be longer than the text.
    EXPECT_EQ(Unicode::ToUpper("straße"), "STRASSE");
    // The stray byte at the end is dropped, and the Arabic digit counts as a digit.
    EXPECT_EQ(Unicode::Filter("a-é 狐!٣\xFF",
                              [](char32_t c) { return Unicode::IsLetter(c) || Unicode::IsDigit(c); }),
              "aé狐٣");
    EXPECT_EQ(Unicode::Trim("\u3000 a b\u00A0\n"), "a b");
    EXPECT_EQ(Unicode::Trim(" \n"), "");
}

TEST(Culture, SortsAndWritesDates) {
    EXPECT_LT(Culture::Compare("apple", "Éclair"), 0);
    // By bytes É would come after z; here it sorts as an e.
    EXPECT_GT(Culture::Compare("zebra", "Éclair"), 0);
    EXPECT_EQ(Culture::Compare("狐", "狐"), 0);

    const auto date = DateTime::FromDate(2024, 3, 5, 7, 8);
    EXPECT_EQ(Culture::FormatDate(date, "dd MMMM yyyy"), "05 March 2024");
    EXPECT_EQ(Culture::FormatDate(DateTime(), "HH:mm - MM'/'dd'/'yyyy"), "00:00 - 01/01/0001");
    EXPECT_EQ(Culture::FormatShortDate(date), "05/03/2024");
    EXPECT_EQ(Culture::GetDayName(0), "Sunday");
    EXPECT_EQ(Culture::GetFirstWeekday(), 1);

    Culture::Set("en-US");
    EXPECT_EQ(Culture::GetFirstWeekday(), 0);
    // The culture is shared by the whole process, so it is set back for later tests.
    Culture::Set("en-GB");
}

TEST(Regex, FindsAndReplaces) {
    const Regex word(R"([a-z\u00e0-\u00ff]+(\.)?)");
    const std::string text = "Öl été, a.";
    std::vector<std::string> found;
    for (const Regex::Match& match : word.FindAll(text)) {
        // Places count bytes, as `substr` does. A group that took no part must still have a start
        // inside the text, with length 0.
        found.push_back(text.substr(match[0].start, match[0].length) + "|" +
                        text.substr(match[1].start, match[1].length));
    }
    EXPECT_EQ(found, (std::vector<std::string>{"l|", "été|", "a.|."}));
    EXPECT_EQ(Regex("x*").Replace("éxa", "-"), "-é--a-");
    EXPECT_EQ(Regex(R"(\s+)").Replace("a \n b", " "), "a b");
    EXPECT_TRUE(Regex("b$").IsIn("ab\n"));
    EXPECT_FALSE(Regex("B").IsIn("ab"));
    EXPECT_THROW(Regex("(a"), FormatError);
}

TEST(Regex, GivesUpOnHostileText) {
    // Nested repeats can be tried in exponentially many ways; the search has to give up and answer
    // false.
    EXPECT_FALSE(Regex("^(a+)+$").IsIn(std::string(5000, 'a') + "!"));
    EXPECT_FALSE(Regex("^(a|b)*c").IsIn(std::string(5'000'000, 'a')));
    EXPECT_TRUE(Regex("b").IsIn("\xFF b"));
}

}  // namespace
