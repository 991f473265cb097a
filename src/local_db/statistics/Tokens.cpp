/*
 * Works out tokens that a child has earned for completed books and for streaks. `CountBooks`
 * replays readings on top of the progress known before them, and `CountStreaks` compares reached
 * streak lengths with the configured steps. Both pass each gain with its date to `Add`, which
 * sorts it into this week, last week or just the total.
 */
#include "local_db/statistics/Tokens.h"

#include <unordered_map>
#include <unordered_set>

#include "base/Numbers.h"
#include "local_db/children/BookReadingDataCollector.h"
#include "local_db/children/DatabaseBookUserData.h"
#include "local_db/children/Pages.h"
#include "local_db/statistics/BookReadingProgress.h"
#include "local_db/statistics/Days.h"

// Expects the readings of one child, since progress is kept by book id alone and the user id is
// taken from a book's first reading. Their order matters too: the reading that lifts progress to 1
// gives the tokens their date.
Tokens Tokens::CountBooks(const Readings& readings, const IDataProvider<Model::Book>& books,
                          const IBookUserDataTable& bookUserData,
                          const BookReadingDataCollector& takenReadings, const DateTime& now) {
    struct ReadBook {
        Record<Model::Book> book;  // none when it can't earn any more
        BookReadingProgress::ProgressData progress;

        void Add(const Model::BookReadingData& reading) {
            progress.pagesVisited = UnitePages(progress.pagesVisited, reading.pagesVisited);
            progress.timeSpent += reading.duration;
        }
    };
    // Taken readings can include those in `readings`. Their ids are collected first so that they
    // don't enter the starting progress, where they would make a book look completed before its
    // turn.
    std::unordered_set<std::string> uncounted;
    for (const auto& reading : readings) uncounted.insert(reading->GetId());
    Tokens tokens;
    std::unordered_map<std::string, ReadBook> readBooks;
    for (const auto& reading : readings) {
        const std::string bookId = reading->GetBookId();
        const auto [entry, isFirst] = readBooks.try_emplace(bookId);
        ReadBook& readBook = entry->second;
        auto& [book, progress] = readBook;
        if (isFirst) {
            const std::string userId = reading->GetUserId();
            const auto stored = bookUserData.GetById(DatabaseBookUserData::MakeId(bookId, userId));
            if (stored) progress = BookReadingProgress::MakeProgressData(*stored);
            // Stored progress already includes readings up to this time. Without a stored row or a
            // time it is 0.
            const std::int64_t countedUntil = stored ? stored->lastProcessedAt.value_or(0) : 0;
            for (const auto& taken : takenReadings.GetDatas(bookId, userId, countedUntil)) {
                if (!uncounted.contains(taken->GetId())) readBook.Add(*taken);
            }
            book = books.GetById(bookId);
            // A book that was complete before these readings has been paid, so it is dropped and
            // its later readings are skipped.
            if (book && BookReadingProgress::Get(*book, progress) >= 1) book.reset();
        }
        if (!book) continue;
        readBook.Add(*reading);
        if (BookReadingProgress::Get(*book, progress) < 1) continue;
        tokens.Add(book->experiencePoints, reading->startedAt.GetDay(), now);
        // Pays a book once. If three readings bring progress to 0.6, 1 and 1, the second one earns
        // the points and the third stops at the check for a book.
        book.reset();
    }
    return tokens;
}

Tokens Tokens::CountStreaks(const std::vector<ReadingDays::ReachedDay>& days,
                            const std::vector<StreakStep>& steps, const DateTime& now) {
    Tokens tokens;
    for (const auto& day : days) {
        for (const StreakStep& step : steps) {
            // Only an exact match pays, so a streak earns each step on the day it reaches it. With
            // steps 5:100 and 10:200, days 4, 5 and 6 bring 100 in all, and day 10 adds 200.
            if (step.days == day.streak) tokens.Add(step.tokens, day.date, now);
        }
    }
    return tokens;
}

void Tokens::Add(int points, const DateTime& earnedAt, const DateTime& now) {
    // Compares starts of weeks, not the dates themselves, so a gain from a few days ago can belong
    // to last week. Starts 7 days apart give 1; 14 days apart give 2, and then only the total
    // grows.
    const int weeks = Days::Between(Days::StartOfWeek(earnedAt), Days::StartOfWeek(now)) / 7;
    total = Numbers::Add(total, points);
    if (weeks == 0) thisWeek = Numbers::Add(thisWeek, points);
    if (weeks == 1) lastWeek = Numbers::Add(lastWeek, points);
}
