/*
 * Treats a date as a count of ticks from the start of year 1, in the Gregorian calendar for all
 * years, and a zone beside it. Parsing tries the ISO form and then the British one, both read from
 * left to right by a DateReader; writing splits the ticks again with GetParts. Changes of zone ask
 * the system for the offset at that moment, in whole minutes. Arithmetic that would leave the
 * years 1 to 9999 stops at the nearer end.
 */
#include "base/DateTime.h"

#include <chrono>
#include <cstdio>
#include <ctime>

#include "base/Words.h"

namespace {

using std::chrono::days;
using std::chrono::sys_days;
using std::chrono::year_month_day;

constexpr std::int64_t ticksPerDay = 86'400 * DateTime::ticksPerSecond;
constexpr sys_days firstDay = std::chrono::year(1) / 1 / 1;
// The first day lies 719,162 days before 1970, so this is positive: 62,135,596,800 seconds.
constexpr std::int64_t epochSeconds = -firstDay.time_since_epoch().count() * 86'400ll;
constexpr std::int64_t lastTick =
    (sys_days(std::chrono::year(10'000) / 1 / 1) - firstDay).count() * ticksPerDay - 1;

std::int64_t Clamp(std::int64_t ticks) { return std::clamp<std::int64_t>(ticks, 0, lastTick); }

// Offsets of long ago had seconds, which no text form holds.
int ToWholeMinutes(std::int64_t seconds) {
    // Rounds to the nearest minute: -75 seconds become -1.
    return static_cast<int>(std::lround(static_cast<double>(seconds) / 60));
}

std::time_t ToSystem(std::int64_t ticks) { return ticks / DateTime::ticksPerSecond - epochSeconds; }

// Minutes to add to UTC for local time, where `ticks` are in UTC. OffsetAtLocal answers the same
// for ticks that are already local, which matters around a change to or from summer time.
int OffsetAtUtc(std::int64_t ticks) {
    const std::time_t time = ToSystem(ticks);
    std::tm parts{};
    localtime_r(&time, &parts);
    return ToWholeMinutes(parts.tm_gmtoff);
}

int OffsetAtLocal(std::int64_t ticks) {
    const std::time_t time = ToSystem(ticks);
    std::tm parts{};
    // Only splits the ticks into fields, without any shift; mktime then reads those fields as
    // local time and fills in the offset.
    gmtime_r(&time, &parts);
    // gmtime_r leaves 0 here, which would claim standard time; -1 lets mktime decide by the rules
    // of the zone.
    parts.tm_isdst = -1;
    std::mktime(&parts);
    return ToWholeMinutes(parts.tm_gmtoff);
}

std::int64_t MinutesToTicks(int minutes) { return minutes * 60 * DateTime::ticksPerSecond; }

class DateReader {
public:
    explicit DateReader(std::string_view text) : mText(text) {}

    // Takes nothing when the character differs, so callers can use it to test for optional parts.
    bool Skip(char wanted) {
        if (mText.empty() || mText.front() != wanted) return false;
        mText.remove_prefix(1);
        return true;
    }
    // Reads up to `most` digits and gives nothing for fewer than `least`, yet those digits are
    // gone: Number(2, 2) on "5:30" fails and leaves ":30".
    std::optional<int> Number(std::size_t least, std::size_t most) {
        std::size_t length = 0;
        int number = 0;
        while (length < most && length < mText.size() && mText[length] >= '0' && mText[length] <= '9') {
            number = number * 10 + mText[length++] - '0';
        }
        mText.remove_prefix(length);
        return length >= least ? std::optional(number) : std::nullopt;
    }
    // Digits after the decimal point, cut to ticks.
    int Fraction() {
        int ticks = 0;
        // "25" adds two tenths and five hundredths of a second. Once the unit has fallen to 0,
        // further digits are read but add nothing.
        for (int unit = DateTime::ticksPerSecond / 10; auto digit = Number(1, 1); unit /= 10)
            ticks += *digit * unit;
        return ticks;
    }
    bool IsAtEnd() const { return mText.empty(); }

private:
    std::string_view mText;
};

std::optional<DateTime> FromParts(std::optional<int> year, std::optional<int> month, std::optional<int> day) {
    if (!year || !month || !day || *year < 1) return {};
    const std::chrono::month_day inYear(std::chrono::month(static_cast<unsigned>(*month)),
                                        std::chrono::day(static_cast<unsigned>(*day)));
    // Refuses 30 February, or the 29th outside a leap year. FromDate makes no such check, so it
    // has to happen first.
    if (!(std::chrono::year(*year) / inYear).ok()) return {};
    return DateTime::FromDate(*year, *month, *day);
}

// "10:20:30" with the seconds left out at will; nothing when it is no time of day.
std::optional<std::int64_t> ReadTime(DateReader& reader, std::size_t leastDigits) {
    const auto hour = reader.Number(leastDigits, 2);
    if (!hour || !reader.Skip(':')) return {};
    const auto minute = reader.Number(2, 2);
    // Without a second colon the seconds are 0; with one, two digits must follow.
    const auto second = reader.Skip(':') ? reader.Number(2, 2) : 0;
    if (!minute || !second || *hour > 23 || *minute > 59 || *second > 59) return {};
    // 10:20:30 becomes (10 * 60 + 20) * 60 + 30 = 37,230 seconds.
    return ((*hour * 60 + *minute) * 60 + *second) * DateTime::ticksPerSecond;
}

std::optional<DateTime> ParseIso(std::string_view text) {
    DateReader reader(text);
    const auto year = reader.Number(4, 4);
    // A missing separator gives an empty part, which FromParts turns into no date at all.
    const auto month = reader.Skip('-') ? reader.Number(2, 2) : std::nullopt;
    const auto day = reader.Skip('-') ? reader.Number(2, 2) : std::nullopt;
    auto date = FromParts(year, month, day);
    if (!date || reader.IsAtEnd()) return date;

    if (!reader.Skip('T') && !reader.Skip(' ')) return {};
    const auto time = ReadTime(reader, 2);
    if (!time) return {};
    date->ticks += *time;
    if (reader.Skip('.')) date->ticks += reader.Fraction();

    if (reader.Skip('Z')) {
        date->zone = DateTime::Zone::Utc;
    } else if (!reader.IsAtEnd()) {
        const int sign = reader.Skip('-') ? -1 : reader.Skip('+') ? 1 : 0;
        const auto hours = reader.Number(2, 2);
        // The colon is optional, and so are the minutes: "+02:00", "+0200" and "+02" mean the
        // same.
        reader.Skip(':');
        const auto minutes = reader.IsAtEnd() ? 0 : reader.Number(2, 2);
        if (!sign || !hours || !minutes || *hours > 14 || *minutes > 59) return {};
        // The instant may lie before the first year although the local time doesn't.
        const std::int64_t instant = date->ticks - MinutesToTicks(sign * (*hours * 60 + *minutes));
        // "2024-07-01T12:00+02:00" is the instant 10:00 in UTC; a computer on British summer time
        // then holds it as 11:00 local. The offset that was written is not kept.
        date = DateTime{Clamp(instant + MinutesToTicks(OffsetAtUtc(instant))), DateTime::Zone::Local};
    }
    // Anything left over makes the whole text invalid.
    return reader.IsAtEnd() ? date : std::nullopt;
}

std::optional<DateTime> ParseBritish(std::string_view text) {
    DateReader reader(text);
    const auto day = reader.Number(1, 2);
    const auto month = reader.Skip('/') ? reader.Number(1, 2) : std::nullopt;
    const auto year = reader.Skip('/') ? reader.Number(4, 4) : std::nullopt;
    auto date = FromParts(year, month, day);
    if (!date || reader.IsAtEnd()) return date;

    // The hour may have one digit here, as in "5/3/2024 9:05".
    const auto time = reader.Skip(' ') ? ReadTime(reader, 1) : std::nullopt;
    if (!time || !reader.IsAtEnd()) return {};
    date->ticks += *time;
    return date;
}

template <class... Args>
std::string Print(const char* format, Args... args) {
    char buffer[64];
    // snprintf returns the length of the full text, so a format must yield fewer than 64
    // characters; the longest here yields 20.
    return {buffer, static_cast<std::size_t>(std::snprintf(buffer, sizeof buffer, format, args...))};
}

}  // namespace

// Needs a date that exists, but the time may run over: 24 hours lead to midnight of the next day.
DateTime DateTime::FromDate(int year, int month, int day, int hour, int minute, int second, Zone zone) {
    const year_month_day date(std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                              std::chrono::day(static_cast<unsigned>(day)));
    const std::int64_t seconds = (hour * 60ll + minute) * 60 + second;
    return {Clamp((sys_days(date) - firstDay).count() * ticksPerDay + seconds * ticksPerSecond), zone};
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    text = TrimBlanks(text);
    const auto date = ParseIso(text);
    // The forms can't be confused: one starts with four digits, the other with two at most.
    return date ? date : ParseBritish(text);
}

DateTime::Parts DateTime::GetParts() const {
    const auto day = firstDay + days(ticks / ticksPerDay);
    const year_month_day date(day);
    // Seconds since midnight, from which the clock fields follow: 37,230 / 3600 = 10, 37,230 / 60
    // % 60 = 20 and 37,230 % 60 = 30.
    const int second = static_cast<int>(ticks % ticksPerDay / ticksPerSecond);
    return {static_cast<int>(date.year()),
            static_cast<int>(static_cast<unsigned>(date.month())),
            static_cast<int>(static_cast<unsigned>(date.day())),
            second / 3600,
            second / 60 % 60,
            second % 60,
            static_cast<int>(ticks % ticksPerSecond),
            static_cast<int>(std::chrono::weekday(day).c_encoding())};
}

DateTime DateTime::GetDate() const { return {ticks - ticks % ticksPerDay, zone}; }

DateTime DateTime::ToLocal() const {
    // Any zone but Local is taken for UTC here, just as ToUtc takes any but Utc for local time.
    if (zone == Zone::Local) return *this;
    return {Clamp(ticks + MinutesToTicks(OffsetAtUtc(ticks))), Zone::Local};
}

DateTime DateTime::ToUtc() const {
    if (zone == Zone::Utc) return *this;
    return {Clamp(ticks - MinutesToTicks(OffsetAtLocal(ticks))), Zone::Utc};
}

std::string DateTime::ToIso() const {
    const Parts parts = GetParts();
    std::string text = Print("%04d-%02d-%02dT%02d:%02d:%02d", parts.year, parts.month, parts.day, parts.hour,
                             parts.minute, parts.second);
    if (parts.fraction) {
        text += Print(".%07d", parts.fraction);
        // A fraction of 5000000 is written as ".5". It isn't 0 here, so a digit remains after the
        // point.
        text.erase(text.find_last_not_of('0') + 1);
    }
    if (zone == Zone::Utc) text += 'Z';
    if (zone == Zone::Local) {
        const int offset = OffsetAtLocal(ticks);
        // The sign is written apart, since both division and remainder would carry it: -90 gives
        // "-01:30".
        text += Print("%c%02d:%02d", offset < 0 ? '-' : '+', std::abs(offset) / 60, std::abs(offset) % 60);
    }
    return text;
}

std::string DateTime::ToBritish() const {
    const Parts parts = GetParts();
    return Print("%02d/%02d/%04d %02d:%02d:%02d", parts.day, parts.month, parts.year, parts.hour,
                 parts.minute, parts.second);
}

// Fixed widths from the year down to the second make texts compare as their times do.
std::string DateTime::ToSortable() const {
    const Parts parts = GetParts();
    return Print("%04d-%02d-%02d %02d:%02d:%02dZ", parts.year, parts.month, parts.day, parts.hour,
                 parts.minute, parts.second);
}

DateTime DateTime::AddSeconds(double seconds) const {
    const double sum = static_cast<double>(ticks) + seconds * ticksPerSecond;
    // Also catches a sum that is not a number. Both ends are tested as doubles because rounding a
    // huge value to an integer would overflow.
    if (!(sum > 0)) return {0, zone};
    if (sum >= static_cast<double>(lastTick)) return {lastTick, zone};
    // Adds to the exact ticks rather than rounding `sum`: a double has 53 bits, too few for the
    // ticks of a present-day date.
    return {Clamp(ticks + std::llround(seconds * ticksPerSecond)), zone};
}

DateTime DateTime::AddDays(int count) const {
    // The number of days in the whole range, 3,652,059. No larger step makes a difference, and the
    // limit keeps the product within 64 bits.
    constexpr int all = lastTick / ticksPerDay + 1;
    return {Clamp(ticks + std::clamp(count, -all, all) * ticksPerDay), zone};
}

// Compares bare ticks, so both dates must be in the same zone; negative when `earlier` is the
// later one.
double DateTime::SecondsSince(const DateTime& earlier) const {
    return static_cast<double>(ticks - earlier.ticks) / ticksPerSecond;
}

Value ValueForm<DateTime>::ToValue(const DateTime& date) { return date.ToIso(); }

// Leaves `date` untouched when the value has no text or the text is no date.
bool ValueForm<DateTime>::FromValue(const Value& value, DateTime& date) {
    const auto text = value.ToText();
    const auto parsed = text ? DateTime::Parse(*text) : std::nullopt;
    if (parsed) date = *parsed;
    return parsed.has_value();
}
