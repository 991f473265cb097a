#include "local_db/statistics/Tokens.h"

#include <memory_resource>
#include <set>
#include <unordered_map>
#include <unordered_set>

#include "local_db/children/DatabaseBookUserData.h"
#include "local_db/children/Pages.h"
#include "local_db/statistics/BookReadingProgress.h"
#include "local_db/statistics/Days.h"
#include "local_db/statistics/ReadingDays.h"

namespace {

using BookReadingProgress::ProgressData;

struct ReadBook {
    Record<Model::Book> book;
    float duration = 0;  // of all readings
};

std::string_view ViewOrEmpty(const std::optional<std::string>& text) {
    return text ? std::string_view(*text) : std::string_view();
}

// The books of the readings that the library has. The keys are valid as long as the readings, of which there
// may be thousands: no id is copied.
std::unordered_map<std::string_view, ReadBook> FindBooks(const Tokens::Readings& readings,
                                                         const IDataProvider<Model::Book>& books) {
    std::unordered_map<std::string_view, ReadBook> found;
    std::pmr::monotonic_buffer_resource memory;
    std::pmr::unordered_set<std::string_view> ids(readings.size(), &memory);
    for (const auto& reading : readings) {
        float& duration = found[ViewOrEmpty(reading->bookId)].duration;
        if (ids.insert(ViewOrEmpty(reading->id)).second) duration += reading->duration;
    }
    const auto isRead = [&](const Model::Book& book) { return book.id && found.contains(*book.id); };
    for (const auto& book : books.SelectItems(isRead)) found.at(*book->id).book = book;
    std::erase_if(found, [](const auto& entry) { return !entry.second.book; });
    return found;
}

// None when the book had been read before.
std::optional<ProgressData> AddReading(const Model::BookReadingData& reading, const ReadBook& book,
                                       const Model::BookUserData* stored) {
    if (!stored) return ProgressData{reading.pagesVisited, reading.duration};
    const ProgressData before = BookReadingProgress::MakeProgressData(*stored);
    if (BookReadingProgress::Get(*book.book, before) >= 1) return {};
    return ProgressData{UnitePages(before.pagesVisited, reading.pagesVisited), book.duration};
}

}  // namespace

Tokens Tokens::CountBooks(const Readings& readings, const IDataProvider<Model::Book>& books,
                          const IBookUserDataTable& bookUserData, const DateTime& now) {
    Tokens tokens;
    if (readings.empty()) return tokens;
    const DateTime thisWeek = Days::StartOfWeek(now);
    const auto readBooks = FindBooks(readings, books);
    std::set<std::string> credited;
    for (const auto& reading : readings) {
        const std::string bookId = reading->GetBookId();
        const auto book = readBooks.find(bookId);
        if (book == readBooks.end()) continue;
        const auto stored = bookUserData.GetById(DatabaseBookUserData::MakeId(bookId, reading->GetUserId()));
        const auto progress = AddReading(*reading, book->second, stored.get());
        if (!progress || BookReadingProgress::Get(*book->second.book, *progress) < 1) continue;
        if (!credited.insert(bookId).second) return tokens;

        const int points = book->second.book->experiencePoints;
        const DateTime week = Days::StartOfWeek(reading->startedAt);
        tokens.total += points;
        if (week == thisWeek) tokens.thisWeek += points;
        if (week == thisWeek.AddDays(-7)) tokens.lastWeek += points;
    }
    return tokens;
}

Tokens Tokens::CountStreak(const Readings& readings, const std::vector<StreakStep>& steps,
                           const DateTime& now) {
    Tokens tokens;
    for (const StreakStep& step : steps) {
        if (step.days < 1 || std::ssize(readings) < step.days) continue;
        const bool isLongEnough =
            std::all_of(readings.begin(), readings.begin() + step.days,
                        [](const auto& one) { return one->duration >= ReadingDays::streakTime; });
        if (!isLongEnough || Days::Between(readings.front()->startedAt, now) != step.days) continue;
        tokens.lastWeek += step.tokens;
        tokens.thisWeek += step.tokens;
        tokens.total += step.tokens;
    }
    return tokens;
}
