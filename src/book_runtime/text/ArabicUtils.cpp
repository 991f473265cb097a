/*
 * Breaks right-to-left text into lines when its words are stored in the order in which they stand
 * from left to right. RepairArabic reverses the words of each paragraph, lets TextLayout break
 * them, and turns each line back, so that the last stored words fill the first line. Letters
 * within a word keep their order.
 */
#include "book_runtime/text/ArabicUtils.h"

#include <algorithm>
#include <string>

#include "base/Logging.h"
#include "base/Numbers.h"
#include "base/Utf16.h"
#include "text/Text.h"
#include "ui/RectTransform.h"

namespace {

// Makes "c b a" of "a b c". Blanks at the ends are dropped, those between words are kept, and text
// of nothing but blanks becomes empty.
std::u16string ReverseWords(std::u16string_view text) {
    const auto first = text.find_first_not_of(u' ');
    if (first == text.npos) return {};
    text = text.substr(first, text.find_last_not_of(u' ') + 1 - first);
    std::u16string reversed;
    for (auto blank = text.rfind(u' '); blank != text.npos; blank = text.rfind(u' ')) {
        reversed.append(text.substr(blank + 1)) += u' ';
        text = text.substr(0, blank);
    }
    return reversed.append(text);
}

// A question mark is stored before its word, and would stay behind when that begins a line.
std::u16string PutMarksBehindWords(std::u16string text) {
    const auto isMark = [](char16_t c) {
        return std::u16string_view(u"!?\u061B\u061F").find(c) != std::u16string_view::npos;
    };
    for (auto word = text.begin(); word != text.end();) {
        const auto end = std::find(word, text.end(), u' ');
        // Makes "ab?" of "?ab". The length stays the same, so positions in the layout of this text
        // also hold for the text before the change.
        std::rotate(word, std::find_if_not(word, end, isMark), end);
        word = std::find_if(end, text.end(), [](char16_t c) { return c != u' '; });
    }
    return text;
}

}  // namespace

void ArabicUtils::RepairArabic(Text* aWidget, std::string_view aText, float aMaxWidth) {
    if (!aWidget) return;
    if (aText.empty()) return aWidget->SetText("");
    const Rect own = aWidget->GetRect().GetLocalRect();
    const Rect place{0, 0, aMaxWidth > 0 ? aMaxWidth : own.width, own.height};
    TextStyle style = aWidget->GetStyle();
    // The size is found once for the whole text and then fixed; otherwise each paragraph would be
    // fitted by itself and get a size of its own.
    if (std::exchange(style.isBestFit, false)) {
        TextStyle fitting = aWidget->GetStyle();
        style.size = TextLayout::Create(aText, fitting, place).fontSize;
    }

    std::u16string text = ToUtf16(aText);
    std::erase(text, u'\r');
    std::u16string result;
    // For "a\nb" the start is 0, then 2, then 4, which ends the loop. Blank lines between
    // paragraphs yield a line break of their own if the layout has a line for them.
    for (std::size_t start = 0; start <= text.size();) {
        const std::size_t end = std::min(text.find(u'\n', start), text.size());
        const std::u16string reversed = ReverseWords(std::u16string_view(text).substr(start, end - start));
        const TextLayout layout = TextLayout::Create(ToUtf8(PutMarksBehindWords(reversed)), style, place);
        LogInfo("Extents: " + Numbers::ToText(place.width) + " , " + Numbers::ToText(place.height));
        for (std::size_t i = 0; i < layout.lines.size(); ++i) {
            // With room for two words, "a b c d" is laid out as "d c" and "b a", and becomes the
            // lines "c d" and "a b". The cut is made in the text with its marks still in front, as
            // they were stored.
            const auto lineStart = static_cast<std::size_t>(layout.lines[i].firstCharacter);
            const std::size_t lineEnd = i + 1 < layout.lines.size()
                                            ? static_cast<std::size_t>(layout.lines[i + 1].firstCharacter)
                                            : reversed.size();
            result +=
                ReverseWords(std::u16string_view(reversed).substr(lineStart, lineEnd - lineStart)) + u'\n';
        }
        start = end + 1;
    }
    while (result.ends_with(u'\n')) result.pop_back();
    aWidget->SetText(ToUtf8(result));
}

void ArabicUtils::Show(Text& aWidget, std::string_view aText, bool aIsRightToLeft, float aMaxWidth) {
    aWidget.SetText(std::string(aText));  // first, as a layout may give the widget the width of its text
    if (aIsRightToLeft) RepairArabic(&aWidget, aText, aMaxWidth);
}
