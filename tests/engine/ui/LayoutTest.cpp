/*
 * Checks how layout groups, elements and fitters place and size the rectangles below them. A test
 * builds a small tree under root, changes it and compares Describe's text or single rectangles
 * with numbers worked out by hand. Reading a rectangle is enough to bring a pending layout about,
 * so the tests mostly go straight from a change to the expectation without running a frame.
 */
#include "UiTest.h"
#include "base/Logging.h"
#include "scene/FrameLoop.h"
#include "ui/GridLayout.h"
#include "ui/Layout.h"
#include "ui/LayoutElement.h"
#include "ui/LayoutPass.h"
#include "ui/LineLayout.h"
#include "ui/SizeFitter.h"
#include "ui/WrapLayout.h"

namespace {

class LayoutTest : public UiTest {
protected:
    // The rectangles of an object's children, from its upper left corner: "x,y width x height".
    static std::string Describe(const SceneObject& parent) {
        const Rect whole = parent.GetRect().GetLocalRect();
        std::string text;
        for (SceneObject* child : parent.GetChildren()) {
            const RectTransform& rect = child->GetRect();
            const Vec2 corner = rect.GetLocalPosition() + rect.GetLocalRect().Position() * rect.GetScale();
            const Vec2 size = rect.GetSize();
            // y grows upwards, while the text counts down from the parent's upper edge. In a
            // parent 100 high, a child 10 high whose lower edge is at 90 gives 100 - 90 - 10 = 0.
            const float top = whole.Top() - corner.y - size.y * rect.GetScale().y;
            text += Format(corner.x - whole.x) + "," + Format(top) + " " + Format(size.x) + "x" +
                    Format(size.y) + "  ";
        }
        // Cuts the two spaces after the last child. Without children the subtraction wraps round
        // to a huge length, which substr limits, so the result is an empty string.
        return text.substr(0, text.size() - 2);
    }

