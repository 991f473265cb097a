/*
 * Writes margins as four numbers in the order left, right, top, bottom and reads them back in that
 * same order, so the two methods must change together.
 */
#include "base/MarginsForm.h"

#include "base/Numbers.h"
#include "base/Words.h"

Value ValueForm<Margins>::ToValue(const Margins& margins) {
    return Numbers::ToText(margins.left) + " " + Numbers::ToText(margins.right) + " " +
           Numbers::ToText(margins.top) + " " + Numbers::ToText(margins.bottom);
}

bool ValueForm<Margins>::FromValue(const Value& value, Margins& margins) {
    const auto text = value.ToText();
    if (!text) return false;
    std::vector<float> numbers;
    for (const std::string_view word : SplitWords(*text)) {
        const auto number = Numbers::ParseNumber(word);
        if (!number) return false;
        numbers.push_back(static_cast<float>(*number));
    }
    if (numbers.size() == 1) numbers.resize(4, numbers.front());
    // An empty text ends here, as do two, three or five numbers; `margins` is still untouched
    // then.
    if (numbers.size() != 4) return false;
    margins = {numbers[0], numbers[1], numbers[2], numbers[3]};
    return true;
}
