/*
 * Drives a scroll view with a finger, the wheel and a scrollbar, and changes the size of its
 * content under it. Press, Move and Release each run a frame, so the view has reacted before the
 * next line reads it. Most checks look at `GetTop()`, how far the content has been pushed up: 0
 * shows its top, and with the fixture's sizes 800 shows its bottom.
 */
#include "TouchTest.h"

#include "ui/Button.h"
#include "ui/ScrollView.h"
#include "ui/Scrollbar.h"

namespace {

// A view of 200 by 200 on content that is as wide and 1000 high.
class ScrollViewTest : public TouchTest {
protected:
    // The members below are built before this body runs, in the order they are declared, so all
    // three can be used here. Hanging the content by its top left corner makes an anchored y of 0
    // mean that its top edge meets that of the view.
    ScrollViewTest() {
        RectTransform& rect = content.GetRect();
        rect.SetAnchors({0, 1}, {0, 1});
        rect.SetPivot({0, 1});
        rect.SetAnchoredPosition({});
        view.SetContent(&rect);
        view.isHorizontal = false;
        Frames();
    }

    float GetTop() const { return content.GetRect().GetAnchoredPosition().y; }

    SceneObject& window = AddPlate("window", root, {0, 0, 200, 200});
    SceneObject& content = AddPlate("content", window, {0, 0, 200, 1000});
    ScrollView& view = window.Add<ScrollView>();
};

}  // namespace

TEST_F(ScrollViewTest, PositionRunsFromBottomToTop) {
    EXPECT_EQ(view.GetNormalizedPosition(), (Vec2{0, 1}));
    view.SetVerticalPosition(0.25f);
    // (1 - 0.25) * (1000 - 200) = 600.
    EXPECT_FLOAT_EQ(GetTop(), 600);
    EXPECT_FLOAT_EQ(view.GetVerticalPosition(), 0.25f);
    // Content of 150 in a view of 200 leaves nothing to scroll, which has to read as the top.
    content.GetRect().SetSizeDelta({200, 150});
    EXPECT_EQ(view.GetNormalizedPosition(), (Vec2{0, 1}));
}

TEST_F(ScrollViewTest, ContentFollowsTheFingerThenGlides) {
    std::vector<float> heard;
    view.onValueChanged.Add(view, [&](Vec2 position) { heard.push_back(position.y); });
    Press({50, 20});
    // This move only starts the drag and isn't added to the content's way: from 40 to 100 makes
    // the 60 expected below.
    Move({50, 40});
    for (float y = 50; y <= 100; y += 10) Move({50, y});
    EXPECT_FLOAT_EQ(GetTop(), 60);
    Release();
    const float atRelease = GetTop();
    Frames(10);
    EXPECT_GT(GetTop(), atRelease + 50);
    Press({50, 50});  // a touch stops it
    const float caught = GetTop();
    Frames(5);
    EXPECT_EQ(GetTop(), caught);
    // Sorted when read backwards: the position may only fall or stay while the content goes up.
    EXPECT_TRUE(std::is_sorted(heard.rbegin(), heard.rend()));
    EXPECT_FLOAT_EQ(heard.back(), view.GetVerticalPosition());
}

TEST_F(ScrollViewTest, ATouchThatStopsItOpensNothing) {
    int clicks = 0;
    auto& cover = AddPlate("cover", content, {0, 0, 200, 1000}).Add<Button>();
    cover.onClick.Add(cover, [&] { ++clicks; });
    Press({50, 20});
    for (float y = 40; y <= 160; y += 20) Move({50, y});
    Release();
    Frames(3);
    // The content still glides here, so this tap is used up by stopping it. The count of 0 also
    // covers the drag, which began on the button.
    Tap({50, 50});
    EXPECT_EQ(clicks, 0);
    Tap({50, 50});
    EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollViewTest, EdgesHoldItBack) {
    const auto pullDown = [&] {
        Press({50, 20});
        Move({50, 40});
        Move({50, 140});
        Move({50, 20});
        // The drag counts from 40, so the finger ends 100 below its start. Content that followed
        // fully would be at -100.
        Move({50, -60});
        const float pulled = GetTop();
        Release();
        Frames(30);
        return pulled;
    };
    const float pulled = pullDown();
    EXPECT_LT(pulled, -20);
    EXPECT_GT(pulled, -100);  // it follows less than the finger moves
    EXPECT_NEAR(GetTop(), 0, 0.01f);
    view.movement = ScrollView::Movement::Clamped;
    EXPECT_NEAR(pullDown(), 0, 0.01f);
}

