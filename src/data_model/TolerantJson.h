#pragma once

#include "base/DateTime.h"
#include "base/Json.h"

// For members that come in more than one form. A record takes such a member as `JsonText` and reads it here.

bool BooleanJsonConverter(const JsonText& json);  // "Yes", "n" and 1 too; all else as any flag
std::optional<DateTime> DateTimeJsonConverter(const JsonText& json);  // none when it isn't a date
