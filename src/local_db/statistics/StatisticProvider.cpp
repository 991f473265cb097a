#include "local_db/statistics/StatisticProvider.h"

#include "base/Clock.h"
#include "base/Numbers.h"
#include "local_db/children/DatabaseBookUserData.h"
#include "local_db/statistics/BookReadingProgress.h"
#include "local_db/statistics/Days.h"
#include "local_db/statistics/ReadingDays.h"
#include "local_db/users/ActiveChild.h"

namespace {

// The server's numbers, or a beginning.
Model::UserStatistic GetServerStatistic(const Model::Child& child) {
    if (child.statistics) return child.statistics->Copy();
    Model::UserStatistic statistic;
    statistic.userId = child.id;
    return statistic;
}

}  // namespace

Record<Model::Child> StatisticProvider::GetChild(const std::string& userId) const {
    return std::dynamic_pointer_cast<const Model::Child>(mSources.users.GetUser(userId));
}

StatisticProvider::Readings StatisticProvider::GetUnsent(const Model::Child& child) const {
    auto readings = mSources.readings.GetNotSent();
    std::erase_if(readings, [&](const auto& reading) { return reading->userId != child.id; });
    return readings;
}

StatisticProvider::Readings StatisticProvider::GetUncounted(const Model::Child& child,
                                                            const Model::UserStatistic& known) const {
    return ReadingDays::SelectUncounted(known, GetUnsent(child), mSources.readings.GetQueued());
}

// A child's reading

std::optional<Model::UserStatistic> StatisticProvider::GetActiveStatistics() const {
    return GetStatistics(GetActiveChild(mSources.users).get());
}

std::optional<Model::UserStatistic> StatisticProvider::GetStatistics(const std::string& userId) const {
    return GetStatistics(GetChild(userId).get());
}

std::optional<Model::UserStatistic> StatisticProvider::GetStatistics(const Model::Child* child) const {
    if (!child) return {};
    const DateTime now = Clock::GetNow();
    const Model::UserStatistic known = GetServerStatistic(*child);
    const Readings uncounted = GetUncounted(*child, known);
    const auto steps = GetStreakSteps();

    Model::UserStatistic statistic = ReadingDays::Merge(known, uncounted, now);
    statistic.currentStreak = GetStreak(*child, now);
    if (Days::StartOfWeek(known.date).AddDays(7) == Days::StartOfWeek(now)) {
        statistic.lastWeekTokenCount = std::exchange(statistic.thisWeekTokenCount, 0);
    }

    Tokens earned = Tokens::CountBooks(uncounted, mSources.books, mSources.bookUserData, now);
    if (earned.IsNone()) earned = Tokens::CountStreak(GetUnsent(*child), steps, now);
    statistic.lastWeekTokenCount += earned.lastWeek;
    statistic.thisWeekTokenCount += earned.thisWeek;
    statistic.totalTokenCount += earned.total;

    for (const auto& step : steps) {
        if (step.days == statistic.currentStreak) statistic.rewardTokens = step.tokens;
    }
    return statistic;
}

// "5:100,10:200": a hundred tokens for five days, and so on. What is not of that form counts for nothing.
std::vector<Tokens::StreakStep> StatisticProvider::GetStreakSteps() const {
    std::vector<Tokens::StreakStep> steps;
    for (const std::string& text : mSources.configuration.GetStringArray("streak_bonus_steps")) {
        const auto colon = std::min(text.find(':'), text.size());
        const auto days = Numbers::ParseInteger(text.substr(0, colon));
        const auto tokens = Numbers::ParseInteger(text.substr(std::min(colon + 1, text.size())));
        if (days && tokens) steps.push_back({static_cast<int>(*days), static_cast<int>(*tokens)});
    }
    return steps;
}

float StatisticProvider::GetStreakTime(const Model::Child* child) const {
    return child && child->readTimeGoal ? static_cast<float>(*child->readTimeGoal) : ReadingDays::streakTime;
}

int StatisticProvider::GetStreak(const Model::Child& child, const DateTime& now) const {
    return ReadingDays::GetStreak(mSources.readings.GetNotSent(), child.GetId(), GetStreakTime(&child),
                                  GetServerStatistic(child).currentStreak, now);
}

int StatisticProvider::TodayStreakProgress() const {
    const auto child = GetActiveChild(mSources.users);
    return child ? GetStreak(*child, Clock::GetNow()) : 0;
}

int StatisticProvider::TodayStreakProgress(const std::string& userId) const {
    const auto child = GetChild(userId);
    return child ? GetStreak(*child, Clock::GetNow()) : 0;
}

float StatisticProvider::TodayGoalProgress(const std::string& userId) const {
    const auto child = GetChild(userId);
    if (!child) return 0;
    const Model::UserStatistic known = GetServerStatistic(*child);
    const float time = ReadingDays::Merge(known, GetUncounted(*child, known), Clock::GetNow()).todayReadTime;
    return time <= 0 ? 0 : std::clamp(time / GetStreakTime(child.get()), 0.0f, 1.0f);
}

int StatisticProvider::GetCurrentStreak(const std::string& userId) const {
    return TodayStreakProgress(userId);
}

Record<Model::Badge> StatisticProvider::GetStreakBadge(const std::string& userId) const {
    const int streak = GetCurrentStreak(userId);
    Record<Model::Badge> highest;
    for (const auto& badge : mSources.badges.GetStreakBadges()) {
        const bool isHigher = !highest || badge->streak > highest->streak;
        if (streak > 0 && badge->streak <= streak && isHigher) highest = badge;
    }
    return highest;
}

// A child's way through a book

float StatisticProvider::GetBookReadingProgres(const Model::Book* book, const Model::Child* user) const {
    if (!book || !user) return 0;
    const auto id = DatabaseBookUserData::MakeId(book->GetId(), user->GetId());
    return GetBookReadingProgres(book, mSources.bookUserData.GetById(id).get());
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
    const auto sum = AddReadingData(nullptr, data);
    return GetBookReadingProgres(bookId, &sum);
}

Model::BookUserData StatisticProvider::AddReadingData(const Model::BookUserData* data,
                                                      const Model::BookReadingData& readingData) const {
    return BookReadingProgress::AddReadingData(data, readingData);
}

int StatisticProvider::GetLastPageVisited(const std::string& bookId) const {
    const auto user = mSources.users.GetActiveUser();
    if (!user) return 0;
    Record<Model::BookReadingData> latest;
    for (const auto& reading : mSources.readings.GetNotSent()) {
        const bool isOfBook = reading->bookId == bookId && reading->userId == user->id;
        if (isOfBook && (!latest || reading->startedAt >= latest->startedAt)) latest = reading;
    }
    if (latest) return latest->lastPageVisited;
    const auto stored = mSources.bookUserData.GetAciveUserDataByBookId(bookId);
    return stored ? stored->lastPageVisited.value_or(0) : 0;
}
