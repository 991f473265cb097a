/*
 * Works out a child's reading statistics and progress through books by adding to the server's
 * numbers the readings that these may lack. CountReadings hands the server's statistics and the
 * readings not sent to ReadingDays; streaks, goal progress and read times come from its result,
 * and GetStatistics adds the tokens. Progress in a book goes another way: MergeBookUserData lays
 * taken and queued readings over the stored record, and BookReadingProgress rates the sum.
 * GetQueued keeps the queue sorted by book and sorts it again when it changes.
 */
#include "local_db/statistics/StatisticProvider.h"

#include "base/Clock.h"
#include "base/Numbers.h"
#include "local_db/children/BookReadingDataCollector.h"
#include "local_db/children/DatabaseBookUserData.h"
#include "local_db/kinds/DatabaseSenderTable.h"
#include "local_db/statistics/BookReadingProgress.h"
#include "local_db/statistics/Days.h"
#include "local_db/statistics/ReadingDays.h"
#include "local_db/users/ActiveChild.h"

namespace {

// The server's numbers, or empty ones.
Model::UserStatistic ReadStatistic(const Model::Child& child, const Record<Model::UserStatistic>& known) {
    Model::UserStatistic statistic;
    if (known) statistic = known->Copy();
    statistic.userId = child.id;
    statistic.date = statistic.date.GetDay();
    return statistic;
}

Record<Model::BookUserData> WithReading(const Record<Model::BookUserData>& data,
                                        const Model::BookReadingData& reading) {
    const Model::BookUserData sum = BookReadingProgress::AddReadingData(data.get(), reading);
    // The copy keeps the record's other fields, which the sum doesn't carry; only pages and time
    // are taken over. Without a record the sum itself is the start.
    const auto merged = std::make_shared<Model::BookUserData>(data ? *data : sum);
    merged->pagesVisited = sum.pagesVisited;
    merged->timeSpent = sum.timeSpent;
    return merged;
}

}  // namespace

Record<Model::Child> StatisticProvider::GetChild(const std::string& userId) const {
    // The cast gives null for a user who isn't a child, and callers then return zero or an empty
    // result.
    return std::dynamic_pointer_cast<const Model::Child>(mSources.users.GetUser(userId));
}

// A child's reading

// The one place that tells what the server's numbers lack.
StatisticProvider::Count StatisticProvider::CountReadings(const Model::Child& child) const {
    const auto earlier = mSources.users.GetEarlierStatistics(child.GetId());
    Count count;
    count.known.latest = ReadStatistic(child, child.statistics);
    // Readings are added to the earlier numbers, if there are any, because the latest may already
    // hold some of them.
    count.known.counted = earlier ? ReadStatistic(child, earlier) : count.known.latest;
    count.readings = mSources.readings.GetNotSent();
    std::erase_if(count.readings, [&](const auto& reading) { return reading->userId != child.id; });
    const auto getGoalOn = [&](const DateTime& day) {
        return static_cast<float>(mSources.users.GetGoalOn(day, child.GetId()));
    };
    count.days = ReadingDays::Count(count.known, count.readings, getGoalOn, Clock::GetNow());
    return count;
}

std::optional<Model::UserStatistic> StatisticProvider::GetStatistics(const std::string& userId) const {
    const auto child = GetChild(userId);
    if (!child) return {};
    const DateTime now = Clock::GetNow();
    const auto steps = GetStreakSteps();
    const auto [known, readings, days] = CountReadings(*child);

    Model::UserStatistic statistic = days.sum;
    const auto latest = ReadingDays::MoveTo(now, known.latest);
    const Tokens books =
        Tokens::CountBooks(readings, mSources.books, mSources.bookUserData, mSources.takenReadings, now);
    const Tokens streaks = Tokens::CountStreaks(days.reached, steps, now);
    const auto count = [&](int Model::UserStatistic::*sum, int Tokens::*earned) {
        const int tokens = Numbers::Add(statistic.*sum, Numbers::Add(books.*earned, streaks.*earned));
        // Tokens are added to the older base, so the latest count can be higher or lower. From 50
        // with 20 earned, 70 stands against a latest 60, but a latest 90 wins.
        statistic.*sum = std::max(tokens, latest.*sum);
    };
    count(&Model::UserStatistic::lastWeekTokenCount, &Tokens::lastWeek);
    count(&Model::UserStatistic::thisWeekTokenCount, &Tokens::thisWeek);
    count(&Model::UserStatistic::totalTokenCount, &Tokens::total);

    for (const auto& step : steps) {
        // Just an exact match sets the reward: with steps at 5 and 10 days, a streak of 6 leaves
        // the value that came with the statistic.
        if (step.days == statistic.currentStreak) statistic.rewardTokens = step.tokens;
    }
    return statistic;
}

