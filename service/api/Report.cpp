/*
 * Works out the report on a child's reading. FindOpened joins readings and rewards into one list
 * of books, which AddBooks, AddRanges and AddWords share; AddAmounts and Score go through the
 * readings and games themselves. Each Add function writes its own members into the same report.
 */
#include <algorithm>
#include <set>

#include "api/ReadingDays.h"
#include "api/Statistics.h"
#include "store/Time.h"

namespace {

constexpr int schoolBegins = 8, schoolEnds = 15;  // hours
// With Saturday at 5, Sunday at 6 passes the same test in TimeOfDay.
constexpr int saturday = 5;
constexpr int scoredDays = 28;
constexpr std::size_t mostLatestBooks = 8;

struct OpenedBook {
    const Json* book = nullptr;
    std::int64_t lastOpened = 0;
    std::string finishedOn;  // "" while it is not
};
using OpenedBooks = std::vector<OpenedBook>;

// The latest first; books that the library no longer has are left out.
OpenedBooks FindOpened(Store& store, const Library& library, int child) {
    std::map<std::string, OpenedBook> byId;
    for (const Json& reading : store.Of(child, "readings")) {
        OpenedBook& opened = byId[reading["bookId"]];
        // A start that can't be parsed counts as 0 and so can't displace a later one.
        opened.lastOpened = std::max(opened.lastOpened, Time::Parse(reading["startedAt"]).value_or(0));
    }
    for (const Json& reward : store.Of(child, "rewards")) {
        // Rewards for streaks have no book. Those for books are given once the book is read, so
        // their day is the day it was finished.
        if (reward.contains("book")) byId[reward["book"]].finishedOn = reward["day"];
    }
    OpenedBooks books;
    for (auto& [id, opened] : byId) {
        opened.book = library.FindBook(std::atoi(id.c_str()));
        if (opened.book) books.push_back(opened);
    }
    // Books opened at the same moment stay in the order of the map, which sorts ids as text: "10"
    // before "9".
    std::ranges::stable_sort(books, std::greater(), &OpenedBook::lastOpened);
    return books;
}

std::vector<const Json*> TermsOf(const Json& book, const Library& library, const std::string& kind) {
    // The setting's name is built from the kind, as in "level_taxonomy_id". The pointers returned
    // lead into the library and hold no copies.
    const int taxonomy = std::atoi(library.GetSetting(kind + "_taxonomy_id").c_str());
    std::vector<const Json*> terms;
    for (const int id : book["terms"]) {
        const Json* term = library.Find("terms", id);
        if (term && term->at("taxonomyId") == taxonomy) terms.push_back(term);
    }
    return terms;
}

// The number is the level's title. Without a title it is 1, which is also what a user without a
// level gets in Report.
int NumberOf(const Json& level) { return std::atoi(level.value("title", "1").c_str()); }

const char* TimeOfDay(const std::string& start) {
    // The weekend goes before the hours. On other days 8:00 to 14:59 is school time.
    if (Time::WeekdayOf(Time::DayOf(start)) >= saturday) return "readTimeWeekend";
    const int hour = Time::HourOf(start);
    return hour < schoolBegins ? "readTimeBeforeSchool"
           : hour < schoolEnds ? "readTimeInSchool"
                               : "readTimeAfterSchool";
}

void AddAmounts(Json& report, Store& store, const Library& library, int child) {
    std::map<std::string, float> sums;
    for (const Json& reading : store.Of(child, "readings")) {
        const float minutes = reading["duration"].get<float>() / 60;
        const float pages = static_cast<float>(reading["pagesVisited"].size());
        sums["readingMinutes"] += minutes;
        sums[TimeOfDay(reading["startedAt"])] += minutes;
        sums["pagesRead"] += pages;
        if (const Json* book = library.FindBook(std::atoi(reading["bookId"].get<std::string>().c_str()))) {
            // An estimate by share of pages: 5 pages of a 20-page book with 400 words give 100.
            // The larger of the two page counts divides, so one reading can't yield more words
            // than the book has.
            sums["wordsRead"] +=
                book->value("wordCount", 0.0f) * pages / std::max(pages, book->value("numberOfPages", 1.0f));
        }
    }
    // Seconds, in spite of the name.
    for (const Json& game : store.Of(child, "games")) sums["gameMinutes"] += game["duration"].get<float>();
    for (const char* name :
         {"readingMinutes", "gameMinutes", "pagesRead", "wordsRead", "readTimeBeforeSchool",
          "readTimeInSchool", "readTimeAfterSchool", "readTimeWeekend"}) {
        // A name without a sum yields 0, so all eight members are in the report even for a child
        // without readings.
        report[name] = sums[name];
    }
}

void AddBooks(Json& report, const OpenedBooks& books, const Library& library) {
    Json latest = Json::array();
    std::set<int> topics, skills;
    std::size_t finished = 0;
    for (const OpenedBook& opened : books) {
        // Relies on the order from FindOpened: the first eight are the latest. These ids go out as
        // text, those of topics and skills as numbers.
        if (latest.size() < mostLatestBooks) latest.push_back(opened.book->at("id").dump());
        // Topics and skills count from finished books only; the sets drop duplicates.
        if (opened.finishedOn.empty()) continue;
        ++finished;
        for (const Json* term : TermsOf(*opened.book, library, "topic"))
            topics.insert(term->at("id").get<int>());
        for (const Json* term : TermsOf(*opened.book, library, "skill"))
            skills.insert(term->at("id").get<int>());
    }
    report.update({{"booksRead", books.size()},
                   {"booksCompleted", finished},
                   {"booksToComplete", books.size() - finished},
                   {"latestBookIds", latest},
                   {"favoriteTopicIds", topics},
                   {"developedSkillsets", skills}});
}

void AddRanges(Json& report, const OpenedBooks& books, const Library& library, int level) {
    int below = 0, onTarget = 0, above = 0;
    for (const OpenedBook& opened : books) {
        std::set<int> levels;
        for (const Json* term : TermsOf(*opened.book, library, "level")) levels.insert(NumberOf(*term));
        // A book without a level is in none of the three ranges.
        if (levels.empty()) continue;
        // The conditional picks the counter to raise. For a child at level 3, a book for levels 1
        // and 2 is below, one for 4 and 5 above, and one for 2 and 4 on target.
        ++(*levels.rbegin() < level ? below : *levels.begin() > level ? above : onTarget);
    }
    report.update(
        {{"readingRangeBelow", below}, {"readingRangeOnTarget", onTarget}, {"readingRangeAbove", above}});
}

// A book teaches the words that its word list explains.
void AddWords(Json& report, const OpenedBooks& books, const Library& library, const std::string& today) {
    const std::string month = Time::MonthOf(today);
    std::set<std::string> met, learned, learnedBefore;
    for (const OpenedBook& opened : books) {
        const Json list = Json::parse(library.ReadFile("words", opened.book->value("folder", "") + ".json"));
        for (const Json& text : list["texts"]) {
            for (const Json& entry : text["data"]) {
                const std::string word = entry["w"];
                met.insert(word);
                if (opened.finishedOn.empty()) continue;
                learned.insert(word);
                // Keeps words that an earlier month already taught, so meeting them again in a
                // book finished this month doesn't make them new. With 10 learned and 7 of them
                // before, 3 are this month's.
                if (Time::MonthOf(opened.finishedOn) < month) learnedBefore.insert(word);
            }
        }
    }
    // The subtractions can't go below zero: learnedBefore is part of learned, and learned is part
    // of met.
    report.update({{"newWordsLearnedTotal", learned.size()},
                   {"newWordsLearnedThisMonth", learned.size() - learnedBefore.size()},
                   {"wordsToMaster", met.size() - learned.size()}});
}

// Half for reading regularly, half for right answers in games.
float Score(Store& store, int child) {
    const ReadingDays days(store, child);
    float regularity = 0;
    for (int ago = 0; ago < scoredDays; ++ago) {
        const std::string day = Time::DaysLater(days.Today(), -ago);
        // Each day gives at most 1/28, so a long day can't make up for a missed one.
        regularity += std::min(days.TimeOn(day) / days.GoalOn(day), 1.0f) / scoredDays;
    }
    float right = 0, wrong = 0;
    for (const Json& game : store.Of(child, "games")) {
        // Skips the whole game, its right answers included, when the wrong ones aren't given as a
        // number.
        if (!game.value("numberOfWrongAttempts", Json()).is_number()) continue;
        wrong += game["numberOfWrongAttempts"].get<float>();
        if (const Json count = game.value("numberOfCorrectAttempts", Json()); count.is_number())
            right += count.get<float>();
    }
    // Between 0 and 1. The goal met on 14 of the 28 days with no reading on the others gives 0.5;
    // 30 right and 10 wrong answers give 0.75; together 0.625. Without any answers regularity
    // stands alone, which also avoids dividing by zero.
    return right + wrong > 0 ? (regularity + right / (right + wrong)) / 2 : regularity;
}

}  // namespace

Json Statistics::Report(Store& store, const Library& library, int child) {
    const OpenedBooks books = FindOpened(store, library, child);
    Json report{{"childId", child}, {"lirraScore", Score(store, child)}};
    AddAmounts(report, store, library, child);
    AddBooks(report, books, library);
    AddRanges(report, books, library, NumberOf(store.User(child).value("level", Json::object())));
    AddWords(report, books, library, ReadingDays(store, child).Today());
    return report;
}
