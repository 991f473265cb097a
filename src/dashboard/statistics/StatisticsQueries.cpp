/*
 * Builds the models behind the report: a child's reading statistics with the latest books, and the
 * list of skills developed. GetUserDashboardStatistics starts with placeholder texts, has helpers
 * fill in what the device has counted, and then adds the server's figures that DashboardStatLoader
 * keeps. Those are looked up when a query runs, so a new answer appears in a model only after the
 * queries have run again. Both registered queries take their child from DashboardChild::GetTarget
 * and return a model without figures, not null, if there is nothing to show.
 */
#include "dashboard/statistics/StatisticsQueries.h"

#include "base/Culture.h"
#include "base/Numbers.h"
#include "collections/tiles/SuccessRate.h"
#include "collections/tiles/Tiles.h"
#include "dashboard/statistics/DashboardStatLoader.h"
#include "data_model/catalogue/Book.h"
#include "data_model/providers/IStatisticsProvider.h"
#include "data_model/providers/ITermProvider.h"
#include "local_db/LocalData.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/translation/TranslationManager.h"
#include "screens/framework/translation/Wording.h"
#include "screens/models/dashboard/Skillsets.h"
#include "session/DashboardChild.h"
#include "session/EarnedBadges.h"
#include "session/Users.h"

using ScreenModel::DashboardStatistics;

