/*
 * Checks how star ratings are rounded, fetched and kept apart by user. FetchAnswer sets the
 * service's reply, sends the query and runs frames until the manager has taken it in; the tests
 * then read averages and stars from the manager. One test instead leaves a request hanging, to see
 * that a newer one for another user replaces it.
 */
#include "base/Json.h"
#include "book_details/DetailsTest.h"
#include "library/ratings/StarRow.h"
#include "net/HttpClient.h"
#include "scene/FrameLoop.h"
#include "scene/SceneObject.h"
#include "session/BookRatingAPIManager.h"

namespace {

// Halfway values go up, so 3.25 gives 3.5 and 3.75 gives 4. Results stay between 0 and 5, and a
// text that is no plain number gives 0, which includes "nan" and the decimal comma in "4,5".
TEST(StarRow, RoundsToTheNearestHalf) {
    for (const auto& [text, stars] : {std::pair{"3.1", 3.0f},
                                      {"3.25", 3.5f},
                                      {"3.6", 3.5f},
                                      {"3.75", 4.0f},
                                      {"0.5", 0.5f},
                                      {"7", 5.0f},
                                      {"-1", 0.0f},
                                      {"", 0.0f},
                                      {"4,5", 0.0f},
                                      {"nan", 0.0f}}) {
        EXPECT_EQ(StarRow::Round(text), stars) << text;
    }
}

class RatingTest : public DetailsTest {
protected:
    RatingTest() {
        LogInFamily(theo);
        mManager.Add<BookRatingAPIManager>();
    }
    // Runs before the destructor of DetailsTest, so the manager is gone when that one logs the
    // user out.
    ~RatingTest() override { mManager.Destroy(); }

    void FetchAnswer(const std::string& body) {
        SetRules(R"([{"call": "GET side/bookRating/", "body": )" + Json::Write(body) + "}]");
        BookRatingAPIManager::QueryBookRatings();
        RunFrames();
    }

private:
    SceneObject& mManager = SceneObject::Create("Ratings");
};

TEST_F(RatingTest, AnUnreadableAnswerLeavesTheLastOne) {
    // Book 1 comes once with a text id and once with a number, and both mean the same book. The
    // second row replaces the stars but brings no average, so 4.4667 stays and shows as 4.5. The
    // 2.5 stars for book 2 are not whole and count as none.
    FetchAnswer(
        R"([{"bookId": "1", "avgRating": "4.4667", "userRating": "2"}, {"bookId": 1, "userRating": "3"},
                    {"bookId": "2", "userRating": "2.5"}])");
    FetchAnswer("<html>");
    EXPECT_EQ(BookRatingAPIManager::GetAverage("1"), "4.5");
    EXPECT_EQ(BookRatingAPIManager::GetMyStars("1"), 3);
    EXPECT_EQ(BookRatingAPIManager::GetMyStars("2"), 0);
}

TEST_F(RatingTest, ARequestThatWasOvertakenEnds) {
    // The answer waits for a call that is not made in this test, so Theo's request is still open
    // when the user changes.
    SetRules(R"([{"call": "GET side/bookRating/", "after": "GET nothing"}])");
    BookRatingAPIManager::QueryBookRatings();
    HttpClient::Wait(0.1f);
    SwitchUser(ines);
    BookRatingAPIManager::QueryBookRatings();
    while (BookRatingAPIManager::GetMyStars("11") == 0) FrameLoop::RunFrame(0.01f);
    EXPECT_EQ(BookRatingAPIManager::GetMyStars("11"), 4);  // Theo gave five
    EXPECT_FALSE(HttpClient::IsBusy()) << "a service that never answers would hold ever more connections";
}

TEST_F(RatingTest, StarsBelongToTheirUser) {
    FetchAnswer(R"([{"bookId": "1", "avgRating": "4.5", "userRating": "5"}])");
    SwitchUser(ines);
    // The average belongs to the book and survives the switch, while the stars belong to Theo.
    // They are there again when he returns, without another query in the test.
    EXPECT_EQ(BookRatingAPIManager::GetMyStars("1"), 0);
    EXPECT_EQ(BookRatingAPIManager::GetAverage("1"), "4.5");
    SwitchUser(theo);
    EXPECT_EQ(BookRatingAPIManager::GetMyStars("1"), 5);
}

}  // namespace
