/*
 * Checks lists in a scroll view: where rows stand, how items are reused while scrolling, which
 * rows a refresh touches and how further rows are revealed. Items made by OpenList carry a
 * RowWitness, which adds its row to one shared list. That list gathers everything since it was
 * last taken, so a test empties it before the step it wants to measure.
 */
#include <set>

#include "ListTest.h"
#include "scene/ComponentType.h"
#include "screens/framework/lists/FlexListPresenter.h"
#include "screens/framework/lists/LazyListPresenter.h"
#include "screens/framework/lists/MoreItemPresenter.h"
#include "screens/layout/MobileOverride.h"
#include "ui/ScrollView.h"

namespace {

// Tells which rows were refreshed.
struct RowWitness : Presenter {
    static inline std::vector<int> refreshed;
    Binding<> field;

    RowWitness() { field.Parse("Covers[1]"); }
    const PresenterPropertyProperty& GetSourceProperty() const override { return field; }
    // The first index is the row in the list; at() would throw for a witness that stands outside a
    // list.
    void UIRefreshDerived() override { refreshed.push_back(listIndexes.at(0)); }
};
REGISTER_COMPONENT(RowWitness);

class LongListTest : public ListTest {
protected:
    using Rows = std::vector<int>;

    void OpenList(const std::string& content) {
        RowWitness::refreshed.clear();
        Open(Scrolled(content), "<object name='Witness'><RowWitness/></object>");
    }
    // The content starts with no height and hangs from the upper edge, so it grows downwards; that
    // of Wide starts with no width and grows to the right.
    static std::string Tall(const std::string& inside) {
        return "<object name='Content' anchor='0 1 1 1' pivot='0 1' size='0 0'>" + inside + "</object>";
    }
    static std::string Wide(const std::string& inside) {
        return "<object name='Content' anchor='0 0 0 1' pivot='0 1' size='0 0'>" + inside + "</object>";
    }
    static std::string List(const std::string& kind) {
        return "<" + kind + " field='Covers' listItemTemplate='Item'/>";
    }

