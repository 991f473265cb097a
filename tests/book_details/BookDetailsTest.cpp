/*
 * Checks what the screens about one book show, and how marks, recommendations and rewards depend
 * on the person signed in. A test signs in the demo family, runs queries by name through Ask and
 * reads the model that comes back. After a change it asks again instead of looking at the old
 * model. Switching between Robin, who is no child, and a child shows what each of them may see and
 * change.
 */
#include "screens/models/books/BookDetails.h"

#include "book_details/DetailsTest.h"
#include "collections/aggregates/BookPlaylistsCache.h"
#include "library/details/BookUserRows.h"
#include "screens/models/books/BookRewards.h"
#include "screens/models/books/Recommend.h"

namespace {

class BookDetailsTest : public DetailsTest {
protected:
    static auto Details(const std::string& id) {
        return Ask<ScreenModel::BookDetails>("BookDetails", {{"bookId", id}});
    }
    // The first flag is Mila's and the second Theo's.
    static std::vector<bool> GetRecommended(const std::string& id) {
        return Column<bool>(*Ask<ScreenModel::Recommend>("Recommend", {{"bookId", id}}), "selected");
    }
};

TEST_F(BookDetailsTest, TellsWhatThereIsOfABook) {
    // Book 1 has the levels 803 and 802 and shows the lower one, and 902 gives A2. Its 125.7
    // seconds lose their fraction and become 02:05. The 6000 seconds of book 2 stay 100 minutes
    // instead of turning into hours, and its lexile score of 0 shows as nothing. Book 3 has no
    // terms and an unreadable date, yet it counts as level 1 and readable.
    Serve({{"v2/books", R"(
        {"id": 1, "terms": [803, 802, 902], "narrationTime": 125.7, "lexileScore": 850, "author": "A", "illustratorName": "B"},
        {"id": 2, "terms": [809], "narrationTime": 6000, "lexileScore": 0, "type": "flashcard", "badges": {"id": 999}},
        {"id": 3, "publishedAt": "some day"})"}});
    LogInFamily(robin);
    const auto facts = [](const std::string& id) {
        const auto book = Details(id);
        return Lines{book->level, book->lexileLevel, book->cefrLevel, book->readTime, book->credits};
    };
    EXPECT_EQ(facts("1"), Lines({"Level 2", "850L", "A2", "02:05", "Story by A, pictures by B"}));
    EXPECT_EQ(facts("2"), Lines({"Level 9", "", "", "100:00", ""}));
    EXPECT_EQ(facts("3"), Lines({"Level 1", "", "", "00:00", ""}));
    // The flashcard has a formatted time all the same, so a screen must go by this flag and not by
    // the text.
    EXPECT_FALSE(Details("2")->hasReadTime);
    EXPECT_TRUE(Details("2")->hasBadge);
    EXPECT_TRUE(Details("3")->readable);
    // Book 4 is on the whitelist that Serve builds, but not among the books.
    EXPECT_FALSE(Details("4")->readable);
}

TEST_F(BookDetailsTest, OnlyAChildHasMarks) {
    LogInFamily(theo);
    EXPECT_TRUE(Details("11")->hasReadSign && Details("11")->isFavourite && Details("11")->badgeClaimed);
    EXPECT_TRUE(Details("12")->hasAssignedDaysDeadline && Details("12")->deadlineLate);

    SwapFavourite("14");
    EXPECT_TRUE(Details("14")->isFavourite);
    SwapFavourite("14");
    SwapReadLater("14");
    // Swapping twice leaves a record that says false, not a missing record.
    EXPECT_EQ(FindBookUserData("14", theo)->favourite, false);
    EXPECT_TRUE(Details("14")->isReadLater);
    TakeWhole();

    SwitchUser(robin);
    // Robin's swap must not create a record, so there is nothing to show afterwards either.
    SwapFavourite("11");
    EXPECT_FALSE(FindBookUserData("11", robin));
    EXPECT_FALSE(Details("11")->hasReadSign || Details("11")->isFavourite || Details("11")->badgeClaimed);
    EXPECT_EQ(Details("12")->learningMaterialLink, "");
}

TEST_F(BookDetailsTest, RecommendingTakesItBackFromThoseNotChosen) {
    LogInFamily(robin);
    const auto recommend = [](const Value& selection) {
        Ask<UIModel>("RecommendReq", {{"bookId", "21"}, {"userIdSelections", selection}});
        return GetRecommended("21");
    };
    // 77 is nobody in the family and is passed over, without an extra row.
    EXPECT_EQ(recommend(QueryParams::ListOf({theo, "77"})), std::vector({false, true, false}));
    // Someone who was not chosen does not get a record just to say so.
    EXPECT_FALSE(FindBookUserData("21", mila));
    EXPECT_EQ(recommend(QueryParams::ListOf({mila})), std::vector({true, false, false}));
    EXPECT_EQ(recommend(Value()), std::vector({true, false, false}));  // no list is not an empty one
    EXPECT_EQ(recommend(QueryParams::ListOf({})), std::vector({false, false, false}));

    SwitchUser(theo);
    // A child has nobody to recommend a book to, so there are no rows.
    EXPECT_TRUE(GetRecommended("21").empty());
}

// Theo and Ines have read this book, perhaps on a device of their own a moment ago.
TEST_F(BookDetailsTest, RecommendingWritesOnlyToThoseForWhomItChangesSomething) {
    LogInFamily(robin);
    TakeWhole();
    Ask<UIModel>("RecommendReq", {{"bookId", "12"}, {"userIdSelections", QueryParams::ListOf({mila})}});
    // Gives the requests time to go out before they are counted.
    RunFrames();
    Lines written;
    for (const Sent& sent : TakeWhole()) written.push_back(sent.method + " " + sent.target);
    // Nothing changes for Theo and Ines, so writing their records could only put an older state
    // over a newer one.
    EXPECT_EQ(written, Lines{"PUT /api/mobile/child/11/bookUserData/12"});
}

TEST_F(BookDetailsTest, RewardsAreForAChildWhoHasNotHadThem) {
    LogInFamily(theo);
    // Called after signing in, so that playlist 42 is known when the rewards are asked for.
    BookPlaylistsCache::Update();
    const auto rewards = [](bool isClaimed) {
        return Ask<ScreenModel::BookRewards>("BookRewards", {{"bookId", "11"},
                                                             {"bookPlaylistsId", "42"},
                                                             {"rewardsShown", true},
                                                             {"rewardsShownPlaylist", true},
                                                             {"alreadyClaimed", isClaimed}});
    };
    // The query asks for the rewards in every case here. The model still refuses them once they
    // were claimed, or when Robin is the one asking.
    EXPECT_TRUE(rewards(false)->rewardsShown);
    EXPECT_EQ(rewards(false)->earnedTokens, "20x");
    EXPECT_TRUE(rewards(false)->hasBadge);
    EXPECT_EQ(rewards(false)->badgeTitle, "Sock finder");
    EXPECT_TRUE(rewards(false)->hasPlaylistBadge);
    EXPECT_FALSE(rewards(true)->rewardsShown);
    SwitchUser(robin);
    EXPECT_FALSE(rewards(false)->rewardsShown);
}

TEST_F(BookDetailsTest, NoEmptyCardTakesThePlaceOfABadge) {
    // Book 11 has a badge in the test above. With an empty list of badges there is none to show
    // for it, and playlist 7 comes without one, so neither card may appear.
    Serve({{"badges", ""}, {"bookPlaylists", R"({"id": 7, "books": [11]})"}});
    LogInFamily(theo);
    BookPlaylistsCache::Update();
    const auto rewards = Ask<ScreenModel::BookRewards>(
        "BookRewards", {{"bookId", "11"}, {"bookPlaylistsId", "7"}, {"rewardsShownPlaylist", true}});
    EXPECT_FALSE(rewards->hasBadge);
    EXPECT_FALSE(rewards->hasPlaylistBadge);
}

}  // namespace
