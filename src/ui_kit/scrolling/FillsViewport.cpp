#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/LayoutElement.h"
#include "ui/RectTransform.h"
#include "ui/ScrollView.h"

namespace {

// Beside a `LayoutElement` on scrolling content: keeps it at least as high as the view, so that what ends it
// stands on the lower edge of the screen.
class FillsViewport : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("scrollsAway", mScrollsAway).Operation("OnPresenterScreenLoaded", &FillsViewport::Fit);
    }

private:
    void OnFrame() override { Fit(); }

    void Fit() {
        const auto* view = GetObject().GetAbove<ScrollView>();
        auto* element = GetObject().Get<LayoutElement>();
        if (!view || !element) return;
        const bool hasMore = mScrollsAway && mScrollsAway->GetObject().IsActiveInTree();
        LayoutNeed height = element->GetHeight();
        height.minimum = view->GetViewport()->GetHeight() + (hasMore ? mScrollsAway->GetHeight() : 0);
        element->SetHeight(height);
    }

    Ref<RectTransform> mScrollsAway;  // a part that can be moved out of view however little follows it
};

REGISTER_COMPONENT(FillsViewport);

}  // namespace