    void ScrollBy(Vec2 way) {
        // A positive y moves the content up and so shows later rows; for a line it takes a
        // negative x. The frame afterwards lets the list follow.
        RectTransform& content = *Get<ScrollView>().GetContent();
        content.SetAnchoredPosition(content.GetAnchoredPosition() + way);
        FrameLoop::RunFrame(0);
    }
    // From the screen's upper left corner.
    Rect GetPlace(int row) const {
        // A row without an item gives an empty rectangle, so a comparison with a real place fails
        // instead of crashing.
        const Rect rect = FindItem(row) ? FindItem(row)->GetRect().GetScreenRect() : Rect();
        // Screen rectangles count y from the bottom. The fixed 500 is the usual height, so this
        // holds only while the screen has it.
        return {rect.x, 500 - rect.Top(), rect.width, rect.height};
    }
    static Rows TakeRefreshed() { return std::exchange(RowWitness::refreshed, {}); }
};

TEST_F(LongListTest, EachCoverDropsIntoTheShortestColumn) {
    AddCovers(1, {300, 400});
    // Covers without a size take the default of 300 x 100 set on the list.
    AddCovers(4);
    OpenList(Tall(List("FlexListPresenter defaultWidth='300' defaultHeight='100'")));
    // Three columns of 300 leave 100 of the width, shared as four gaps of 25. After row 2 the
    // columns reach 400, 100 and 100: row 3 takes the left one of the two equal ones, and row 4
    // the last, since the middle one has grown to 200.
    const Rect places[] = {{25, 0, 300, 400},
                           {350, 0, 300, 100},
                           {675, 0, 300, 100},
                           {350, 100, 300, 100},
                           {675, 100, 300, 100}};
    for (int row = 0; row < 5; ++row) EXPECT_TRUE(IsNear(GetPlace(row), places[row])) << row;
    EXPECT_EQ(Get<FlexListPresenter>().GetRect().GetHeight(), 400);

    // First a screen narrower than one cover, then one for two columns. There rows 1 to 4 all go
    // below each other on the right, as the left column is 400 high, and row 4 starts at 300.
    for (const float width : {200.0f, 600.0f}) {
        Device::Get().SetScreen({width, 500});
        FrameLoop::RunFrame(0);
    }
    EXPECT_TRUE(IsNear(GetPlace(4), {300, 300, 300, 100}));

    shelf->items.clear();
    screen->UIRefresh();
    FrameLoop::RunFrame(0);
    EXPECT_EQ(Get<FlexListPresenter>().GetRect().GetHeight(), 0);
}

TEST_F(LongListTest, CoversShrinkSoonerThanLoseAColumn) {
    AddCovers(5, {300, 600});
    OpenList(Tall(List("FlexListPresenter minColumns='4'")));
    // Four columns of 300 would need 1200. Each gets 1000 / 4 = 250, and the height shrinks in
    // proportion from 600 to 500.
    EXPECT_TRUE(IsNear(GetPlace(3), {750, 0, 250, 500}));
}

TEST_F(LongListTest, ALayoutRefreshReturnsAListToItsTopOnTabletsOnly) {
    AddCovers(100);
    OpenList(Tall(List("LazyListPresenter") + "<MobileLazyList/>"));
    ScrollBy({0, 800});
    Get<MobileOverride>().ApplyMobileView();
    // After scrolling by 800 row 10 stands at the upper edge, and the mobile view leaves it there.
    // Position 1 below is the top of the scroll view.
    EXPECT_EQ(GetPlace(10).y, 0);
    Get<MobileOverride>().ApplyTabletView();
    EXPECT_EQ(Get<ScrollView>().GetVerticalPosition(), 1);
}

TEST_F(LongListTest, WhatIsSeenAlwaysHasAnItemHoweverUnevenTheRows) {
    AddCovers(100, {500, 400});
    AddCovers(100, {500, 200});
    OpenList(
        Tall("<VerticalLayout controlsWidth='true' expandsWidth='true'/><SizeFitter verticalFit='Preferred'/>"
             "<object name='Banner'><LayoutElement preferredHeight='2000'/></object>"
             "<object name='List'>" +
             List("FlexListPresenter maxItems='12'") + "</object>"));
    const auto items = Get<ListPresenter>().childPresenters;
    ASSERT_EQ(items.size(), 12u);
    // Adds up the part of each item's height inside the window. Two columns without a hole give
    // twice the window's height.
    const auto getCovered = [this](float height) {
        float covered = 0;
        for (const auto& item : Get<ListPresenter>().childPresenters) {
            const Rect rect = item->GetRect().GetScreenRect();
            covered += std::max(0.0f, std::min(rect.Top(), height) - std::max(rect.y, 0.0f));
        }
        return covered;
    };
    ScrollBy({0, 2000});
    // The steps add up to 29400. With the 2000 for the banner the window ends at 31900, just
    // inside the 32000 of banner and list.
    for (int step = 0; step < 200; ++step) {
        ScrollBy({0, 147});
        ASSERT_NEAR(getCovered(500), 2 * 500, 0.1f) << step;
    }
    // The same twelve items served all the rows, and as the counts below show, each row was
    // refreshed just once on the way.
    EXPECT_EQ(Get<ListPresenter>().childPresenters, items);
    const Rows refreshed = TakeRefreshed();
    EXPECT_EQ(refreshed.size(), 200u);
    EXPECT_EQ(std::set(refreshed.begin(), refreshed.end()).size(), 200u);

    // The window now shows rows of 200, so two columns need at least 30 items. What is seen must
    // be covered even though maxItems is 12.
    Device::Get().SetScreen({1000, 3000});  // an upright monitor
    ScrollBy({0, -9000});
    // Moves nothing; it only runs one more frame.
    ScrollBy({0, 0});
    EXPECT_NEAR(getCovered(3000), 2 * 3000, 0.1f);
}

TEST_F(LongListTest, ARefreshKeepsTheScrollPositionAndEachItemItsRow) {
    AddCovers(100, {1000, 500});
    OpenList(Tall(List("FlexListPresenter maxItems='3'")));
    ScrollBy({0, 50 * 500});
    const SceneObject* seen = FindItem(50);
    TakeRefreshed();
    screen->UIRefresh();
    FrameLoop::RunFrame(0);
    // The order is that of the items, not of the rows: 51, 49 and 50 leave 0, 1 and 2 when divided
    // by 3, so each of the three items took over rows in steps of three.
    EXPECT_EQ(TakeRefreshed(), (Rows{51, 49, 50}));
    EXPECT_EQ(FindItem(50), seen);
    EXPECT_TRUE(IsNear(GetPlace(50), {0, 0, 1000, 500}));

    // The scroll position now lies far behind the end; the refresh must still come back to the two
    // rows left and touch no third.
    shelf->items.resize(2);
    screen->UIRefresh();
    EXPECT_EQ(TakeRefreshed(), (Rows{0, 1}));
}

TEST_F(LongListTest, AListStartsAtItsTopAfterAnotherOfItsKindWasBuilt) {
    AddCovers(100, {1000, 500});
    OpenList(Tall(List("FlexListPresenter")) + "<object name='Other' size='1000 0'>" +
             List("FlexListPresenter") + "</object>");
    ScrollBy({0, 25000});
    screen->UIRefresh();
    // With a second list built after it, the refresh takes the first back to row 0, unlike the
    // single list in the test before.
    EXPECT_TRUE(IsNear(GetPlace(0), {0, 0, 1000, 500}));

    ScrollBy({0, 25000});
    // A new model replaces the old one, so the added cover reaches the screen only when the query
    // is asked again. ShowNews does that and keeps row 50 in its place.
    shelf = std::make_shared<UIModel>(*shelf);
    AddCovers(1, {1000, 500});
    screen->ShowNews();
    EXPECT_EQ(std::ssize(Get<ListPresenter>().listItems), 101);
    EXPECT_TRUE(IsNear(GetPlace(50), {0, 0, 1000, 500}));
}

TEST_F(LongListTest, CellsStandInAGridOrALine) {
    AddCovers(11);
    struct Case {
        std::string settings;
        int row;
        Vec2 place;
        float length;
    };
    const std::string line = "isLine='true' repairLineReverse='true' ";
    // With 4 columns row 9 is in the third line, at y 200, and 11 covers need 3 lines or 300. A
    // column count of 0 works as 1. A line without repairLineReverse counts from its far end: row
    // 2 starts at 2200 - 3 * 200 = 1600.
    for (const Case& each : {Case{"colCount='4'", 9, {280, 200}, 300},
                             {"colCount='2'", 3, {400, 100}, 600},
                             {"colCount='0'", 2, {100, 200}, 1100},
                             {line + "colCount='1'", 2, {400, 0}, 2200},
                             {line + "colCount='2'", 3, {200, 200}, 1200},
                             {"isLine='true' colCount='1'", 2, {1600, 0}, 2200}}) {
        const std::string list = List("LazyListPresenter cellSize='200 100' " + each.settings);
        OpenList(each.settings.starts_with("isLine") ? Wide(list) : Tall(list));
        EXPECT_TRUE(IsNear(GetPlace(each.row), {each.place.x, each.place.y, 200, 100})) << each.settings;
        EXPECT_EQ(Get<LazyListPresenter>().GetLength(), each.length) << each.settings;
    }
}

TEST_F(LongListTest, ALineRecyclesInEitherDirection) {
    AddCovers(100);
    // Running the other way, row 99 stands at the left edge; 50 cells further on it is row 99 - 50
    // = 49.
    for (const auto& [isRightward, first, later] : {std::tuple{"true", 0, 50}, {"false", 99, 49}}) {
        OpenList(Wide(List(std::string("LazyListPresenter isLine='true' colCount='1' maxItems='5' "
                                       "repairLineReverse='") +
                           isRightward + "'")));
        EXPECT_TRUE(IsNear(GetPlace(first), {0, 0, 400, 400}));
        ScrollBy({-50 * 400, 0});
        EXPECT_TRUE(IsNear(GetPlace(later), {0, 0, 400, 400}));
    }
}

TEST_F(LongListTest, AButtonRevealsMoreItems) {
    AddCovers(9);
    OpenList(
        Tall(List("ListPresenter") + "<object name='More'><MoreItemPresenter moreButton='More'/></object>"));
    auto& more = Get<MoreItemPresenter>();
    // The second round starts from a refresh, which must hide the ninth row again and bring the
    // button back.
    for (int round = 0; round < 2; ++round) {
        EXPECT_EQ(TakeRefreshed().size(), 8u);
        EXPECT_FALSE(FindItem(8)->IsActive());
        EXPECT_TRUE(more.GetObject().IsActive());
        // Index 9 puts the button behind all nine items, the hidden one included.
        EXPECT_EQ(more.GetObject().GetSiblingIndex(), 9u);
        more.LoadMoreItem();
        EXPECT_EQ(TakeRefreshed(), Rows{8});
        EXPECT_TRUE(FindItem(8)->IsActive());
        EXPECT_FALSE(more.GetObject().IsActive());
        screen->UIRefresh();
    }
}

TEST_F(LongListTest, ScrollingNearTheEndRevealsMoreItems) {
    AddCovers(30);
    // Each threshold is the last position that reveals nothing. Vertically the end is at 3000 -
    // 500 = 2500, so 2300 leaves 200 and 2450 leaves the 50 given as tolerance; sideways 500 of
    // 2000 remain.
    for (const auto& [settings, threshold] : {std::pair{"horizontal='true'", Vec2{-1500, 0}},
                                              {"horizontal='false'", {0, 2300}},
                                              {"horizontal='false' verticalTolerance='50'", {0, 2450}}}) {
        OpenList("<object name='Content' anchor='0 1' pivot='0 1' size='3000 3000'>" + List("ListPresenter") +
                 "<object><MoreItemPresenter content='Content' scrollRect='View' " + settings +
                 "/></object></object>");
        TakeRefreshed();
        ScrollBy(threshold);
        EXPECT_EQ(TakeRefreshed(), Rows()) << settings;
        // One step further along both axes, so that it counts whichever direction the case
        // watches.
        ScrollBy({-1, 1});
        EXPECT_EQ(TakeRefreshed(), (Rows{8, 9, 10, 11})) << settings;
    }
}

TEST_F(LongListTest, AnImageStackListRevealsItselfOneItemAFrame) {
    AddCovers(45);
    OpenList(Tall(List("ListPresenter") + "<ImageStackListPresenter/>"));
    server.RunFrames(4);
    // A refresh fills 20 rows at once, as seen below, and the rest follow singly: after these four
    // frames it is 23. The later 28 frames are enough for the 25 still hidden.
    EXPECT_EQ(TakeRefreshed().size(), 23u);
    screen->UIRefresh();
    EXPECT_EQ(TakeRefreshed().size(), 20u);
    EXPECT_FALSE(FindItem(20)->IsActive());
    server.RunFrames(28);
    EXPECT_EQ(TakeRefreshed().size(), 25u);
    EXPECT_TRUE(FindItem(44)->IsActive());
}

}  // namespace
