#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

// For an object that fills its parent: in a parent lower than `height`, all that it holds is scaled down as
// if there were that much room.
class ShrinkToFit : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("height", mHeight);
    }

protected:
    void OnEnable() override { OnFrame(); }

    void OnFrame() override {
        const RectTransform& parent = GetObject().GetParent()->GetRect();
        const Vec2 room{parent.GetWidth(), parent.GetHeight()};
        const float scale = room.y > 0 && room.y < mHeight ? room.y / mHeight : 1;
        GetRect().SetScale({scale, scale});
        GetRect().SetSizeDelta({room.x / scale - room.x, room.y / scale - room.y});
    }

private:
    float mHeight = 0;
};

REGISTER_COMPONENT(ShrinkToFit);
