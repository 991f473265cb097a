/*
 * Works out what a pointer can reach on the screen. FindControls goes through the drawn graphics
 * from the top down and maps each to the object that handles its touches. CanBeHit asks the
 * pointer system afresh, since the screen may have changed after the list was made.
 */
#include "app/driver/random_play/Controls.h"

#include <ranges>

#include "device/Device.h"
#include "scene/SceneObject.h"
#include "ui/CanvasOrder.h"
#include "ui/Graphic.h"
#include "ui/Pointer.h"
#include "ui/RectTransform.h"
#include "ui/Selectable.h"

namespace RandomPlay {
namespace {

// Rectangles that don't meet give a negative size: spans 0 to 10 and 20 to 30 start at 20 with
// width -10. The size check in FindControls drops those.
Rect GetOverlap(const Rect& a, const Rect& b) {
    const float x = std::max(a.x, b.x);
    const float y = std::max(a.y, b.y);
    return {x, y, std::min(a.x + a.width, b.x + b.width) - x, std::min(a.y + a.height, b.y + b.height) - y};
}

// Graphics are often mere parts of a control, so this climbs to the nearest object with a handler,
// or to null.
SceneObject* FindTouched(SceneObject* hit) {
    while (hit && !hit->Get<IPointerDownHandler>() && !hit->Get<IPointerClickHandler>() &&
           !hit->Get<IDragHandler>())
        hit = hit->GetParent();
    return hit;
}

}  // namespace

bool Control::CanBeHit() const {
    const auto hits = Pointer::FindHits(place.Center());
    return object && !hits.empty() && FindTouched(hits.front()) == object.Get();
}

std::vector<Control> FindControls() {
    const Vec2 size = Device::Get().screenSize;
    const Rect screen{0, 0, size.x, size.y};
    std::vector<Control> controls;
    for (const DrawnGraphic& drawn : CanvasOrder::Get() | std::views::reverse) {
        if (!drawn.isBlocking || !drawn.graphic->IsHit()) continue;
        const Rect place =
            GetOverlap(GetOverlap(drawn.graphic->GetRect().GetScreenRect(), drawn.clip), screen);
        if (!(place.width >= 4 && place.height >= 4)) continue;

        SceneObject* object = FindTouched(&drawn.graphic->GetObject());
        // Joins only neighbours: an object whose graphics have another control's between them is
        // listed twice.
        if (object && (controls.empty() || controls.back().object.Get() != object)) {
            const auto* widget = object->Get<Selectable>();
            if (!widget || widget->CanInteract())
                controls.push_back(
                    {object, object->GetPath(), place, object->Get<IDragHandler>() != nullptr});
        }
        // What lies below is out of reach, even if the covering graphic has no handler itself. The
        // difference of 1 allows for rounding.
        if (place.width >= size.x - 1 && place.height >= size.y - 1) break;
    }
    return controls;
}

}  // namespace RandomPlay
