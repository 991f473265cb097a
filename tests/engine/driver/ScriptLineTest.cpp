/*
 * Checks how a script line is split into words, with quotes, comments and stray characters at its
 * ends.
 */
#include "driver/ScriptLine.h"

#include <gtest/gtest.h>

TEST(ScriptLineTest, SplitsWordsQuotesAndComments) {
    using Words = std::vector<std::string>;
    // Quoted and bare parts that touch form one word. A # starts a comment only at the start of a
    // word and outside quotes, so cat#3 stays whole. A byte order mark and a carriage return are
    // dropped.
    const std::pair<const char*, Words> cases[] = {
        {"  tap   Next\t", {"tap", "Next"}},
        {"tap \"Page 2\"+3,4", {"tap", "Page 2+3,4"}},
        {"set A Text.text 'say \"hi\"'", {"set", "A", "Text.text", "say \"hi\""}},
        {"expect A text \"\"  # nothing", {"expect", "A", "text", ""}},
        {"get cat#3 color # the third", {"get", "cat#3", "color"}},
        {"set A color \"#ff0000\"", {"set", "A", "color", "#ff0000"}},
        {"\xEF\xBB\xBFstart\r", {"start"}},
        {"# only a comment", {}},
        {"", {}},
    };
    for (const auto& [line, words] : cases) EXPECT_EQ(SplitScriptLine(line), words) << line;
    EXPECT_THROW(SplitScriptLine("tap \"Page 2"), std::invalid_argument);
}
