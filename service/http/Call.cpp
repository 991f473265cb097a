#include "http/Call.h"

#include <charconv>

int Call::Number(const std::string& name) const {
    const std::string& text = names.at(name);
    int number = -1;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? number : -1;
}

Answer Result(const Json& result) { return Plain({{"result", result}}); }
Answer List(const Json& list) { return Result({{"list", list}, {"count", list.size()}}); }
Answer Plain(const Json& answer) { return {.body = answer.dump()}; }
Answer Redirect(const std::string& location) { return {.status = 302, .location = location}; }