    static LayoutElement& AddElement(SceneObject& parent, LayoutNeed width, LayoutNeed height = {}) {
        auto& element = Add("Element", parent, {30, 20}).Add<LayoutElement>();
        element.SetWidth(width);
        element.SetHeight(height);
        return element;
    }

private:
    static std::string Format(float number) { return std::to_string(std::lround(number)); }
};

// At a width of 90, padding and spacing leave 70 for the children. Their minimums take 60 and they
// would like 100, so the first gets a quarter of its missing 40 and ends at 30. At 50 just 30 are
// left, and both keep their minimums and run over the edge.
TEST_F(LayoutTest, LinesShareTheirRoom) {
    struct Case {
        float width;
        std::function<void(HorizontalLayout&)> change;
        std::string expected;
    };
    // Two children: at least 20 and preferably 60 wide; 40 wide and 10 high.
    const Case cases[] = {
        {200, [](auto&) {}, "10,5 60x0  80,5 40x10"},
        {200, [](auto& line) { line.SetAlign(Align::LowerRight); }, "90,95 60x0  160,85 40x10"},
        {200, [](auto& line) { line.SetExpandingWidth(true); }, "10,5 100x0  120,5 80x10"},
        {200, [](auto& line) { line.SetExpandingHeight(true); }, "10,5 60x90  80,5 40x90"},
        {90, [](auto&) {}, "10,5 30x0  50,5 40x10"},
        {50, [](auto&) {}, "10,5 20x0  40,5 40x10"},
        {200,
         [](auto& line) {
             // Both children keep the 30 by 20 that AddElement gave them. With the spacing they
             // take 70 of 190, so the row starts at 10 + 60 = 70.
             line.SetControllingWidth(false);
             line.SetControllingHeight(false);
             line.SetAlign(Align::MiddleCenter);
         },
         "70,40 30x20  110,40 30x20"},
    };
    // An inactive line must come out the same when its rectangles are read.
    for (bool isActive : {true, false}) {
        for (const Case& each : cases) {
            SceneObject& line = Add("Line", root, {each.width, 100});
            line.SetActive(isActive);
            auto& layout = line.Add<HorizontalLayout>();
            layout.SetPadding({10, 0, 5, 5});
            layout.SetSpacing(10);
            AddElement(line, {20, 60});
            AddElement(line, {40, 40}, {10, 10});
            each.change(layout);
            EXPECT_EQ(Describe(line), each.expected) << "width " << each.width;
        }
    }
}

TEST_F(LayoutTest, LeavesOutWhatIsHiddenOrIgnored) {
    SceneObject& column = Add("Column", root, {100, 300});
    column.Add<VerticalLayout>();
    auto& first = AddElement(column, {50, 50}, {10, 10});
    auto& second = AddElement(column, {50, 50}, {20, 20});
    auto& third = AddElement(column, {50, 50}, {30, 30});
    EXPECT_EQ(Describe(column), "0,0 50x10  0,10 50x20  0,30 50x30");

    first.GetObject().SetActive(false);
    second.SetIgnoringLayout(true);
    // With the other two left out the third moves to the top. The expected point is its centre,
    // half of 50 to the right and half of 30 down.
    EXPECT_TRUE(IsNear(third.GetRect().GetAnchoredPosition(), {25, -15}));
    second.SetIgnoringLayout(false);
    EXPECT_TRUE(IsNear(third.GetRect().GetAnchoredPosition(), {25, -35}));
    third.GetObject().SetSiblingIndex(0);
    EXPECT_TRUE(IsNear(third.GetRect().GetAnchoredPosition(), {25, -15}));
    second.GetObject().Destroy();
    first.GetObject().SetActive(true);
    EXPECT_EQ(Describe(column), "0,0 50x30  0,30 50x10");
}

// The text's height depends on its width, so widths must be settled from the list down before
// heights are added up. At 200 wide an area of 10000 needs 50, and the column's padding makes it
// 70; at 100 wide it is 100 + 20.
TEST_F(LayoutTest, FitsWhatContentNeedsThroughAllLevels) {
    // A column as high as its text, in a list as high as its columns.
    SceneObject& list = Add("List", root, {200, 0});
    list.Add<VerticalLayout>().SetExpandingWidth(true);
    list.Add<SizeFitter>().SetVerticalFit(SizeFitter::Fit::Preferred);
    SceneObject& column = Add("Column", list);
    column.Add<VerticalLayout>().SetPadding({0, 0, 10, 10});
    column.Get<VerticalLayout>()->SetExpandingWidth(true);
    Block& block = Add("Text", column).Add<Block>();
    root.SetActive(false);

    block.area = 10000;
    // area is a plain field, so the layout learns of a new value through this call.
    Layout::SetDirty(block.GetRect());
    EXPECT_TRUE(IsNear(list.GetRect().GetSize(), {200, 70}));
    list.GetRect().SetWidth(100);
    EXPECT_TRUE(IsNear(block.GetRect().GetSize(), {100, 100}));
    EXPECT_TRUE(IsNear(list.GetRect().GetSize(), {100, 120}));

    block.area = 5000;
    // Takes up the new area without a mark having been set: 5000 / 100 + 20 = 70.
    Layout::Rebuild(list.GetRect());
    EXPECT_EQ(Layout::GetNeed(column.GetRect(), Axis::Y).preferred, 70);
    block.SetEnabled(false);
    EXPECT_TRUE(IsNear(list.GetRect().GetSize(), {100, 20}));
}

// A LayoutNeed lists minimum, preferred and flexible, and each is decided by itself. An element
// that sets just a minimum of 40 therefore leaves the preferred width to the block's 100.
TEST_F(LayoutTest, TheHighestPriorityDecidesEachNumber) {
    SceneObject& object = Add("Object", root);
    object.Add<Block>().area = 1000;
    EXPECT_EQ(Layout::GetNeed(object.GetRect(), Axis::X).preferred, 100);
    auto& element = object.Add<LayoutElement>();
    element.SetWidth({.preferred = 30, .flexible = 2});
    EXPECT_EQ(Layout::GetNeed(object.GetRect(), Axis::X), (LayoutNeed{0, 30, 2}));
    element.SetWidth({.minimum = 40});
    EXPECT_EQ(Layout::GetNeed(object.GetRect(), Axis::X), (LayoutNeed{40, 100, 0}));
    element.SetWidth({.preferred = 30});
    // The priority an element starts with lets its 30 beat the block's 100. With -1 or 0 the 100
    // stays.
    element.SetLayoutPriority(-1);
    EXPECT_EQ(Layout::GetNeed(object.GetRect(), Axis::X), (LayoutNeed{0, 100, 0}));
    element.SetLayoutPriority(0);
    EXPECT_EQ(Layout::GetNeed(object.GetRect(), Axis::X), (LayoutNeed{0, 100, 0}));
}

TEST_F(LayoutTest, GridsFillTheirCells) {
    struct Case {
        std::function<void(GridLayout&)> change;
        std::string expected;
    };
    // Inside the padding 95 are left, enough for two columns of 40 with a gap of 5, so the third
    // cell goes to the next row. Another start corner changes the order of filling, and the empty
    // cell is then the upper left one.
    const Case cases[] = {
        {[](auto&) {}, "5,0 40x30  50,0 40x30  5,35 40x30"},
        {[](auto& grid) { grid.SetStartCorner(GridLayout::Corner::LowerRight); },
         "50,35 40x30  5,35 40x30  50,0 40x30"},
        {[](auto& grid) { grid.SetStartAxis(GridLayout::StartAxis::Vertical); },
         "5,0 40x30  5,35 40x30  5,70 40x30"},
        {[](auto& grid) {
             grid.SetConstraint(GridLayout::Constraint::FixedRows);
             grid.SetConstraintCount(1);
         },
         "5,0 40x30  50,0 40x30  95,0 40x30"},
        {[](auto& grid) {
             grid.SetConstraint(GridLayout::Constraint::FixedColumns);
             // A count of 0 works like one column. Its left edge is at 5 + (95 - 40) / 2 = 32.5,
             // which Describe rounds to 33.
             grid.SetConstraintCount(0);
             grid.SetAlign(Align::LowerCenter);
         },
         "33,50 40x30  33,85 40x30  33,120 40x30"},
    };
    for (const Case& each : cases) {
        SceneObject& object = Add("Grid", root, {100, 150});
        auto& grid = object.Add<GridLayout>();
        grid.SetPadding({5, 0, 0, 0});
        grid.SetCellSize({40, 30});
        grid.SetSpacing({5, 5});
        for (int i = 0; i < 3; ++i) Add("Cell", object);
        each.change(grid);
        EXPECT_EQ(Describe(object), each.expected);
    }
}

TEST_F(LayoutTest, WrapsLikeWords) {
    SceneObject& area = Add("Area", root, {100, 100});
    auto& wrap = area.Add<WrapLayout>();
    wrap.SetSpacing({10, 5});
    // 40 + 10 + 50 fill the width of 100 exactly and still share a line. The third prefers more
    // than a line holds but has no minimum, so it is cut to 100.
    for (float width : {40.0f, 50.0f, 120.0f, 30.0f})
        AddElement(area, {.preferred = width}, {.preferred = 20});
    EXPECT_EQ(Describe(area), "0,0 40x20  50,0 50x20  0,25 100x20  0,50 30x20");
    // A minimum of 120 can't be cut, so the element sticks out by 20, on the left because of the
    // new alignment.
    area.GetChildren()[2]->Get<LayoutElement>()->SetWidth({120, 120});
    wrap.SetAlign(Align::LowerRight);
    EXPECT_EQ(Describe(area), "0,30 40x20  50,30 50x20  -20,55 120x20  70,80 30x20");
    area.Add<SizeFitter>().SetVerticalFit(SizeFitter::Fit::Preferred);
    EXPECT_TRUE(IsNear(area.GetRect().GetSize(), {100, 70}));
    // All four need 240 and three gaps of 10, which now fits on one line.
    area.GetRect().SetWidth(300);
    EXPECT_EQ(area.GetRect().GetHeight(), 20);
}

TEST_F(LayoutTest, HasTheLastWordInTheFrameOfAChange) {
    SceneObject& column = Add("Column", root, {100, 300});
    column.Add<VerticalLayout>();
    auto& first = AddElement(column, {50, 50}, {10, 10});
    SceneObject& item = Add("Item", root, {20, 20});
    item.SetParent(column, true);
    EXPECT_EQ(item.GetRect().GetHeight(), 0);
    // The item came into the column in this very frame, so a place given by hand is overruled and
    // it stays below the first child, 10 down.
    item.GetRect().SetPosition({0, 0});
    EXPECT_TRUE(IsNear(item.GetRect().GetAnchoredPosition(), {0, -10}));

    FrameLoop::RunFrame(0.1f);
    // Once the frame is over, a position set by hand holds until something in the column changes.
    item.GetRect().SetAnchoredPosition({30, 40});
    EXPECT_TRUE(IsNear(item.GetRect().GetAnchoredPosition(), {30, 40}));
    first.SetPreferredSize({50, 20});
    EXPECT_TRUE(IsNear(item.GetRect().GetAnchoredPosition(), {0, -20}));
}

TEST_F(LayoutTest, AnErrorInAStepIsLoggedOnce) {
    struct Broken : HorizontalLayout {
        void SetLayoutVertical() override { throw std::runtime_error("no height"); }
    };
    int errors = 0;
    Subscriber listener;
    EventLogged().Add(listener,
                      [&](const LogLine& line) { errors += line.text.find("Canvas/Row") != line.text.npos; });
    SceneObject& row = Add("Row", root);
    row.Add<Broken>();
    AddElement(row, {50, 50});
    // The width is in place although the vertical step throws, and reading it again must not run
    // into the same error and log it anew.
    for (int i = 0; i < 3; ++i) EXPECT_EQ(row.GetChild(0).GetRect().GetWidth(), 50);
    EXPECT_EQ(errors, 1);
}

TEST_F(LayoutTest, AnObjectHasOneGroup) {
    SceneObject& object = Add("Object", root);
    auto& row = object.Add<HorizontalLayout>();
    EXPECT_EQ(&object.Add<HorizontalLayout>(), &row);
    EXPECT_THROW(object.Add<VerticalLayout>(), std::logic_error);
    row.Destroy();
    AddElement(object, {10, 10}, {10, 10});
    AddElement(object, {10, 10}, {10, 10});
    object.Add<VerticalLayout>();
    EXPECT_EQ(Describe(object), "0,0 10x10  0,10 10x10");
}

// Each child stands lower than the one before.
class StairLayout : public HorizontalLayout {
    // Sets positions only, so the children keep their height of 20, while the inherited horizontal
    // step still controls the widths. depth grows before it is passed on, which gives 10, 20 and
    // 30.
    void SetLayoutVertical() override {
        float depth = 0;
        for (RectTransform* child : GetChildren()) LayoutPass::Place(*child, Axis::Y, depth += 10);
    }
};

TEST_F(LayoutTest, StepsCanBeOverridden) {
    SceneObject& stairs = Add("Stairs", root);
    stairs.Add<StairLayout>();
    for (int i = 0; i < 3; ++i) AddElement(stairs, {10, 10}, {5, 5});
    EXPECT_EQ(Describe(stairs), "0,10 10x20  10,20 10x20  20,30 10x20");
}

}  // namespace