// "5:100,10:200": a hundred tokens for five days, and so on. What is not of that form counts for nothing.
std::vector<Tokens::StreakStep> StatisticProvider::GetStreakSteps() const {
    std::vector<Tokens::StreakStep> steps;
    for (const std::string& text : mSources.configuration.GetStringArray("streak_bonus_steps")) {
        // Without a colon, find gives npos, which is cut to the length: "5" is then split into "5"
        // and an empty text. The cut two lines below keeps substr from throwing for a start past
        // the end.
        const auto colon = std::min(text.find(':'), text.size());
        const auto days = Numbers::ParseInteger(text.substr(0, colon));
        const auto tokens = Numbers::ParseInteger(text.substr(std::min(colon + 1, text.size())));
        if (days && tokens) steps.push_back({static_cast<int>(*days), static_cast<int>(*tokens)});
    }
    return steps;
}

float StatisticProvider::GetStreakTime(const Model::Child* child) const {
    return static_cast<float>(child ? child->GetReadTimeGoal() : Model::Child::defaultReadTimeGoal);
}

float StatisticProvider::TodayGoalProgress(const std::string& userId) const {
    const auto child = GetChild(userId);
    if (!child) return 0;
    const float time = CountReadings(*child).days.sum.todayReadTime;
    // Testing the time first avoids 0 / 0 for a goal of zero; a time above zero then gives 1. With
    // 300 of 600 seconds the result is 0.5.
    return time <= 0 ? 0 : std::clamp(time / GetStreakTime(child.get()), 0.0f, 1.0f);
}

int StatisticProvider::GetCurrentStreak(const std::string& userId) const {
    const auto child = GetChild(userId);
    return child ? CountReadings(*child).days.sum.currentStreak : 0;
}

std::map<DateTime, float> StatisticProvider::GetReadTimes(const std::string& userId) const {
    const auto child = GetChild(userId);
    return child ? CountReadings(*child).days.times : std::map<DateTime, float>();
}

Record<Model::Badge> StatisticProvider::GetStreakBadge(const std::string& userId) const {
    const int streak = GetCurrentStreak(userId);
    Record<Model::Badge> highest;
    for (const auto& badge : mSources.badges.GetStreakBadges()) {
        // For a streak of 10 and badges at 3, 7 and 14, the one at 7 is chosen. A streak of zero
        // gets none, and of two badges with equal days the first stays.
        const bool isHigher = !highest || badge->streak > highest->streak;
        if (streak > 0 && badge->streak <= streak && isHigher) highest = badge;
    }
    return highest;
}

// A child's way through a book

float StatisticProvider::GetBookReadingProgres(const Model::Book* book, const Model::Child* user) const {
    if (!book || !user) return 0;
    const auto merged = MergeBookUserData(book->GetId(), user->GetId(), GetCounted(*book, *user));
    return GetBookReadingProgres(book, merged.get());
}

// Rates the book with and without the readings that the stored record lacks. Without a stored
// record the second rating is 0, so a first reading can finish a book. The answer stays true until
// the stored record reaches 1 by itself.
bool StatisticProvider::HasJustFinished(const Model::Book& book, const Model::Child& child) const {
    return GetBookReadingProgres(&book, &child) >= 1 &&
           GetBookReadingProgres(&book, GetCounted(book, child).get()) < 1;
}

