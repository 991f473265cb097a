#pragma once

#include "base/DateTime.h"

// A moment that stays written as it was noted. In another zone's time it could be another day.
struct NotedTime : DateTime {
    std::string text;

    NotedTime() : NotedTime(DateTime()) {}
    NotedTime(const DateTime& time) : DateTime(time), text(time.ToIso()) {}

    DateTime GetDay() const { return Parse(text.substr(0, 10)).value_or(DateTime()); }
};

template <>
struct ValueForm<NotedTime> {
    static constexpr const char* name = "date";
    static Value ToValue(const NotedTime& time) { return time.text; }
    static bool FromValue(const Value& value, NotedTime& time) {
        if (!ValueForm<DateTime>::FromValue(value, time)) return false;
        time.text = *value.ToText();
        return true;
    }
};
