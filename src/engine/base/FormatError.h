#pragma once

#include <stdexcept>

// A document that can't be read into the wanted type. Tells where and what was wanted, and never quotes the
// document.
struct FormatError : std::runtime_error {
    using std::runtime_error::runtime_error;
};
