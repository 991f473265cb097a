/*
 * Checks how a rectangle's place on the screen follows from its anchors, pivot, size and position
 * and from all that lies above it. Most expectations are worked out by hand on a screen of 1000 by
 * 500 with y growing upwards. Rectangles are read between the changes on purpose: a value that has
 * been worked out once must not outlive the next change.
 */
#include "UiTest.h"

namespace {

using RectTransformTest = UiTest;

TEST_F(RectTransformTest, FollowsAnchorsPivotAndParent) {
    struct Case {
        Vec2 anchorMin, anchorMax, pivot, sizeDelta, position;
        Rect expected;  // on a parent of 400 x 200 whose lower left corner is at (300, 150)
    };
    // In the fourth case the anchors span the upper edge, so the width is 400 - 80 = 320. The
    // pivot lies at the middle of that edge, 60 lower, at (500, 290), which puts the lower left
    // corner at (340, 200).
    const Case cases[] = {
        {{0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {100, 50}, {10, 0}, {460, 225, 100, 50}},
        {{0, 1}, {0, 1}, {0, 1}, {100, 50}, {20, -10}, {320, 290, 100, 50}},
        {{0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {0, 0}, {300, 150, 400, 200}},
        {{0, 1}, {1, 1}, {0.5f, 1}, {-80, 90}, {0, -60}, {340, 200, 320, 90}},
        {{0.25f, 0}, {0.75f, 0}, {0, 0}, {20, 30}, {0, 5}, {400, 155, 220, 30}},
    };
    RectTransform& parent = Add("Parent", root, {400, 200}).GetRect();
    for (bool isActive : {true, false}) {
        parent.GetObject().SetActive(isActive);
        for (const Case& each : cases) {
            RectTransform& rect = Add("Child", parent.GetObject()).GetRect();
            rect.SetAnchors(each.anchorMin, each.anchorMax);
            rect.SetPivot(each.pivot);
            rect.SetSizeDelta(each.sizeDelta);
            rect.SetAnchoredPosition(each.position);
            EXPECT_TRUE(IsNear(rect.GetScreenRect(), each.expected));

            const Vec2 min = rect.GetOffsetMin();
            const Vec2 max = rect.GetOffsetMax();
            // Moves the rectangle away and back. Giving each setter what its getter returned must
            // then change nothing.
            rect.SetOffsets({1, 2}, {3, 4});
            rect.SetOffsets(min, max);
            rect.SetLocalPosition(rect.GetLocalPosition());
            rect.SetSize(rect.GetSize());
            EXPECT_TRUE(IsNear(rect.GetScreenRect(), each.expected));
        }
    }
}

TEST_F(RectTransformTest, ChangesAboveReachAllBelow) {
    SceneObject& panel = Add("Panel", root, {200, 100});
    SceneObject& inner = Add("Inner", panel, {});
    SceneObject& mark = Add("Mark", inner, {10, 10});
    inner.GetRect().SetAnchors({0, 0}, {1, 1});
    mark.GetRect().SetAnchors({1, 1}, {1, 1});
    EXPECT_TRUE(IsNear(mark.GetRect().GetPosition(), {600, 300}));

    panel.GetRect().SetSize({400, 200});
    EXPECT_TRUE(IsNear(mark.GetRect().GetPosition(), {700, 350}));
    panel.GetRect().SetScale({0.5f, 0.5f});
    // The mark sits on the panel's upper right corner. At half scale this is (100, 50) from the
    // centre at (500, 250).
    EXPECT_TRUE(IsNear(mark.GetRect().GetPosition(), {600, 300}));
    panel.GetRect().SetRotation(90);
    // A quarter turn to the left makes (100, 50) into (-50, 100).
    EXPECT_TRUE(IsNear(mark.GetRect().GetPosition(), {450, 350}));
    EXPECT_TRUE(IsNear(mark.GetRect().ToLocal({450, 350}), {0, 0}));
    EXPECT_TRUE(IsNear(mark.GetRect().GetScreenScale(), {0.5f, 0.5f}));
    // The mark is 10 wide at a scale of 0.5, so it reaches 2.5 to each side: 2 is inside, 3 is
    // not.
    EXPECT_TRUE(mark.GetRect().Contains({452, 348}));
    EXPECT_FALSE(mark.GetRect().Contains({453, 350}));
    mark.GetRect().SetScale({1, 0});
    // A scale of 0 on one axis can't be undone to find the local point, and nothing must count as
    // inside.
    EXPECT_FALSE(mark.GetRect().Contains({450, 350}));
    // The panel's lower left corner now stands where its centre was, so the mark is (200, 100)
    // away, turned to (-100, 200).
    panel.GetRect().SetPivot({0, 0});
    EXPECT_TRUE(IsNear(mark.GetRect().GetPosition(), {400, 450}));
}

TEST_F(RectTransformTest, AnotherParentKeepsThePlaceOrTheValues) {
    RectTransform& from = Add("From", root, {300, 300}, {-100, 50}).GetRect();
    RectTransform& to = Add("To", root, {100, 400}, {200, 0}).GetRect();
    from.SetRotation(30);
    from.SetScale({2, 2});
    // One parent is mirrored and both are turned. Their scales are equally large on both axes, so
    // no skew arises, which a rotation and a scale could not express.
    to.SetScale({-0.5f, 0.5f});
    to.SetRotation(15);
    RectTransform& rect = Add("Moved", from.GetObject(), {-20, -20}, {30, 10}).GetRect();
    rect.SetAnchors({0, 0}, {1, 1});
    rect.SetRotation(20);
    const auto corners = rect.GetCorners();

    // true keeps the corners on the screen, for which the rectangle's own values have to change.
    rect.GetObject().SetParent(to.GetObject(), true);
    for (std::size_t i = 0; i < corners.size(); ++i) EXPECT_TRUE(IsNear(rect.GetCorners()[i], corners[i]));

    rect.SetAnchoredPosition({7, 8});
    rect.SetSizeDelta({-20, -20});
    // false keeps the values instead. The anchors still span the parent, so the size is 300 - 20.
    rect.GetObject().SetParent(from.GetObject(), false);
    EXPECT_TRUE(IsNear(rect.GetAnchoredPosition(), {7, 8}));
    EXPECT_TRUE(IsNear(rect.GetSize(), {280, 280}));
}

TEST_F(RectTransformTest, RootCanvasIsTheScreen) {
    RectTransform& corner = Add("Corner", root, {10, 10}).GetRect();
    corner.SetAnchors({1, 1}, {1, 1});
    canvas.SetScaleFactor(2);
    // The root measures the screen in units of the scale factor, 1000 / 2 by 500 / 2.
    EXPECT_TRUE(IsNear(root.GetRect().GetSize(), {500, 250}));
    EXPECT_TRUE(IsNear(root.GetRect().GetScreenRect(), {0, 0, 1000, 500}));
    EXPECT_TRUE(IsNear(corner.GetScreenRect(), {990, 490, 20, 20}));

    Device::Get().SetScreen({800, 600}, {});
    EXPECT_TRUE(IsNear(root.GetRect().GetSize(), {400, 300}));
    EXPECT_TRUE(IsNear(corner.GetPosition(), {800, 600}));
    EXPECT_THROW(canvas.SetScaleFactor(0), std::invalid_argument);

    SceneObject& dragged = Add("Dragged", root, {50, 50});
    // A canvas further down doesn't take the size of the screen, and neither does its copy.
    dragged.Add<Canvas>();
    EXPECT_TRUE(IsNear(dragged.GetRect().GetSize(), {50, 50}));
    EXPECT_TRUE(IsNear(dragged.Copy(&root).GetRect().GetSize(), {50, 50}));
}

}  // namespace
