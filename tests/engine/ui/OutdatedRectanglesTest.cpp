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
        fields("area", area);
    }
};
REGISTER_COMPONENT(Word);

// Rectangles keep what they have worked out. After any changes they must be where a copy comes to stand, which has
// yet to work out everything.
class OutdatedRectanglesTest : public UiTest, public testing::WithParamInterface<unsigned> {
protected:
    int Pick(int count) { return static_cast<int>(mRandom() % static_cast<unsigned>(count)); }
    Vec2 PickSize() { return {static_cast<float>(Pick(200)), static_cast<float>(Pick(200))}; }
    bool Toss() { return Pick(2) == 0; }

    SceneObject& PickObject() {
        const auto all = mPage->GetAllBelow<RectTransform>();
        return all[static_cast<std::size_t>(Pick(static_cast<int>(all.size())))]->GetObject();
    }

    void AddGroup(SceneObject& object) {
        if (object.Get<LayoutGroup>()) return object.Get<LayoutGroup>()->Destroy();
        switch (Pick(4)) {
            case 0: object.Add<WrapLayout>().SetSpacing({5, 5}); break;
            case 1: object.Add<GridLayout>().SetCellSize({40, 30}); break;
            case 2: object.Add<VerticalLayout>().SetExpandingWidth(Toss()); break;
            case 3: object.Add<HorizontalLayout>().SetControllingWidth(Toss()); break;
        }
    }

    void ChangeSomething() {
        SceneObject& object = PickObject();
        const bool isPage = &object == mPage;
        RectTransform& rect = object.GetRect();
        switch (Pick(14)) {
            case 0: Add("New", object, PickSize()).Add<Word>().area = 1000; break;
            case 1: if (!isPage) object.Destroy(); break;
            case 2: if (!isPage) object.SetActive(!object.IsActive()); break;
            case 3: if (!isPage) object.SetSiblingIndex(0); break;
            case 4: {
                SceneObject& parent = PickObject();
                if (!isPage && !parent.IsBelow(object)) object.SetParent(parent, Toss());
                break;
            }
            case 5: AddGroup(object); break;
            case 6:
                if (auto* fitter = object.Get<SizeFitter>()) {
                    fitter->SetEnabled(!fitter->IsEnabled());
                } else {
                    object.Add<SizeFitter>().SetVerticalFit(SizeFitter::Fit::Preferred);
                }
                break;
            case 7:
                if (auto* element = object.Get<LayoutElement>()) {
                    element->SetIgnoringLayout(!element->IsIgnoringLayout());
                } else {
                    object.Add<LayoutElement>().SetPreferredSize(PickSize());
                }
                break;
            case 8:
                if (auto* word = object.Get<Word>()) {
                    word->area = static_cast<float>(Pick(5000));
                    Layout::SetDirty(rect);
                }
                break;
            case 9: rect.SetSize(PickSize()); break;
            case 10: rect.SetAnchoredPosition(PickSize()); break;
            case 11: rect.SetAnchors({0, 0}, {Toss() ? 1.0f : 0.0f, 1}); break;
            case 12: rect.SetPivot({0, 1}); break;
            case 13: rect.SetScale({0.5f, 1}); break;
        }
    }

    void CompareWithCopy() {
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
    for (int i = 0; i < 300 && !HasFatalFailure(); ++i) {
        ChangeSomething();
        if (Toss()) PickObject().GetRect().GetPosition();
        if (i % 5 == 0) CompareWithCopy();
    }
}

INSTANTIATE_TEST_SUITE_P(Seeds, OutdatedRectanglesTest, testing::Range(1u, 13u));

}  // namespace
