#pragma once

#include <string_view>

// Logs the error being handled, with where it came from.
void LogEscapedError(std::string_view source) noexcept;

// Runs `call`; an error that escapes from it is logged with its source and goes no further.
template <class Call>
bool RunGuarded(std::string_view source, Call&& call) {
    try {
        call();
        return true;
    } catch (...) {
        LogEscapedError(source);
        return false;
    }
}
