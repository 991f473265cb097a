/*
 * Runs the library's shelf queries against the demo's catalogue and compares the resulting ids,
 * joined into one text, with the expected ones. A typical test logs a family in, sets what the
 * queries read (the chosen level, the order of a view, the screen size, a saved row) and then runs
 * a query by its name; a few call the query functions, the condition parser or the promotions
 * reader directly. What is set lives outside the queries, so it has to be in place before the run,
 * and the steps of a test build on each other.
 */
#include "base/SeededChance.h"
#include "device/Device.h"
#include "library/details/BookUserRows.h"
#include "library/next_books/SimilarBooks.h"
#include "library/order/Ordering.h"
#include "library/promotions/PromoCondition.h"
#include "library/promotions/PromoEntity.h"
#include "library/shelves/AssignmentData.h"
#include "library/shelves/ShelfQueries.h"
#include "local_db/LocalData.h"
#include "scene/SceneObject.h"
#include "screens/framework/queries/QueryType.h"
#include "session/ChosenLevels.h"
#include "shelves/ShelvesTest.h"

using enum OrderedView::OrderBy;
using Library = ShelvesTest;

TEST_F(Library, OrdersByWhatItsControlSays) {
    // The last two books lack a date, and the last one a title too. Undated books count as the
    // oldest, and e stays before none in both date orders, as it does here. By title, É falls
    // between b and Z, and the missing title comes first when ascending. FreeFirst puts z in front
    // and the rest by title.
    const Records<Model::Book> books{
        ReadBook(R"({"id": "b", "title": "banana", "publishedAt": "2025-01-01T00:00:00Z"})"),
        ReadBook(R"({"id": "z", "title": "Zebra", "isFree": true, "publishedAt": "2026-01-01T00:00:00Z"})"),
        ReadBook(R"({"id": "e", "title": "Éclair"})"), ReadBook(R"({"id": "none"})")};
    auto& view = SceneObject::Create("Order").Add<OrderedView>();
    const std::pair<OrderedView::OrderBy, const char*> cases[] = {{PublishedDateDesc, "z b e none"},
                                                                  {PublishedDateAsc, "e none b z"},
                                                                  {TitleAsc, "none b e z"},
                                                                  {TitleDesc, "z e b none"},
                                                                  {FreeFirst, "z none b e"}};
    for (const auto& [order, ids] : cases) {
        // OrderResult isn't handed the view, yet its result follows this field, so it is set
        // before each call.
        view.orderedBy = order;
        EXPECT_EQ(GetIds(*Query::MakeShelf(Query::OrderResult(books, OrderedView::ScreenType::Library))),
                  ids);
    }
    // The loop has left the view at FreeFirst, which doesn't carry over to the search screen.
    EXPECT_EQ(OrderedView::GetOrderByScreenType(OrderedView::ScreenType::Search), PublishedDateDesc);

    view.orderedBy = TitleAsc;
    ChosenLevels::library.Set("805");
    // Eight characters are three ids of two digits with the blanks between them.
    EXPECT_EQ(GetIds(*Run("ShelfAll")).substr(0, 8),
              "15 20 42");  // the featured one, then books among playlists
    LogInFamily(theo);
    EXPECT_EQ(GetIds(*Run("ShelfFavourites")), "11 19");
    view.orderedBy = TitleDesc;
    EXPECT_EQ(GetIds(*Run("ShelfFavourites")), "19 11");
    view.Destroy();
}

TEST_F(Library, WhenABookGoesTheOthersKeepTheirRandomOrder) {
    auto books = LocalData::bookTable().GetAll();
    // The books are captured by reference, so the erasure below reaches the second shuffle with
    // seed 1. The chance isn't passed on: it works by being alive during the return expression, so
    // it needs a name; an unnamed one would be gone before the shuffle.
    const auto shuffle = [&](std::uint64_t seed) {
        const SeededChance chance(seed);
        return GetIds(*Query::MakeShelf(Query::ShuffleBooks(books)));
    };
    std::string order = shuffle(1);
    EXPECT_NE(order, shuffle(2));
    const std::string first = books.front()->GetId();
    books.erase(books.begin());
    // The blanks around both texts keep an id from matching inside a longer one, and they make the
    // position found in the padded text that of the id in the order. In "20 11 15" the text " 11 "
    // is found at 3, and three characters go, which leaves "20 15".
    order.replace((" " + order + " ").find(" " + first + " "), first.size() + 1, "");
    EXPECT_EQ(shuffle(1), order);
}

