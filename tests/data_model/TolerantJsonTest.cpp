/*
 * Checks the lenient converters for flags and dates, which differ in what they do with unusable
 * input: a flag throws, a date becomes empty.
 */
#include "data_model/TolerantJson.h"

#include <gtest/gtest.h>

namespace {

TEST(TolerantJson, ReadsFlagsInEveryForm) {
    // Case and surrounding spaces don't matter, and null counts as false.
    const std::pair<const char*, bool> cases[] = {
        {"true", true}, {"1", true},     {R"(" Yes ")", true}, {R"("Y")", true},
        {"0", false},   {"null", false}, {R"("no")", false},   {R"("FALSE")", false},
    };
    for (const auto& [text, flag] : cases) EXPECT_EQ(BooleanJsonConverter({text}), flag) << text;
    // Other numbers than 0 and 1 are refused, not taken as true.
    for (const char* text : {R"("maybe")", "2", "[true]"}) {
        EXPECT_THROW(BooleanJsonConverter({text}), FormatError) << text;
    }
}

TEST(TolerantJson, ReadsWhatIsNoDateAsNone) {
    EXPECT_EQ(DateTimeJsonConverter({R"("2024-05-01T10:20:30")"}),
              DateTime::FromDate(2024, 5, 1, 10, 20, 30));
    // Values of the wrong kind, such as an object, also give no date and must not throw.
    for (const char* text : {R"("soon")", R"("")", "null", "false", R"({"at": 1})"}) {
        EXPECT_FALSE(DateTimeJsonConverter({text})) << text;
    }
}

}  // namespace
