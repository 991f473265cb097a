/*
 * Parses marked text, turns its spans into a short description and compares that with the expected
 * one. Each source is then escaped and parsed again, and has to come back unchanged as plain text.
 */
#include "text/TextMarkup.h"

#include <gtest/gtest.h>

#include "base/Numbers.h"
#include "base/Utf16.h"

namespace {

// "one b[two] bi[three]"
std::string Describe(const MarkedText& marked) {
    std::string description;
    std::size_t start = 0;
    // A span stores only its end and starts where the one before it ended. Text behind the last
    // span would drop out of the description and fail the comparison.
    for (const auto& [end, look] : marked.spans) {
        std::string marks;
        if (look.isBold) marks += 'b';
        if (look.isItalic) marks += 'i';
        if (look.size) marks += Numbers::ToText(*look.size);
        if (look.color) marks += look.color->r > look.color->b ? "red" : "blue";
        const std::string text = ToUtf8(marked.text.substr(start, end - start));
        description += marks.empty() ? text : marks + "[" + text + "]";
        start = end;
    }
    return description;
}

}  // namespace

TEST(TextMarkup, IsReadOrStaysAsText) {
    // Closing a mark also ends those opened inside it, so the x after "bi[o]" is plain in the
    // third case. A mark left open lasts to the end, and a stray closing tag disappears. Unknown
    // tags and values that cannot be read stay as text.
    const std::pair<const char*, const char*> cases[] = {
        {"a <b>fox</b> ran", "a b[fox] ran"},
        {"<B>f<i>o</I>x</b>", "b[f]bi[o]b[x]"},
        {"<b>f<i>o</b>x", "b[f]bi[o]x"},
        {"never <i>closed", "never i[closed]"},
        {"</b>stray", "stray"},
        {"<size=88>big<size=\"8.5\">small</size>big</size>", "88[big]8.5[small]88[big]"},
        {"<color=#FF0000>r<color=#0000FF80>b</color></color>", "red[r]blue[b]"},
        {"<color=Red>r<color=#00f>b<color=#F008>r", "red[r]blue[b]red[r]"},
        {"<u>under</u> <br> <bold>", "<u>under</u> <br> <bold>"},
        {"<size=big>a<size=-4>b<color=nothing>", "<size=big>a<size=-4>b<color=nothing>"},
        {"a < b > c <", "a < b > c <"},
        {"<>1<狐>", "<>1<狐>"},
    };
    for (const auto& [source, description] : cases) {
        EXPECT_EQ(Describe(MarkedText::Parse(ToUtf16(source))), description) << source;
        EXPECT_EQ(Describe(MarkedText::Parse(ToUtf16(EscapeMarkup(source)))), source);
    }
}
