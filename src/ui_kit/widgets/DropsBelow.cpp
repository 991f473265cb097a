#include <algorithm>

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/layout/Mobile.h"
#include "ui/RectTransform.h"

namespace {

constexpr float gap = 12;      // to the button
constexpr float padding = 24;  // around the content
constexpr float margin = 48;   // to the lower edge of the screen

// On tablets, hangs a list whose pivot is its upper right under the button that opens it, wherever that
// stands, also in a window that is resized. It is as high as its content, as far as there is room.
class DropsBelow : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("button", mButton)("content", mContent);
    }

private:
    void OnEnable() override { OnFrame(); }

    void OnFrame() override {
        if (!mButton || Mobile::IsMobile()) return;
        // Measured in the list's holder: what lies between the two may be sliding in.
        const RectTransform& holder = GetObject().GetParent()->GetParent()->GetRect();
        const Vec2 lowerRight = holder.ToLocal(mButton->GetCorners()[3]);
        const Rect area = holder.GetLocalRect();
        GetRect().SetAnchoredPosition({lowerRight.x - area.Right(), lowerRight.y - area.Top() - gap});
        const float room = lowerRight.y - gap - area.y - margin;
        if (mContent) GetRect().SetHeight(std::min(mContent->GetHeight() + padding, room));
    }

    Ref<RectTransform> mButton;
    Ref<RectTransform> mContent;
};

REGISTER_COMPONENT(DropsBelow);

}  // namespace
