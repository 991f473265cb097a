#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

// For an object in the middle of its parent, as high as what it holds: scaled down while it is higher than
// the parent.
class ShrinkToParent : public Component {
protected:
    void OnEnable() override { OnFrame(); }

    void OnFrame() override {
        constexpr float margin = 24;
        const float room = GetObject().GetParent()->GetRect().GetHeight() - 2 * margin;
        const float height = GetRect().GetHeight();
        const float scale = room > 0 && height > room ? room / height : 1;
        GetRect().SetScale({scale, scale});
    }
};

REGISTER_COMPONENT(ShrinkToParent);
