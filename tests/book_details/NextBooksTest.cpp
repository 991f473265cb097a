/*
 * Checks which book a reader is led to next, from similar books, a series or the path of a
 * playlist. Most tests replace parts of the catalogue with a few rows, sign in one person and
 * compare ids or path numbers in their exact order. The same question is put for Robin and for
 * Theo, since Theo's level, likes and finished books change the answer. Unknown ids such as 999
 * are mixed in and have to be skipped.
 */
#include "book_details/DetailsTest.h"
#include "collections/aggregates/BookSeriesCache.h"
#include "device/Device.h"
#include "library/next_books/SimilarBooks.h"
#include "screens/models/books/BookRecommend.h"
#include "screens/models/library/BookPlaylists.h"
#include "screens/models/library/BookSeries.h"

namespace {

class NextBooksTest : public DetailsTest {
protected:
    static Lines Ids(const Records<Model::Book>& books) {
        Lines ids;
        for (const auto& book : books) ids.push_back(book->GetId());
        return ids;
    }
    static auto Playlist(const std::string& id) {
        return Ask<ScreenModel::BookPlaylists>("BookPlaylists", {{"bookPlaylistsId", id}});
    }
    static std::vector<int> Path(const std::string& id) { return Column<int>(*Playlist(id), "pathType"); }
};

// Terms: 80x are levels, 10x topics, 50x genres. Theo reads at level 3, and likes 104.
TEST_F(NextBooksTest, SimilarBooksComeClosestFirstAndOnce) {
    Serve({{"v2/books", R"(
        {"id": 1, "terms": [802, 101, 501], "featuredBookId": 999, "relatedBookIds": [6]},
        {"id": 2, "terms": [802]}, {"id": 3, "terms": [802, 501]}, {"id": 4, "terms": [802, 101]},
        {"id": 5, "terms": [805, 101, 501], "featuredBookId": 6, "relatedBookIds": [2, 6, 999, 3, 4]},
        {"id": 6, "terms": [805, 101]}, {"id": 7, "terms": [803]}, {"id": 8, "terms": [803, 104]}, {"id": 9})"}});
    LogInFamily(robin);
    // Book 4 shares level and topic with book 1, book 3 level and genre, book 2 the level alone.
    // Book 5 shares topic and genre but has another level, so it is missing although four were
    // allowed.
    EXPECT_EQ(Ids(SimilarBooks::Find("1", 4)), Lines({"4", "3", "2"}));
    EXPECT_EQ(Ids(SimilarBooks::Find("5", 3)), Lines({"6"}));
    // A book without terms has nothing in common with others, while an unknown id still gets three
    // suggestions.
    EXPECT_EQ(Ids(SimilarBooks::Find("9", 3)), Lines());
    EXPECT_EQ(SimilarBooks::Find("unknown", 3).size(), 3u);

    EXPECT_EQ(Ids(SimilarBooks::FindForReader("1", 4)),
              Lines({"4", "3", "2"}));  // related only after a featured one
    // The featured 6 comes first and is not repeated from the related list. 999 is skipped, and
    // the list ends after 3, before it reaches 4.
    EXPECT_EQ(Ids(SimilarBooks::FindForReader("5", 4)), Lines({"6", "2", "3"}));
    SwitchUser(theo);
    // Theo's own level 3 takes the place of the book's level 2, and 8 goes before 7 for its term
    // 104.
    EXPECT_EQ(Ids(SimilarBooks::FindForReader("1", 4)), Lines({"8", "7"}));
}

TEST_F(NextBooksTest, ASeriesLeadsOnPastUnknownBooks) {
    Serve(
        {{"bookSeries",
          R"({"id": 1, "books": [11, 999, 14, 12]}, {"id": 2, "books": [22]}, {"id": 3, "books": [11, 13]})"}});
    LogInFamily(theo);
    BookSeriesCache::Update();
    const auto series = Ask<ScreenModel::BookSeries>("BookSeries", {{"bookSeriesId", "1"}});
    // Three rows for four ids, as 999 is unknown. Theo has read 11, so 14 is the first unread book
    // and gets the outline.
    EXPECT_EQ(Column<bool>(*series, "outlined"), std::vector({false, true, false}));
    EXPECT_EQ(Lines({series->nextPlayBookId, series->bookCount, series->levels}),
              Lines({"14", "3 Books", "Level 1 - Level 6"}));
    const auto single = Ask<ScreenModel::BookSeries>("BookSeries", {{"bookSeriesId", "2"}});
    // A single book needs the singular and one level instead of a range.
    EXPECT_EQ(Lines({single->nextPlayBookId, single->bookCount, single->levels}),
              Lines({"22", "1 Book", "Level 1"}));

    const auto read = Ask<ScreenModel::BookSeries>("BookSeries", {{"bookSeriesId", "3"}});
    EXPECT_EQ(Column<bool>(*read, "outlined"), std::vector({false, false}));
    EXPECT_FALSE(read->hasNextPlayBook);

    // The next book is the one that follows in series 1: 11 leads past 999 to 14. The last book,
    // 12, and 22, which is not in the series, lead to none.
    for (const auto& [book, next] : {std::pair{"11", "14"}, {"14", "12"}, {"12", ""}, {"22", ""}}) {
        const QueryParams params{{"bookId", book}, {"bookSeriesId", "1"}};
        EXPECT_EQ(Ask<ScreenModel::BookRecommendSeries>("BookRecommendSeries", params)->nextBookId, next);
        const Lines others = Column(*Ask<UIModel>("BookRecommend", params));
        // `*next` is false for the empty text. A next book takes one of the four places, and it
        // must not turn up among the others again.
        EXPECT_EQ(others.size(), *next ? 3u : 4u);
        EXPECT_EQ(std::ranges::count(others, next), 0);
    }
}

// Theo has read 11, 13, 16, 17 and 19.
TEST_F(NextBooksTest, ThePathPointsAtTheNextBookOrTheTest) {
    Serve({{"bookPlaylists", R"(
        {"id": 1, "books": [12, 11, 13, 14, 15, 16, 17, 18, 19]}, {"id": 2, "books": [11, 13, 12]},
        {"id": 3, "books": [11, 12], "compTestGeneration": true}, {"id": 4, "books": [11, 13], "compTestGeneration": true})"}});
    LogInFamily(theo);
    // On the tablet the numbers count up to 7 and start again at 0, with -1 for the first book.
    EXPECT_EQ(Path("1"), std::vector({-1, 1, 2, 3, 4, 5, 6, 7, 0}));
    // Here 10 replaces the plain number where the last stop of a path is also the next thing to
    // do, as book 12 is in playlist 2. In playlist 3 the test still follows book 12, so the book
    // keeps 1 and the test gets 2.
    EXPECT_EQ(Path("2"), std::vector({-1, 1, 10}));
    EXPECT_EQ(Path("3"), std::vector({-1, 1}));
    EXPECT_EQ(Playlist("3")->pathTypeCompTest, 2);

    const auto done = Playlist("4");
    EXPECT_TRUE(done->compTestActive);
    EXPECT_EQ(done->compTestId, "");  // the service has yet to make it
    // Both books are read, so the test is next and last, and no book is outlined.
    EXPECT_EQ(done->pathTypeCompTest, 10);
    EXPECT_EQ(Column<bool>(*done, "outlined"), std::vector({false, false}));

    Device::Get().SetScreen({2400, 1080});
    // On this longer screen 3 and 7 are left out, so the seventh book already starts again at 0.
    EXPECT_EQ(Path("1"), std::vector({-1, 1, 2, 4, 5, 6, 0, 1, 2}));
    SwitchUser(robin);
    EXPECT_FALSE(Playlist("4")->hasCompTest);
    EXPECT_FALSE(Playlist("5")->isFound);
}

}  // namespace
