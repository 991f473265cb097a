#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "base/DateTime.h"

// Texts made of several pieces, whose order and punctuation differ from language to language.
namespace Wording {

// The translation with "{0}", "{1}" … replaced. A placeholder without an argument stays as it is.
std::string Fill(std::string_view id, std::initializer_list<std::string_view> arguments);

// The translation is a pattern for `Culture::FormatDate`, in which "{0}" is the month in three letters. What
// is in universal time is told by the device's clock; a date without a zone, such as a deadline, as it
// stands.
std::string Date(std::string_view patternId, const DateTime& date);

}  // namespace Wording