TEST_F(ScrollViewTest, ContentStaysWhileItIsLaidOutAnew) {
    view.SetVerticalPosition(0);
    // A height of 500 allows no more than 300, yet a single frame of it must not pull the content
    // there, or it would have lost its place once the full height is back.
    for (const float height : {500.0f, 700.0f, 1000.0f, 1000.0f}) {
        content.GetRect().SetSizeDelta({200, height});
        Frames(1);
        EXPECT_EQ(GetTop(), 800);
    }
    // When the lower height lasts, the content does move to its new end, 500 - 200 = 300.
    content.GetRect().SetSizeDelta({200, 500});
    Frames(60);
    EXPECT_FLOAT_EQ(GetTop(), 300);
}

TEST_F(ScrollViewTest, DragAcrossItsDirectionGoesToTheViewAround) {
    ScrollView& outer = root.Add<ScrollView>();
    outer.SetContent(&window.GetRect());
    window.GetRect().SetSizeDelta({4000, 200});
    content.GetRect().SetSizeDelta({4000, 1000});
    Press({150, 100});
    // The first move is sideways, which the inner view can't scroll, so the outer one takes the
    // whole drag. The 50 downwards that follow no longer reach the inner view, and the window
    // moves by 100 - 130 = -30.
    Move({130, 100});
    Move({100, 50});
    EXPECT_EQ(GetTop(), 0);
    EXPECT_FLOAT_EQ(window.GetRect().GetAnchoredPosition().x, -30);
    Release();
}

TEST_F(ScrollViewTest, TheWheelOverARowScrollsThePageAround) {
    SceneObject& row = AddPlate("row", content, {0, 800, 200, 200});
    RectTransform& covers = AddPlate("covers", row, {0, 0, 900, 200}).GetRect();
    auto& sideways = row.Add<ScrollView>();
    sideways.SetContent(&covers);
    sideways.isVertical = false;
    // One step of the wheel is 100 units. The row takes the sideways step; the two vertical ones
    // pass through it to the page.
    Pointer::Scroll({50, 50}, {1, 0});
    Pointer::Scroll({50, 50}, {0, -2});
    Frames();
    EXPECT_FLOAT_EQ(covers.GetAnchoredPosition().x, -100);
    EXPECT_FLOAT_EQ(GetTop(), 200);
}

TEST_F(ScrollViewTest, AScrollbarFollowsAndLeads) {
    SceneObject& track = AddPlate("track", root, {300, 0, 20, 400});
    SceneObject& handle = Add("handle", track, {0, 0});
    auto& bar = track.Add<Scrollbar>();
    // The fields are written through the field table. The casts are unchecked, so the types named
    // in them must be exactly those of the fields.
    const FieldTable& fields = Fields::TableOf(bar);
    *static_cast<Ref<ScrollView>*>(fields.Find("view")->Find(&bar)) = &view;
    *static_cast<Ref<RectTransform>*>(fields.Find("handle")->Find(&bar)) = &handle.GetRect();
    Frames();
    // The view shows 200 of 1000, so the handle takes a fifth of the track, 80 of 400, and stands
    // at its upper end, from 320.
    EXPECT_TRUE(IsNear(handle.GetRect().GetScreenRect(), {300, 320, 20, 80}));
    Press({310, 390});
    Move({310, 370});
    // Unlike the content, the handle counts from the press: 390 - 230 = 160 of the 320 it can
    // travel, half the way, and half of 800 is 400.
    Move({310, 230});
    EXPECT_NEAR(GetTop(), 400, 0.01);
    content.GetRect().SetSizeDelta({200, 150});
    Frames();
    EXPECT_FALSE(handle.IsActive());
}
