#include "driver/ScriptLine.h"

#include <stdexcept>

std::vector<std::string> SplitScriptLine(std::string_view line) {
    std::vector<std::string> words;
    bool isInWord = false;
    char quote = 0;
    for (char c : line) {
        if (quote) {
            if (c == quote) {
                quote = 0;
            } else {
                words.back() += c;
            }
            continue;
        }
        if (c == ' ' || c == '\t' || c == '\r') {
            isInWord = false;
            continue;
        }
        if (!isInWord) {
            if (c == '#') break;
            isInWord = true;
            words.emplace_back();
        }
        if (c == '"' || c == '\'') {
            quote = c;
        } else {
            words.back() += c;
        }
    }
    if (quote) throw std::invalid_argument("a quote stays open");
    return words;
}
