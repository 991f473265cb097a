/*
 * Builds trees of blocks under canvases and checks the list from CanvasOrder::Get: the order of
 * the graphics and the clip, alpha and pointer blocking of each. GetNames joins the names in list
 * order, and Find picks the entry of one object. The list is read again after each change, without
 * a frame in between.
 */
#include "UiTest.h"
#include "ui/CanvasGroup.h"
#include "ui/CanvasOrder.h"
#include "ui/RectMask.h"

namespace {

class CanvasOrderTest : public UiTest {
protected:
    static SceneObject& AddBlock(std::string name, SceneObject& parent, Vec2 size = {100, 100},
                                 Vec2 position = {}) {
        SceneObject& object = Add(std::move(name), parent, size, position);
        object.Add<Block>();
        return object;
    }

    static std::string GetNames() {
        std::string names;
        for (const DrawnGraphic& drawn : CanvasOrder::Get()) names += drawn.graphic->GetName() + " ";
        return names;
    }

    // An object that is not in the list fails the test but gives an empty entry, so the caller's
    // other checks still run.
    static DrawnGraphic Find(const SceneObject& object) {
        for (const DrawnGraphic& drawn : CanvasOrder::Get()) {
            if (&drawn.graphic->GetObject() == &object) return drawn;
        }
        ADD_FAILURE() << object.GetName() << " is not drawn";
        return {};
    }
};

TEST_F(CanvasOrderTest, FollowsTheTree) {
    SceneObject& a = AddBlock("a", root);
    SceneObject& b = AddBlock("b", a);
    SceneObject& c = AddBlock("c", root);
    AddBlock("outside", SceneObject::Create("NoCanvas"));
    EXPECT_EQ(GetNames(), "a b c ");

    c.SetSiblingIndex(0);
    EXPECT_EQ(GetNames(), "c a b ");
    a.SetActive(false);
    EXPECT_EQ(GetNames(), "c ");
    AddBlock("d", b);
    a.SetActive(true);
    a.Get<Block>()->SetEnabled(false);
    // Disabling the block takes only a itself out, unlike deactivating the object, which took b
    // along. The block d, added while a was inactive, now appears.
    EXPECT_EQ(GetNames(), "c b d ");
    b.SetParent(c, true);
    a.Destroy();
    // Both b and d live on because b moved to c before a was destroyed.
    EXPECT_EQ(GetNames(), "c b d ");
    canvas.SetEnabled(false);
    EXPECT_EQ(GetNames(), "");
}

TEST_F(CanvasOrderTest, NestedCanvasesHaveTheirOwnOrder) {
    SceneObject& page = AddBlock("page", root);
    SceneObject& dragged = AddBlock("dragged", page);
    AddBlock("below", dragged);
    AddBlock("layer", page);
    Canvas& nested = dragged.Add<Canvas>();
    nested.SetSortingOrder(5);
    // The sorting order 5 has no effect until overriding is switched on.
    EXPECT_EQ(GetNames(), "page dragged below layer ");
    nested.SetOverridingSorting(true);
    EXPECT_EQ(GetNames(), "page layer dragged below ");
    nested.SetSortingOrder(-1);
    EXPECT_EQ(GetNames(), "dragged below page layer ");

    SceneObject& other = SceneObject::Create("Other");
    other.Add<Canvas>();
    AddBlock("window", other);
    EXPECT_EQ(GetNames(), "dragged below page layer window ");
    canvas.SetSortingOrder(1);
    // The order -1 counts only within the outer canvas. Compared directly with the 0 of Other,
    // dragged would come before window.
    EXPECT_EQ(GetNames(), "window dragged below page layer ");
    nested.Destroy();
    EXPECT_EQ(GetNames(), "window page dragged below layer ");
}

TEST_F(CanvasOrderTest, MasksAndGroupsReachAllBelow) {
    SceneObject& view = AddBlock("view", root, {400, 200});
    SceneObject& content = Add("content", view, {400, 800});
    SceneObject& item = AddBlock("item", content);
    view.Add<RectMask>();
    content.Add<RectMask>();
    CanvasGroup& outer = view.Add<CanvasGroup>();
    CanvasGroup& inner = item.Add<CanvasGroup>();
    outer.SetAlpha(0.5f);
    inner.SetAlpha(0.5f);
    // A mask clips what lies below its object, not the object's own graphic, so view keeps the
    // whole area of 1000 by 500.
    EXPECT_TRUE(IsNear(Find(view).clip, {0, 0, 1000, 500}));
    EXPECT_TRUE(IsNear(Find(item).clip, {300, 150, 400, 200}));
    EXPECT_EQ(Find(item).alpha, 0.25f);
    EXPECT_EQ(CanvasGroup::AlphaOf(item), 0.25f);
    EXPECT_TRUE(Find(item).isBlocking);

    content.GetRect().SetAnchoredPosition({0, 450});
    // The content, 800 high, is now centred at 250 + 450 = 700 and starts at 300, while view ends
    // at 350, so 50 remain. Moved by 600 it starts at 450, beyond view, and the height stops at 0
    // instead of turning negative.
    EXPECT_TRUE(IsNear(Find(item).clip, {300, 300, 400, 50}));
    EXPECT_TRUE(IsNear(Find(item).toScreen.origin, {500, 700}));
    content.GetRect().SetAnchoredPosition({0, 600});
    EXPECT_EQ(Find(item).clip.height, 0);

    Canvas& list = item.Add<Canvas>();
    // A nested canvas stays within the masks above it, and only overriding the sorting frees it.
    // The groups above still reach it, as the checks below show.
    EXPECT_EQ(Find(item).clip.height, 0);
    list.SetOverridingSorting(true);
    EXPECT_TRUE(IsNear(Find(item).clip, {0, 0, 1000, 500}));

    outer.SetBlockingPointers(false);
    outer.SetInteractable(false);
    EXPECT_FALSE(Find(item).isBlocking);
    EXPECT_FALSE(CanvasGroup::IsBlockingPointers(item));
    EXPECT_FALSE(CanvasGroup::IsInteractable(item));
    outer.SetEnabled(false);
    EXPECT_TRUE(Find(item).isBlocking);
    EXPECT_TRUE(CanvasGroup::IsInteractable(item));
    // With the outer group disabled only the inner 0.5 counts, no longer 0.5 × 0.5 = 0.25.
    EXPECT_EQ(Find(item).alpha, 0.5f);
}

TEST_F(CanvasOrderTest, OnlyWhatIsSeenDrawsThePictureAnew) {
    SceneObject& shown = AddBlock("shown", root);
    SceneObject& hidden = AddBlock("hidden", root);
    hidden.SetActive(false);
    CanvasOrder::Get();
    Canvas::TakeDirty();
    // Reading the flag also resets it, so a second call finds nothing.
    EXPECT_FALSE(Canvas::TakeDirty());

    hidden.GetRect().SetAnchoredPosition({1, 1});
    hidden.Add<CanvasGroup>().SetAlpha(0.5f);
    Canvas::TakeDirty();
    hidden.Get<CanvasGroup>()->SetAlpha(0);
    // The block already stands at this place, and setting an equal position is no change.
    shown.GetRect().SetAnchoredPosition({0, 0});
    EXPECT_FALSE(Canvas::TakeDirty());
    shown.GetRect().SetAnchoredPosition({1, 1});
    EXPECT_TRUE(Canvas::TakeDirty());
    shown.SetActive(false);
    EXPECT_TRUE(Canvas::TakeDirty());
}

}  // namespace
