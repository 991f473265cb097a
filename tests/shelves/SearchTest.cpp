/*
 * Tests the search at three depths: the matcher on single books, the topics offered for a level,
 * and the whole query with ticked categories. The last needs its taxonomies served first, and then
 * passes the filter object that one query made to another.
 */
#include "library/search/SearchCriteria.h"
#include "local_db/DatabaseTables.h"
#include "screens/framework/lists/SelectSourceCategories.h"
#include "screens/framework/queries/QueryType.h"
#include "shelves/ShelvesTest.h"

using Searching = ShelvesTest;

TEST_F(Searching, ABookMustMeetAllCriteria) {
    const auto book = ReadBook(
        R"({"title": "Bo's Égg!", "description": "大大的伞，小小的鸭。", "type": "Game", "terms": [803, 101, 201]})");
    const auto bare = ReadBook("{}");
    // Case, punctuation and repeated blanks don't count, so "BOS  é" finds "Bo's Égg!" and "伞小"
    // matches across the comma. A text of nothing but signs asks for nothing and fits the bare
    // book too. Level 801 takes the book without terms and refuses the one of 803.
    const std::tuple<SearchCriteria, bool, bool> cases[] = {
        {{"", "", "", "all"}, true, true},       {{" ?! ", "", "", ""}, true, true},
        {{"BOS  é", "", "", ""}, true, false},   {{"bo's égg ", "101", "game", "803"}, true, false},
        {{"伞小", "", "", ""}, true, false},     {{"new", "", "", ""}, true, false},  // the name of a tag
        {{"animals", "", "", ""}, false, false},  // but not that of a topic
        {{"bo", "102", "", ""}, false, false},   {{"bo", "", "book", ""}, false, false},
        {{"", "", "", "801"}, false, true},
    };
    for (const auto& [criteria, findsBook, findsBare] : cases) {
        SCOPED_TRACE(criteria.text + "|" + criteria.topic + "|" + criteria.type + "|" + criteria.level);
        EXPECT_EQ(SearchMatcher(criteria).IsBookMatch(*book), findsBook);
        EXPECT_EQ(SearchMatcher(criteria).IsBookMatch(*bare), findsBare);
    }
}

TEST_F(Searching, OffersTheTopicsThatHaveBooksAtItsLevel) {
    EXPECT_EQ(GetIds(*Run("SearchInput")), "101 106 102 105 108 104 103 107");
    ChosenLevels::search.Set("809");
    EXPECT_EQ(GetSortedIds(*Run("SearchInput")), "102 103 104 107 108");
}

TEST_F(Searching, ByTicksNeedsOneInEveryCategory) {
    // The rows come out of order on purpose of the check: 1 and 8 are sorted by searchScreenOrder,
    // and 2 with its 0 is left out.
    Serve(
        DatabaseTables::Get().mTaxonomyTable, "taxonomies",
        R"([{"id": 8, "searchScreenOrder": 2}, {"id": 1, "searchScreenOrder": 1}, {"id": 2, "searchScreenOrder": 0}])");
    const auto categories = Run("SearchScreenSelectCategories");
    ASSERT_EQ(GetIds(*categories), "1 8");
    const auto filter =
        categories->GetPropertyValue<std::shared_ptr<SelectSourceCategories>>("sourceCategories");
    // The filter is shared, so ticks made after this line count in the next call.
    const auto find = [&](const char* text) {
        QueryParams params{{"categories", filter}, {"searchTerm", text}};
        return GetIds(*QueryType::Find("SearchScreenShelves")->Run(params)->items.at(0));
    };

    filter->categories[0]->items.front().selected = true;  // any topic
    // A topic is ticked but no level, and a category without a tick lets nothing through.
    EXPECT_EQ(find(""), "");
    filter->categories[1]->items.back().selected = true;  // the last level
    EXPECT_EQ(find(""), "15 21");
    EXPECT_EQ(find("DETECT"), "21");
}