TEST_F(Library, EachTabHasItsBooksAtTheChildsLevel) {
    LogInFamily(theo);
    // The level is taken from the user, so this comes after the login.
    ChosenLevels::library.FollowUser();
    const std::pair<const char*, const char*> cases[] = {
        {"ShelfNew", "16 20"},           {"ShelfPopular", "11 12"},    {"ShelfInterests", "12 16 20"},
        {"ShelfPlaylists", "42 43"},     {"ShelfFavourites", "11 19"}, {"ShelfContinue", "12 15 20"},
        {"ShelfMyBooks", "12 20 21 42"}, {"ShelfAvailableOffline", ""}};
    for (const auto& [query, ids] : cases) {
        const auto shelf = Run(query);
        EXPECT_EQ(GetSortedIds(*shelf), ids) << query;
        // ShelfAvailableOffline is the one case expected to be empty, so the flag must be true
        // there and false for the others.
        EXPECT_EQ(shelf->GetPropertyValue<bool>("hasNoBookText"), shelf->items.empty()) << query;
    }

    const auto own = Run("BSScreenShelves");
    EXPECT_EQ(own->items.size(), 5u);
    EXPECT_EQ(GetIds(*own->items.at(0)), "18");
    const auto picked = Query::GetRecommendedCountedBooksShelf(4);
    // Just the first place is certain; the others are compared sorted.
    EXPECT_EQ(GetIds(*picked).substr(0, 2), "12");  // it has both of his topics
    EXPECT_EQ(GetSortedIds(*picked), "12 15 16 20");
}

TEST_F(Library, MyBooksPromisesBooksOnlyUntilThereAreSome) {
    LogInFamily(mila);
    const auto isPromising = [&] { return Run("ShelfMyBooks")->GetPropertyValue<bool>("hasNoBookText"); };
    EXPECT_FALSE(isPromising()) << "her parent has recommended one";
    auto row = CopyBookUserData("14", mila);
    // With this flag off and the row saved, nothing is left on her shelf, so the next run turns
    // the answer from false to true.
    row.parentRecommended = false;
    LocalData::bookUserDataTable().Save(row);
    EXPECT_TRUE(isPromising());
}

// The Puddle (14) is what The Other Sock (11) leads to, and Robin has recommended 18.
TEST_F(Library, AHiddenBookIsOfferedNowhere) {
    LogInFamily(theo);
    const auto level = std::make_shared<Model::Term>();
    level->id = "801";
    ChangeChild(theo, [&](Model::Child& child) { child.hiddenLevels = Records<Model::Term>{level}; });
    // One fewer than the five shelves theo gets without hidden levels: 18 stood alone on the first
    // of them, and it is among the hidden books below.
    EXPECT_EQ(Run("BSScreenShelves")->items.size(), 4u);

    const Lines hidden{"13", "14", "17", "18", "22"};
    const std::pair<const char*, QueryParams> cases[] = {
        {"BookRecommend", {{"bookId", "11"}}},
        {"BadgeWithBook", {{"badgeId", "71"}}},
    };
    for (const auto& book : SimilarBooks::Find("11", 3))
        EXPECT_EQ(std::ranges::count(hidden, book->GetId()), 0);
    for (const auto& [query, params] : cases) {
        // ShelvesTest has a Run of its own, which hides the one that takes parameters, hence the
        // qualified name.
        for (const std::string& id : Column(DemoTest::Run<UIModel>(query, params), "id"))
            EXPECT_EQ(std::ranges::count(hidden, id), 0) << query << " offers " << id;
    }
}

TEST_F(Library, TheLevelIsDecidedAnewForEachUserAndKeptForTheSame) {
    // This must be a reference; a copy would leave the level that the queries read unchanged.
    ChosenLevel& level = ChosenLevels::library;
    const auto enterAs = [&](const std::string& user) {
        SwitchUser(user);
        level.FollowUser();
        return level.Get();
    };
    LogInFamily(theo);
    EXPECT_EQ(enterAs(theo), "803");
    // A choice lasts while the same user is followed: theo keeps 801 on entering again, but once
    // ines and robin have been followed he is back at 803.
    level.Set("801");
    EXPECT_EQ(enterAs(theo), "801");
    EXPECT_EQ(enterAs(ines), "806");
    EXPECT_EQ(enterAs(robin), "");
    EXPECT_EQ(enterAs(theo), "803");
    ChosenLevels::search.FollowUser();
    EXPECT_EQ(ChosenLevels::search.Get(), "") << "a search finds books of all levels";

    // On the phone's screen the list keeps its own order; on the tablet's the current level, 803,
    // moves to the front. Fifteen characters are four entries with their blanks.
    Device::Get().screenSize = {2400, 1080};
    EXPECT_EQ(GetIds(*Run("LevelSelector")).substr(0, 15), "All 801 802 803");
    Device::Get().screenSize = {2048, 1536};
    EXPECT_EQ(GetIds(*Run("LevelSelector")).substr(0, 15), "803 All 801 802");

    level.Set("a level that is gone");
    EXPECT_EQ(level.Get(), "");
    // A book without terms counts as one of level 801, and of no higher one such as 802.
    EXPECT_TRUE(LevelFilter("801").Accepts({}));
    EXPECT_FALSE(LevelFilter("802").Accepts({}));
}

