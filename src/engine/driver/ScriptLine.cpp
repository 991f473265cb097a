/*
 * Splits a line in one pass, keeping track of whether it is in a word and which quote is open.
 * Quotes may begin inside a word and are dropped: a"b c"d gives the one word ab cd.
 */
#include "driver/ScriptLine.h"

#include <stdexcept>

#include "base/Unicode.h"

namespace {

// JSON needs its quotes, so it is one word up to the end of the line.
bool IsJson(std::string_view rest) { return rest.starts_with("[{") || rest.starts_with("{\""); }

}  // namespace

std::vector<std::string> SplitScriptLine(std::string_view line) {
    // The mark would otherwise stick to the first word of a script.
    if (line.starts_with(Unicode::byteOrderMark)) line.remove_prefix(Unicode::byteOrderMark.size());
    std::vector<std::string> words;
    bool isInWord = false;
    char quote = 0;
    for (std::size_t i = 0; i < line.size(); ++i) {
        const char c = line[i];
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
            // Tested only where a word starts, so cat#3 stays whole.
            if (c == '#') break;
            if (IsJson(line.substr(i))) {
                words.emplace_back(line.substr(i));
                break;
            }
            isInWord = true;
            // Made before the quote is read, so "" gives an empty word.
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