Record<Model::BookUserData> StatisticProvider::GetCounted(const Model::Book& book,
                                                          const Model::Child& child) const {
    return mSources.bookUserData.GetById(DatabaseBookUserData::MakeId(book.GetId(), child.GetId()));
}

float StatisticProvider::GetBookReadingProgres(const Model::Book* book,
                                               const Model::BookUserData* data) const {
    if (!book || !data) return 0;
    return BookReadingProgress::Get(*book, BookReadingProgress::MakeProgressData(*data));
}

float StatisticProvider::GetBookReadingProgres(const std::string& bookId,
                                               const Model::BookUserData* data) const {
    return GetBookReadingProgres(mSources.books.GetById(bookId).get(), data);
}

float StatisticProvider::GetBookReadingProgres(const std::string& bookId,
                                               const Model::BookReadingData& data) const {
    // With no earlier record, this rates the one reading alone, whatever the child read before.
    const auto sum = AddReadingData(nullptr, data);
    return GetBookReadingProgres(bookId, &sum);
}

Record<Model::BookUserData> StatisticProvider::MergeBookUserData(const std::string& bookId,
                                                                 const std::string& childId,
                                                                 Record<Model::BookUserData> counted) const {
    // Has to be read before the next line moves counted away; without a record it is 0.
    const std::int64_t countedUntil = counted ? counted->lastProcessedAt.value_or(0) : 0;
    auto merged = mSources.takenReadings.MergeBookUserData(bookId, childId, countedUntil, std::move(counted));
    for (const auto& reading : GetQueued(bookId, childId)) merged = WithReading(merged, *reading);
    return merged;
}

// Screens ask for hundreds of books at once.
const StatisticProvider::Readings& StatisticProvider::GetQueued(const std::string& bookId,
                                                                const std::string& childId) const {
    const auto& queue = mSources.readings.GetQueue();
    // Compares shared pointers, not contents. The kept copy also holds on to the old records, so
    // that a new one can't appear at a freed address and pass for an old one.
    if (mSortedQueue != queue) {
        mSortedQueue = queue;
        mQueuedByBook.clear();
        for (const auto& reading : queue) {
            const auto id = DatabaseBookUserData::MakeId(reading->GetBookId(), reading->GetUserId());
            mQueuedByBook[id].push_back(reading);
        }
    }
    // The method returns a reference, so a miss needs an empty list that outlives the call. Other
    // results hold until the queue changes and the next call sorts it again.
    static const Readings none;
    const auto found = mQueuedByBook.find(DatabaseBookUserData::MakeId(bookId, childId));
    return found == mQueuedByBook.end() ? none : found->second;
}

Model::BookUserData StatisticProvider::AddReadingData(const Model::BookUserData* data,
                                                      const Model::BookReadingData& readingData) const {
    return BookReadingProgress::AddReadingData(data, readingData);
}

int StatisticProvider::GetLastPageVisited(const std::string& bookId) const {
    const auto user = mSources.users.GetActiveUser();
    if (!user) return 0;
    const auto stored = mSources.bookUserData.GetAciveUserDataByBookId(bookId);
    Record<Model::BookReadingData> latest;
    const auto take = [&](const Record<Model::BookReadingData>& reading) {
        // On equal start times the one taken later wins, so a reading not sent beats one from
        // takenReadings, which are gone through first.
        if (!latest || reading->startedAt >= latest->startedAt) latest = reading;
    };
    const std::int64_t countedUntil = stored ? stored->lastProcessedAt.value_or(0) : 0;
    for (const auto& reading : mSources.takenReadings.GetDatas(bookId, user->GetId(), countedUntil))
        take(reading);
    for (const auto& reading : mSources.readings.GetNotSent()) {
        if (reading->bookId == bookId && reading->userId == user->id) take(reading);
    }
    if (latest) return latest->lastPageVisited;
    return stored ? stored->lastPageVisited.value_or(0) : 0;
}
