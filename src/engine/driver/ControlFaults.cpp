/*
 * Finds controls that a player can't properly touch, because they are cut off or something else
 * lies over them. The candidates come from the graphics drawn in front, traced to the control that
 * would handle a touch. Each is tested for a cut first, and for a cover only when there is none,
 * so it gets one fault at most.
 */
#include <algorithm>
#include <cmath>

#include "driver/ScreenFaults.h"
#include "driver/ScreenReach.h"
#include "scene/SceneObject.h"
#include "ui/Graphic.h"
#include "ui/Handlers.h"
#include "ui/Pointer.h"
#include "ui/RectTransform.h"
#include "ui/Selectable.h"

namespace {

std::vector<const SceneObject*> FindFrontControls() {
    std::vector<const SceneObject*> controls;
    for (const DrawnGraphic& drawn : ScreenReach::GetFront()) {
        // Only a visible graphic that blocks and accepts touches can lead to a control. Several
        // may lead to the same one, so it is added once.
        if (drawn.alpha <= 0 || !drawn.isBlocking || !drawn.graphic->IsHit()) continue;
        const SceneObject* control = Handlers::Find<Selectable>(&drawn.graphic->GetObject());
        if (control && std::ranges::find(controls, control) == controls.end()) controls.push_back(control);
    }
    // One that fills the screen is there to be touched beside everything else.
    std::erase_if(controls,
                  [](auto* each) { return ScreenReach::FillsScreen(each->GetRect().GetScreenRect()); });
    return controls;
}

// What takes a touch that is aimed at the control. Its rim doesn't count: round buttons may stand close.
const SceneObject* FindControlCover(const SceneObject& control) {
    const Rect place = control.GetRect().GetScreenRect();
    const auto isOwn = [&](const SceneObject* hit) { return hit->IsBelow(control); };
    // Nine points, the centre first. On a control of 100 by 50 they lie at 20, 50 and 80 across
    // and 10, 25 and 40 up, which leaves the outer fifth untested.
    for (const float across : {0.5f, 0.2f, 0.8f}) {
        for (const float up : {0.5f, 0.2f, 0.8f}) {
            const Vec2 point = place.Position() + place.Size() * Vec2{across, up};
            const auto hits = Pointer::FindHits(point);
            // Where the control isn't hit at all, nothing can be said to cover it; where it is hit
            // first, it gets the touch. With no hits the first test is true, so front() is never
            // asked of an empty list.
            if (std::ranges::none_of(hits, isOwn) || isOwn(hits.front())) continue;
            const SceneObject& cover = *hits.front();
            // A cover is no fault if scrolling can bring this point out from under it.
            if (!ScreenReach::CanScrollClear(control, {point.x, point.y, 2, 2}, cover,
                                             cover.GetRect().GetScreenRect()))
                return &cover;
        }
    }
    return nullptr;
}

}  // namespace

std::vector<ScreenFault> FindControlFaults() {
    std::vector<ScreenFault> faults;
    for (const SceneObject* control : FindFrontControls()) {
        const Rect place = control->GetRect().GetScreenRect();
        // A tenth of the shorter side may be missing: 8 pixels for a control of 200 by 80.
        if (const auto cut =
                ScreenReach::FindCut(*control, place, 0.1f * std::min(place.width, place.height))) {
            const std::string pixels = std::to_string(std::lround(cut->pixels)) + " px";
            faults.push_back(
                {control, "is " + pixels + (cut->mask ? " outside" : " off the screen"), cut->mask});
        } else if (const SceneObject* cover = FindControlCover(*control)) {
            faults.push_back({control, "lies under", cover});
        }
    }
    return faults;
}
