/*
 * Describes the game's data, splits sentences into words and deals them. Fixed words and correct
 * places go by the word's index, from 0, in the split that Words makes anew at each call.
 * JumbleWords fills jumbledWords, choosing among random orders by what GetCorrectWordIndexes finds
 * in them.
 */
#include "games/unjumble/UnjumbleSentencesData.h"

#include "base/Shuffle.h"

namespace {

constexpr int mostTries = 70;

}  // namespace

void UnjumbleSentencesData::Describe(Fields& fields) {
    BoardGameData::Describe(fields);
    fields("sentences", sentences)("textFont", textFont)("textFontSize", textFontSize)("paddingX", paddingX)(
        "paddingY", paddingY)("textAlignment", textAlignment)("wordSpacing", wordSpacing)(
        "lineSpacing", lineSpacing)("lineHeight", lineHeight)("lineColor", lineColor)("linePatternImgRes",
                                                                                      linePatternImgRes);
    fields("textColor", textColor)("fixedTextColor", fixedTextColor)("correctTextColor", correctTextColor);
    textBg.DescribeWithBorders(fields, "textBg");
    correctTextBg.DescribeWithBorders(fields, "correctTextBg");
    fields("dragSignWidth", dragSignWidth)("dragSignHeight", dragSignHeight)("dragSignColor", dragSignColor);
    fields("soundStart", soundStart)("soundDragStart", soundDragStart)(
        "soundDragEndCorrect", soundDragEndCorrect)("soundDragEndIncorrect", soundDragEndIncorrect)(
        "soundSuccess", soundSuccess);
}

int UnjumbleSentencesData::AllWordsToCount() const {
    int count = 0;
    for (const Sentence& sentence : sentences) {
        const auto wordCount = std::ssize(sentence.Words());
        for (int i = 0; i < wordCount; ++i) count += sentence.IsFixed(i) ? 0 : 1;
    }
    return count;
}

void UnjumbleSentencesData::Sentence::Describe(Fields& fields) {
    fields("text", text)("fixedWordIndexes", fixedWordIndexes)("newLineWordIndexes", newLineWordIndexes);
}

std::vector<std::string> UnjumbleSentencesData::Sentence::Words() const {
    // Trims the ends: "  a b " has start 2 and length 5 - 2 = 3. For spaces alone the length wraps
    // round to a huge number, which substr cuts off at the end, so rest is empty.
    const std::size_t start = std::min(text.find_first_not_of(' '), text.size());
    std::string_view rest = std::string_view(text).substr(start, text.find_last_not_of(' ') + 1 - start);
    std::vector<std::string> words;
    // Two spaces in a row give an empty word between them. What follows the last space is added
    // after the loop, so even an empty text yields one word.
    for (std::size_t end; (end = rest.find(' ')) != std::string::npos; rest.remove_prefix(end + 1)) {
        words.emplace_back(rest.substr(0, end));
    }
    words.emplace_back(rest);
    return words;
}

// Nobody could tell where the empty word between two spaces belongs.
bool UnjumbleSentencesData::Sentence::IsFixed(int aIndex) const {
    return Words()[static_cast<std::size_t>(aIndex)].empty() ||
           std::ranges::find(fixedWordIndexes, aIndex) != fixedWordIndexes.end();
}

void UnjumbleSentencesData::Sentence::JumbleWords() {
    const std::vector<std::string> words = Words();
    std::vector<int> places;
    for (int i = 0; i < std::ssize(words); ++i) {
        if (!IsFixed(i)) places.push_back(i);
    }
    // One more than can be reached, so that the first try is accepted and jumbledWords gets filled
    // even for a single word.
    std::size_t bestCount = words.size() + 1;
    // Stops early when no word is in its own place. Fixed words count as well, so with one of them
    // all 70 tries are made.
    for (int tries = 0; tries < mostTries && bestCount > 0; ++tries) {
        std::vector<int> order = places;
        Shuffle(order);
        std::vector<std::string> candidate = words;
        // Only loose places are dealt. For "a b c d" with b fixed, places is 0, 2, 3; the order 3,
        // 0, 2 gives "d b a c".
        for (std::size_t i = 0; i < places.size(); ++i) candidate[places[i]] = words[order[i]];
        const std::size_t count = GetCorrectWordIndexes(candidate).size();
        if (count >= bestCount) continue;
        bestCount = count;
        jumbledWords = candidate;
    }
}

std::vector<int> UnjumbleSentencesData::Sentence::GetCorrectWordIndexes(
    const std::vector<std::string>& aWords) const {
    const std::vector<std::string> words = Words();
    std::vector<int> indexes;
    // Judges each place by itself, unlike inPostion, and by text, so two equal words that changed
    // places both count as correct.
    for (std::size_t i = 0; i < std::min(words.size(), aWords.size()); ++i) {
        if (words[i] == aWords[i]) indexes.push_back(static_cast<int>(i));
    }
    return indexes;
}