namespace {

std::string Translate(std::string_view id) { return TranslationManager::GetTranslation(id); }
std::string Nearest(float number) { return std::to_string(Numbers::Round(number)); }
// Drops the part of a minute that has begun: 119 seconds give "1", where Nearest(seconds / 60)
// would give "2".
std::string WholeMinutes(float seconds) { return Nearest(std::floor(seconds / 60)); }
std::string Days(int days) {
    return std::to_string(days) + " " + Translate(days < 2 ? "day_text" : "days_text");
}

// Zero takes the plural word here, whereas Days(0) takes the singular one.
std::string DaysLabel(int days) { return days == 0 ? "0 " + Translate("days_text") : Days(days); }

void SetTokens(DashboardStatistics& model, const Model::UserStatistic& statistic) {
    model.thisWeekTokenCount = std::to_string(statistic.thisWeekTokenCount) + Translate("coins_text");
    model.lastWeekTokenCount = std::to_string(statistic.lastWeekTokenCount);
    model.totalTokenCount = std::to_string(statistic.totalTokenCount);
}

void SetReadTimes(DashboardStatistics& model, const Model::UserStatistic& statistic) {
    model.todayReadTimePlain = Nearest(statistic.todayReadTime / 60);
    model.todayReadTime = model.todayReadTimePlain + " " + Translate("mins");
    // Rounded to whole minutes before the split, so the minutes can't come out as 60: 3599 seconds
    // become 60 minutes and then 1 hour and 0 minutes. The readingMinutes below are rounded down
    // instead and give "59" for the same time.
    const int minutes = Numbers::Round(statistic.totalReadTime / 60);
    model.totalReadTime = std::to_string(minutes / 60) + " " + Translate("h") + " " +
                          std::to_string(minutes % 60) + " " + Translate("m");
    model.readingMinutes = WholeMinutes(statistic.totalReadTime);
}

void SetStreaks(DashboardStatistics& model, const Model::UserStatistic& statistic) {
    const int days = statistic.currentStreak;
    model.currentStreak = Days(days);
    model.currentStreakLabel = DaysLabel(days);
    // The bounds leave no gap and no overlap, so exactly one of the five flags is set, and the
    // text below is chosen by it. A streak of 7 days sets fiveDayStreak and takes "dsnew_read_10".
    // A change to one bound must be made to its neighbour too.
    model.noDayStreak = days < 2;
    model.twoDayStreak = days >= 2 && days < 5;
    model.fiveDayStreak = days >= 5 && days < 10;
    model.tenDayStreak = days >= 10 && days < 20;
    model.twentyDayStreak = days >= 20;
    model.badgeClaimText = Translate(model.noDayStreak     ? "dsnew_read_2"
                                     : model.twoDayStreak  ? "dsnew_read_5"
                                     : model.fiveDayStreak ? "dsnew_read_10"
                                     : model.tenDayStreak  ? "dsnew_read_20"
                                                           : "dsnew_you_earned");
    const int longest = statistic.longesStreak;
    model.longestStreak = Days(longest);
    model.longestStreakLabel = DaysLabel(longest);
    // Unlike the flags of the current streak, these add up: a longest streak of 12 days sets the
    // first three.
    model.longestTwoDayStreak = longest >= 2;
    model.longestFiveDayStreak = longest >= 5;
    model.longestTenDayStreak = longest >= 10;
    model.longestTwentyDayStreak = longest >= 20;
}

std::size_t CountBookBadges(const Model::Child& child) {
    const auto isEarnedByBook = [&](const Model::Badge& badge) {
        // A badge that names no books isn't counted, even if the child has earned it.
        return !badge.bookIds.empty() && Query::HasEarned(child, badge);
    };
    return LocalData::badgeTable().SelectItems(isEarnedByBook).size();
}

void SetServerFigures(DashboardStatistics& model, const Model::DashboardStat& stat) {
    const auto range = [](std::string_view id, float books) {
        return Wording::Fill("dsnew_range", {Translate(id), Nearest(books), Translate("dsnew_books")});
    };
    model.gameMinutes = WholeMinutes(stat.gameMinutes);  // the server counts them in seconds
    model.booksCompleted = Nearest(stat.booksCompleted);
    model.booksRead = Nearest(stat.booksRead);
    model.pagesRead = Nearest(stat.pagesRead);
    model.wordsRead = Nearest(stat.wordsRead);
    model.readingRangeBelow = range("dsnew_below_range", stat.readingRangeBelow);
    model.readingRangeOnTarget = range("dsnew_on_target", stat.readingRangeOnTarget);
    model.readingRangeAbove = range("dsnew_above_range", stat.readingRangeAbove);
    model.newWordsLearnedTotal = Nearest(stat.newWordsLearnedTotal);
    model.newWordsLearnedThisMonth = Nearest(stat.newWordsLearnedThisMonth);
    model.wordsToMaster = Nearest(stat.wordsToMaster);
    model.booksToComplete = Nearest(stat.booksToComplete);
    // The score is a fraction: 0.62 gives the text "62", while the fill keeps 0.62.
    model.lirraScore = Nearest(stat.lirraScore * 100);
    model.lirraScoreFill = stat.lirraScore;
}

void AddLatestBooks(DashboardStatistics& model, const std::vector<std::string>& bookIds,
                    const Record<Model::Child>& child) {
    for (const std::string& id : bookIds) {
        const auto book = LocalData::FindVisibleBook(id);
        // A book that can't be found as visible is left out, so there may be fewer tiles than ids,
        // or none. That is why hasLatestBooks goes by the tiles and not by the ids.
        if (!book) continue;
        const auto tile = Query::ConvertBookToShelfBook(book);
        // A tile comes with the signs of the active user, and a grown-up has none.
        tile->progress = LocalData::statisticsProvider().GetBookReadingProgres(book.get(), child.get());
        // A progress of 0 sets neither sign, 0.4 sets inProgress, and 1 sets hasReadSign alone.
        tile->hasReadSign = tile->progress >= 1;
        tile->inProgress = tile->progress > 0 && !tile->hasReadSign;
        Query::SetupShelfBookSuccessRate(*tile, *book, child);
        model.items.push_back(tile);
    }
    model.hasLatestBooks = !model.items.empty();
}

// Not a number for a level without books.
float FindLevelProgress(const Model::Child& child, const std::string& level) {
    const auto terms = LocalData::termProvider().GetLevelTerms();
    // The level is matched by the exact title of its term, and without a match there is no figure.
    const auto term = std::ranges::find_if(terms, [&](const auto& each) { return each->title == level; });
    if (term == terms.end()) return NAN;
    const auto books = LocalData::bookTable().SelectItems(
        [id = (*term)->GetId()](const Model::Book& book) { return std::ranges::count(book.terms, id) > 0; });
    if (books.empty()) return NAN;
    // Only finished books count, and a half-read one adds nothing: 3 finished out of 12 give 0.25.
    const auto completed = std::ranges::count_if(books, [&](const auto& book) {
        return LocalData::statisticsProvider().GetBookReadingProgres(book.get(), &child) >= 1;
    });
    return static_cast<float>(completed) / static_cast<float>(books.size());
}

void SetLevelProgress(DashboardStatistics& model, const Model::Child& child) {
    const std::string level = Query::ConvertAbilityToLevel(child.ability, child.level);
    model.levelProgress = FindLevelProgress(child, level);
    model.levelProgressTitle = Wording::Fill("dsnew_level_progress_title", {level});
    // Tested before the rounding, which needs a real number. A progress of 0.25 becomes "25%".
    model.levelProgressPercentage = std::isnan(model.levelProgress)
                                        ? Translate("dsnew_no_figure")
                                        : Nearest(model.levelProgress * 100) + "%";
    // A comparison with not-a-number is false, so a level without a figure leaves this unset as
    // well.
    model.levelProgressOnLeft = model.levelProgress >= 0.06f;
}

}  // namespace

