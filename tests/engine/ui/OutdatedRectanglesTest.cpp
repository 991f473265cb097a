/*
 * Looks for rectangles that keep an old value after a change. ChangeSomething applies a random
 * change to a random object of the page, and CompareWithCopy then holds the page against a fresh
 * copy of itself. The random numbers depend on the test's parameter alone, so a failing seed
 * repeats the same run of changes.
 */
#include <random>

#include "UiTest.h"
#include "scene/ComponentType.h"
#include "ui/GridLayout.h"
#include "ui/Layout.h"
#include "ui/LayoutElement.h"
#include "ui/LineLayout.h"
#include "ui/SizeFitter.h"
#include "ui/WrapLayout.h"

namespace {

class Word : public Block {
public:
    void Describe(Fields& fields) override {
        Block::Describe(fields);
        // The copy must have the same area as the original, or its layout would differ for a
        // reason that has nothing to do with outdated values.
        fields("area", area);
    }
};
REGISTER_COMPONENT(Word);

// Rectangles keep what they have worked out. After any changes they must be where a copy comes to stand,
// which has yet to work out everything.
class OutdatedRectanglesTest : public UiTest, public testing::WithParamInterface<unsigned> {
protected:
    // count must be above zero, as it divides.
    int Pick(std::ptrdiff_t count) { return static_cast<int>(mRandom() % static_cast<unsigned>(count)); }
    Vec2 PickSize() { return {static_cast<float>(Pick(200)), static_cast<float>(Pick(200))}; }
    bool Toss() { return Pick(2) == 0; }

    SceneObject& PickObject() {
        // The page itself is among these, so there is something to pick even when all else has
        // been destroyed.
        const auto all = mPage->GetAllBelow<RectTransform>();
        return all[static_cast<std::size_t>(Pick(std::ssize(all)))]->GetObject();
    }

    static void SwitchFitter(SceneObject& object) {
        if (auto* fitter = object.Get<SizeFitter>()) return fitter->SetEnabled(!fitter->IsEnabled());
        object.Add<SizeFitter>().SetVerticalFit(SizeFitter::Fit::Preferred);
    }

    void ChangeElement(SceneObject& object) {
        if (auto* element = object.Get<LayoutElement>()) {
            return element->SetIgnoringLayout(!element->IsIgnoringLayout());
        }
        object.Add<LayoutElement>().SetPreferredSize(PickSize());
    }

    void ChangeWord(SceneObject& object) {
        if (auto* word = object.Get<Word>()) word->area = static_cast<float>(Pick(5000));
        // Must follow the new area, which is a plain field. Objects without a word are marked too,
        // and that must not move anything.
        Layout::SetDirty(object.GetRect());
    }

    void ChangeGroup(SceneObject& object) {
        // An object can't hold two different groups, so the old one goes and the object stays
        // without one until it is picked again.
        if (auto* group = object.Get<LayoutGroup>()) return group->Destroy();
        const std::function<void()> groups[] = {
            [&] {
                object.Add<WrapLayout>().SetSpacing({5, 5});
            },
            [&] {
                object.Add<GridLayout>().SetCellSize({40, 30});
            },
            [&] { object.Add<VerticalLayout>().SetExpandingWidth(Toss()); },
            [&] { object.Add<HorizontalLayout>().SetControllingWidth(Toss()); },
        };
        groups[Pick(std::ssize(groups))]();
    }

    void ChangeTree(SceneObject& object) {
        SceneObject& other = PickObject();
        const std::function<void()> changes[] = {
            [&] { object.Destroy(); },
            [&] { object.SetActive(!object.IsActive()); },
            [&] { object.SetSiblingIndex(0); },
            [&] {
                // An object can't move below one of its own descendants, since that would close
                // the tree to a ring.
                if (!other.IsBelow(object)) object.SetParent(other, Toss());
            },
        };
        // The page must survive, because all the other methods start from it. After this call
        // object may be gone and must not be used.
        if (&object != mPage) changes[Pick(std::ssize(changes))]();
    }

    void ChangeSomething() {
        SceneObject& object = PickObject();
        RectTransform& rect = object.GetRect();
        // ChangeTree stands here twice to be picked twice as often, in 2 of 12 cases.
        const std::function<void()> changes[] = {
            [&] { Add("New", object, PickSize()).Add<Word>().area = 1000; },
            [&] { ChangeTree(object); },
            [&] { ChangeTree(object); },
            [&] { ChangeGroup(object); },
            [&] { SwitchFitter(object); },
            [&] { ChangeElement(object); },
            [&] { ChangeWord(object); },
            [&] { rect.SetSize(PickSize()); },
            [&] { rect.SetAnchoredPosition(PickSize()); },
            [&] {
                rect.SetAnchors({0, 0}, {Toss() ? 1.0f : 0.0f, 1});
            },
            [&] {
                rect.SetPivot({0, 1});
            },
            [&] {
                rect.SetScale({0.5f, 1});
            },
        };
        changes[Pick(std::ssize(changes))]();
    }

    void CompareWithCopy() {
        // The copy gets the same parent as the page, so equal layouts mean equal places on the
        // screen.
        SceneObject& copy = mPage->Copy(&root);
        const auto expected = copy.GetAllBelow<RectTransform>();
        const auto all = mPage->GetAllBelow<RectTransform>();
        ASSERT_EQ(all.size(), expected.size());
        for (std::size_t i = 0; i < all.size(); ++i) {
            ASSERT_TRUE(IsNear(all[i]->GetScreenRect(), expected[i]->GetScreenRect())) << all[i]->GetPath();
        }
        copy.Destroy();
    }

    SceneObject* mPage = &Add("Page", root, {600, 400});

private:
    std::mt19937 mRandom{GetParam()};
};

TEST_P(OutdatedRectanglesTest, StandWhereACopyDoes) {
    // An ASSERT in CompareWithCopy leaves only that method, so the loop has to ask for the failure
    // itself.
    for (int i = 0; i < 300 && !HasFatalFailure(); ++i) {
        ChangeSomething();
        // Works out some rectangles and leaves others pending, so that later changes meet a
        // mixture of both.
        if (Toss()) PickObject().GetRect().GetPosition();
        // Comparing reads all rectangles, so it is done just every fifth time to let changes pile
        // up in between.
        if (i % 5 == 0) CompareWithCopy();
    }
}

INSTANTIATE_TEST_SUITE_P(Seeds, OutdatedRectanglesTest, testing::Range(1u, 13u));

}  // namespace
