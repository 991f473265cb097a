/*
 * Arranges the rewards screen with two independent components. One picks a rectangle for its
 * object when it is enabled, the other prepares a scrolling row when the scene calls
 * OnPresenterScreenLoaded. Both read their presenter at that moment and don't follow later
 * changes, so the values have to be there first.
 */
#include "base/Numbers.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "ui/RectTransform.h"
#include "ui/ScrollView.h"
#include "ui/SizeFitter.h"

// Gives its object one of two rectangles, by whether the book itself has won something.
class BookRewardsUIController : public Component {
public:
    // One complete placement, filled from the scene file. What the file leaves out keeps the
    // defaults here, such as a centred pivot, full scale and no rotation.
    struct RectTransformWrapper {
        Vec2 anchorMax{1, 1};
        Vec2 anchorMin;
        Vec2 pivot{0.5f, 0.5f};
        Vec2 anchoredPosition;
        Vec2 localScale{1, 1};
        float localRotation = 0;
        Vec2 sizeDelta;

        void Describe(Fields& f) {
            f("anchorMax", anchorMax)("anchorMin", anchorMin)("pivot", pivot)("anchoredPosition",
                                                                              anchoredPosition);
            f("localScale", localScale)("localRotation", localRotation)("sizeDelta", sizeDelta);
        }
    };

    void Describe(Fields& f) override {
        Component::Describe(f);
        f("withRewards", rectTransformWithRewards)("withoutRewards", rectTransformWithoutRewards);
        f("rewardsShownPresenter", rewardsShownPresenter);
    }

protected:
    void OnEnable() override {
        // Chosen anew at every enabling, so a window that is used again can change its place.
        Apply(rewardsShownPresenter->GetValue() ? rectTransformWithRewards : rectTransformWithoutRewards);
    }

private:
    void Apply(const RectTransformWrapper& state) {
        RectTransform& rect = GetRect();
        // Pivot and anchors go first, because size and position are measured from them.
        rect.SetPivot(state.pivot);
        rect.SetAnchors(state.anchorMin, state.anchorMax);
        rect.SetSizeDelta(state.sizeDelta);
        rect.SetScale(state.localScale);
        rect.SetAnchoredPosition(state.anchoredPosition);
        rect.SetRotation(state.localRotation);
    }

    RectTransformWrapper rectTransformWithRewards;
    RectTransformWrapper rectTransformWithoutRewards;
    Ref<BoolPresenter> rewardsShownPresenter;
};

// Beside the scroll view of a row of rewards: when there are any, the row is fitted and shown from its start.
class BookRewardContentPositioner : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("bookTotalCountPresenter", bookTotalCountPresenter)("contentSizeFitter", contentSizeFitter);
        f.Operation("OnPresenterScreenLoaded", &BookRewardContentPositioner::OnPresenterScreenLoaded);
    }

private:
    void OnPresenterScreenLoaded() {
        auto* scrollRect = GetObject().Get<ScrollView>();
        if (!scrollRect || !bookTotalCountPresenter) return;
        // The count arrives as text: "12" goes on, while "0", "-3" or text that is no number
        // counts as no rewards and leaves the row untouched.
        if (Numbers::ParseInteger(bookTotalCountPresenter->GetValue()).value_or(0) <= 0) return;
        scrollRect->SetHorizontalPosition(0);
        // Switched on only when there is something to fit; nothing here switches it off again.
        if (contentSizeFitter) contentSizeFitter->SetEnabled(true);
    }

    Ref<StringPresenter> bookTotalCountPresenter;
    Ref<SizeFitter> contentSizeFitter;
};

REGISTER_COMPONENT(BookRewardsUIController);
REGISTER_COMPONENT(BookRewardContentPositioner);
