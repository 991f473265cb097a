#include "base/MarginsForm.h"

#include "base/Numbers.h"

Value ValueForm<Margins>::ToValue(const Margins& margins) {
    return Numbers::ToText(margins.left) + " " + Numbers::ToText(margins.right) + " " +
           Numbers::ToText(margins.top) + " " + Numbers::ToText(margins.bottom);
}

bool ValueForm<Margins>::FromValue(const Value& value, Margins& margins) {
    const auto text = value.ToText();
    if (!text) return false;
    std::vector<float> numbers;
    for (std::size_t start = text->find_first_not_of(' '); start != std::string::npos;) {
        const std::size_t end = text->find(' ', start);
        const auto number = Numbers::ParseNumber(text->substr(start, end - start));
        if (!number) return false;
        numbers.push_back(static_cast<float>(*number));
        start = text->find_first_not_of(' ', end);
    }
    if (numbers.size() == 1) numbers.resize(4, numbers.front());
    if (numbers.size() != 4) return false;
    margins = {numbers[0], numbers[1], numbers[2], numbers[3]};
    return true;
}
