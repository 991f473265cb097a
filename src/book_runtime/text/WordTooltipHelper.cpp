/*
 * Splits a text into words and gives their places in the source, markup included. `TextMapping`
 * first drops markup and Arabic vowel marks while noting where each remaining unit came from; both
 * searches run on that reduced text, and `MakeWord` translates their results back. `GetWordList`
 * goes by the kinds of characters, `FindUnspacedWords` by a list of words, because in Chinese or
 * Japanese no blank shows where a word ends.
 */
#include "book_runtime/text/WordTooltipHelper.h"

#include <algorithm>

#include "base/Unicode.h"
#include "base/Utf16.h"

namespace WordTooltipHelper {
namespace {

constexpr std::u16string_view accented = u"ÁÉÍÓÖŐÚÜŰáéíóöőúüűñÑãÃàÀâÂçÇêÊõÕôÔäÄßẞ";
constexpr std::u16string_view marks = u".,?!:;";

bool IsBetween(char16_t unit, char16_t first, char16_t last) { return first <= unit && unit <= last; }

bool IsVowelMark(char16_t unit) { return IsBetween(unit, 0x064B, 0x065E); }

bool IsInWord(char16_t unit) {
    return IsBetween(unit, 'A', 'Z') || IsBetween(unit, 'a', 'z') || IsBetween(unit, '0', '9') ||
           IsBetween(unit, 0x0621, 0x065E) || IsBetween(unit, 0x066A, 0x06FF) ||
           accented.find(unit) != accented.npos;
}

bool IsPunctuation(char16_t unit) {
    return marks.find(unit) != marks.npos || IsBetween(unit, 0x0600, 0x061F);
}

// Chinese characters and Japanese syllables.
bool IsUnspacedUnit(char16_t unit) {
    return IsBetween(unit, 0x3040, 0x9FFF) || IsBetween(unit, 0xF900, 0xFAFF);
}

// The end of the markup that begins at a place; the same place when there is none.
std::size_t FindMarkupEnd(std::u16string_view text, std::size_t start) {
    // A "<" that ends the text or a line is plain text, and so is one whose ">" doesn't come
    // before the line ends.
    if (text[start] != u'<' || start + 1 >= text.size() || text[start + 1] == u'\n') return start;
    // Starts two places on, so at least one character has to stand between the brackets: "<>"
    // alone isn't markup. In "a <b> c" the markup begins at 2 and the result is 5.
    const std::size_t end = text.find_first_of(u">\n", start + 2);
    return end == text.npos || text[end] == u'\n' ? start : end + 1;
}

// Needs `end` beyond `start`, as the last unit is read at `end - 1`. For "<b>Hi</b>" the reduced
// text is "Hi" with positions 3 and 4, and these become the word's ends.
Word MakeWord(const TextMapping& mapping, std::size_t start, std::size_t end, const std::string& layerGuid) {
    Word word;
    word.word = word.wordWPunc = ToUtf8(mapping.text.substr(start, end - start));
    word.position = mapping.charPositions[start];
    word.positionEnd = word.positionEndWPunc = mapping.charPositions[end - 1];
    word.layerGuid = layerGuid;
    return word;
}

}  // namespace

// `text` and `charPositions` grow together, so an index into one is valid for the other.
TextMapping::TextMapping(std::u16string_view aSource) {
    for (std::size_t i = 0; i < aSource.size();) {
        const std::size_t end = IsVowelMark(aSource[i]) ? i + 1 : FindMarkupEnd(aSource, i);
        if (end > i) {
            i = end;
            continue;
        }
        text += aSource[i];
        charPositions.push_back(static_cast<int>(i++));
    }
}

std::vector<Word> GetWordList(std::string_view aText, const std::string& aLayerGuid) {
    const TextMapping mapping(ToUtf16(aText));
    const std::u16string& text = mapping.text;
    const auto skip = [&](std::size_t place, const auto& isSkipped) {
        while (place < text.size() && isSkipped(text[place])) ++place;
        return place;
    };
    std::vector<Word> words;
    for (std::size_t start = 0; start < text.size();) {
        const std::size_t end = skip(start, IsInWord);
        if (end == start) {
            ++start;
            continue;
        }
        Word& word = words.emplace_back(MakeWord(mapping, start, end, aLayerGuid));
        start = end;
        // Blanks before the mark are allowed: "Hi !" gives the word "Hi", ending at 1, and with
        // punctuation "Hi !", ending at 3.
        const std::size_t mark = skip(end, [](char16_t unit) { return Unicode::IsSpace(unit); });
        if (mark >= text.size() || !IsPunctuation(text[mark])) continue;
        // Set by any of the marks, a comma as well as a full stop.
        word.lastInSentence = true;
        word.wordWPunc += ToUtf8(text.substr(end, mark + 1 - end));
        word.positionEndWPunc = mapping.charPositions[mark];
        start = mark + 1;
    }
    return words;
}

std::vector<Word> FindUnspacedWords(std::string_view aText, const std::string& aLayerGuid,
                                    const std::vector<std::string>& aWords) {
    std::vector<std::u16string> longestFirst;
    for (const std::string& word : aWords) {
        std::u16string units = ToUtf16(word);
        // The first unit alone decides whether a listed word is searched for here; words that
        // begin with a Latin letter are left to `GetWordList`.
        if (!units.empty() && IsUnspacedUnit(units.front())) longestFirst.push_back(std::move(units));
    }
    // The search below takes the first word that fits, so this order makes the longer one win:
    // with 中国 and 中国人 listed, the text 中国人 gives one word from 0 to 2.
    std::sort(longestFirst.begin(), longestFirst.end(),
              [](const auto& a, const auto& b) { return a.size() > b.size(); });

    const TextMapping mapping(ToUtf16(aText));
    const std::u16string_view text = mapping.text;
    std::vector<Word> found;
    for (std::size_t start = 0; start < text.size();) {
        const auto word =
            std::find_if(longestFirst.begin(), longestFirst.end(),
                         [&](const std::u16string& each) { return text.substr(start).starts_with(each); });
        if (word == longestFirst.end()) {
            ++start;
            continue;
        }
        found.push_back(MakeWord(mapping, start, start + word->size(), aLayerGuid));
        // Goes on behind the word, so the words found never overlap.
        start += word->size();
    }
    return found;
}

}  // namespace WordTooltipHelper
