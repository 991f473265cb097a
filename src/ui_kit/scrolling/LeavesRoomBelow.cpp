#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/LayoutElement.h"
#include "ui/RectTransform.h"
#include "ui/ScrollView.h"

namespace {

// Beside a `LayoutElement` on a banner over scrolling content: in a low window it gives up height, down to
// half of its own, so that what begins below it can be seen.
class LeavesRoomBelow : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("height", mHeight)("room", mRoom);
    }

private:
    void OnEnable() override { OnFrame(); }

    void OnFrame() override {
        const auto* view = GetObject().GetAbove<ScrollView>();
        auto* element = GetObject().Get<LayoutElement>();
        if (!view || !element) return;
        LayoutNeed height = element->GetHeight();
        height.minimum = std::clamp(view->GetViewport()->GetHeight() - mRoom, mHeight / 2, mHeight);
        element->SetHeight(height);
    }

    float mHeight = 0;  // where there is room enough
    float mRoom = 0;    // of the view, for all else that is seen before it scrolls
};

REGISTER_COMPONENT(LeavesRoomBelow);

}  // namespace
