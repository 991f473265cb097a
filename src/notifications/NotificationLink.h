#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "base/DateTime.h"

// What a message points to: a scheme, an id, and perhaps a query, as in "book://12?exp=2026-03-05".
namespace NotificationLink {

constexpr std::string_view book = "book://";
constexpr std::string_view playlist = "playlist://";
constexpr std::string_view playlistBadge = "playlistbadge://";
constexpr std::string_view bookBadge = "bookbadge://";
constexpr std::string_view streakBadge = "streakbadge://";
constexpr std::string_view levelTest = "test://";
constexpr std::string_view compTest = "comptest://";
constexpr std::string_view recording = "analizedVoice://";

// Between the scheme and the query; empty for a link of another scheme.
std::string GetId(std::string_view link, std::string_view scheme);
// The last second of the day after "exp="; none when that is no date.
std::optional<DateTime> GetExpiry(std::string_view link);
// Of a streak badge, whose scheme may be in any case.
std::optional<std::int64_t> GetStreakDays(std::string_view link);

}  // namespace NotificationLink