TEST_F(Library, TheNearestDeadlineWins) {
    // Book 21 has two messages, of which the nearer counts. The one for 12 is past its date, so it
    // must not hide the new assignment.
    GiveMessages(theo, {{"book://21?exp=2026-03-14"},
                        {"book://21?exp=2026-03-30"},
                        {"book://20?exp=2026-03-30"},
                        {"book://12?exp=2026-02-20"}});
    LogInFamily(theo);
    const auto shelf = Run("ShelfMyBooks");
    EXPECT_EQ(GetTile(*shelf, "21").assignedDaysDeadline,
              "Mar. 14.");  // the message, before the record's ten days
    EXPECT_EQ(GetTile(*shelf, "20").assignedDaysRemaining, "3d");  // the record, before the message
    EXPECT_TRUE(GetTile(*shelf, "20").deadlineNear);
    EXPECT_EQ(GetTile(*shelf, "12").assignedDaysRemaining, "1d");  // assigned anew after a missed one
    EXPECT_TRUE(GetTile(*shelf, "42").deadlineDistant);
    // The same book had three days left on the shelf above; with false as the second argument it
    // reports none.
    EXPECT_EQ(Query::GetAssignmentData("20", false).assignedDaysRemaining, "");
}

TEST_F(Library, ATabletWithLittleMemoryGetsFiveSlidesAndAPhoneNone) {
    // The phone gets no slides even with 8000 megabytes, so the screen decides before the memory
    // does. On a tablet, 2000 megabytes cut the nine slides to five.
    const std::tuple<Vec2, int, std::size_t> cases[] = {
        {{2400, 1080}, 8000, 0}, {{2048, 1536}, 2000, 5}, {{2048, 1536}, 8000, 9}};
    for (const auto& [screen, memory, count] : cases) {
        Device::Get().screenSize = screen;
        Device::Get().memoryMegabytes = memory;
        EXPECT_EQ(Run("LibraryScreenSlideshow")->items.size(), count);
    }
}

TEST_F(Library, APromotionsConditionHoldsOnlyWhenItCanBeRead) {
    LogInFamily(robin);
    for (const char* holds : {"Always", "true", "Parent && !Teacher", "!(Child || Never)",
                              "Lang == 0 && OnIosOrAndroid", "Lang != 5", "Registered == true"})
        EXPECT_TRUE(ParseCondition(holds)) << holds;
    // A condition that reads well but is false for robin, such as "Child", ends like one that
    // can't be read. "Never, Always" must not pass by its last part, nor "0/0" as something other
    // than zero.
    for (const char* fails : {"", " ", "!Registered", "Child", "Lang = 5", "Never, Always", "abs(1)", "_pi",
                              "Nobody", "Always &&", "0/0"})
        EXPECT_FALSE(ParseCondition(fails)) << fails;
}

TEST_F(Library, APromotionThatCantBeReadLeavesTheOthers) {
    EXPECT_FALSE(ReadPromoList("{"));
    // The start "soon" is no date, so the first entry is dropped and the second remains.
    const auto list = ReadPromoList(
        R"({"promos": [{"start": "soon"}, {"title": "Hi", "buttonText": ["Go"], "buttonLink": ["app://login", ""]}]})");
    // An assertion that ends the test, as front() below needs an entry.
    ASSERT_EQ(list.value().size(), 1u);

    list->front()->currentCheck = 1;
    QueryParams params{{"promoToDisplay", list->front()}};
    const auto window = QueryType::Find("PopupPromo")->Run(params);
    EXPECT_EQ(window->GetPropertyValue<std::string>("buttonText"), "Go");
    EXPECT_EQ(window->GetPropertyValue<std::string>("buttonLink"), "app://close");
}
