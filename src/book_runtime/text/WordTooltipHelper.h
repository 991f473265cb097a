#pragma once

#include <string>
#include <string_view>
#include <vector>

// Finds the words of a text that may hold markup. Positions count the UTF-16 units of that text.
namespace WordTooltipHelper {

// A text without markup and Arabic vowel marks.
struct TextMapping {
    std::u16string text;
    std::vector<int> charPositions;  // where each unit of `text` stands in what it was taken from

    explicit TextMapping(std::u16string_view aSource);
};

struct Word {
    std::string word;
    int position = 0;
    int positionEnd = 0;  // of its last character
    std::string layerGuid;
    // With the punctuation mark that follows, if one does.
    bool lastInSentence = false;
    std::string wordWPunc;
    int positionEndWPunc = 0;
};

std::vector<Word> GetWordList(std::string_view aText, const std::string& aLayerGuid);

// Where those of `aWords` stand that are of a script without blanks between words, as Chinese is. Of two that
// begin at one place, the longer one counts.
std::vector<Word> FindUnspacedWords(std::string_view aText, const std::string& aLayerGuid,
                                    const std::vector<std::string>& aWords);

}  // namespace WordTooltipHelper