namespace Query {

std::shared_ptr<DashboardStatistics> GetUserDashboardStatistics(const Record<Model::User>& target) {
    auto model = std::make_shared<DashboardStatistics>();
    // These texts remain for a target who isn't a child or has no statistics yet; otherwise
    // SetReadTimes replaces them.
    model->todayReadTime = "0 " + Translate("m");
    model->totalReadTime = "0 " + Translate("h") + "0 " + Translate("m");
    const auto child = Users::AsChild(target);
    const auto statistic =
        child ? LocalData::statisticsProvider().GetStatistics(child->GetId()) : std::nullopt;
    if (!statistic) return model;

    SetTokens(*model, *statistic);
    SetReadTimes(*model, *statistic);
    SetStreaks(*model, *statistic);
    SetLevelProgress(*model, *child);
    model->totalBadges = std::to_string(CountBookBadges(*child));
    model->isMyDashboard = Users::IsSame(child, Users::GetActive());
    // Part of a minute is dropped, so a goal of 1230 becomes 20. The text and the number below
    // come from the same value and agree.
    const int goal = child->GetReadTimeGoal() / 60;
    model->readTimeGoal = std::to_string(goal);
    model->readTimeGoalMinutes = static_cast<float>(goal);

    const auto stat = DashboardStatLoader::FindUserStat(child->GetId());
    model->isOffline = !stat;
    // Without an answer the same fields are filled from a default object, so isOffline is what
    // tells missing figures from real ones.
    SetServerFigures(*model, stat ? *stat : Model::DashboardStat());
    if (stat) AddLatestBooks(*model, stat->latestBookIds, child);
    return model;
}

std::shared_ptr<DashboardStatistics> DashboardActiveStatistics() {
    return GetUserDashboardStatistics(DashboardChild::GetTarget());
}

std::shared_ptr<ScreenModel::Skillsets> DashboardStatSkillsets() {
    auto model = std::make_shared<ScreenModel::Skillsets>();
    const auto child = Users::AsChild(DashboardChild::GetTarget());
    // A missing child and missing figures both end in the empty model below.
    const auto stat = child ? DashboardStatLoader::FindUserStat(child->GetId()) : nullptr;
    if (!stat) return model;
    const auto skills = LocalData::termProvider().GetPlainTermTable().SelectItems(
        [&](const Model::Term& term) {
            return std::ranges::count(stat->developedSkillsets, term.GetId()) > 0;
        },
        [](const Model::Term& a, const Model::Term& b) {
            // A term without a title is compared as an empty text, here and in the list, so it
            // needs no special case.
            return Culture::Compare(a.title.value_or(""), b.title.value_or("")) < 0;
        });
    for (const auto& skill : skills)
        model->AddItem<ScreenModel::Skillset>().title = skill->title.value_or("");
    model->hasItems = !skills.empty();
    return model;
}

}  // namespace Query

REGISTER_QUERY(DashboardActiveStatistics, ScreenModel::ShelfBook);
REGISTER_QUERY(DashboardStatSkillsets, ScreenModel::Skillset);
