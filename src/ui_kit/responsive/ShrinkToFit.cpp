/*
 * Scales the object to its parent's room on each frame and enlarges its rectangle by the inverse,
 * so that it still covers the parent.
 */
#include "ui_kit/responsive/ShrinkToFit.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(ShrinkToFit);

void ShrinkToFit::Describe(Fields& f) {
    Component::Describe(f);
    f("height", mHeight);
}

float ShrinkToFit::FindScale(Vec2 room) const { return mHeight > 0 ? room.y / mHeight : 1; }

void ShrinkToFit::OnFrame() {
    const Vec2 room = GetObject().GetParent()->GetRect().GetSize();
    const float wanted = FindScale(room);
    // Zero or less counts as 1, which also keeps the divisions below finite.
    const float scale = wanted > 0 ? std::min(wanted, 1.0f) : 1;
    GetRect().SetScale({scale, scale});
    // In a room 600 high with `height` 800 the scale is 0.75, and 200 is added: 800 high, shown as
    // 600.
    GetRect().SetSizeDelta({room.x / scale - room.x, room.y / scale - room.y});
}
