/*
 * Finds cropped pictures of which opaque panels drawn later hide more than a quarter. It walks the
 * front graphics in order, gathers for each picture the panels over it that scrolling can't move
 * away, and samples the picture's rectangle to measure the hidden share. A faulty picture is
 * reported once, with the largest of its panels.
 */
#include <algorithm>

#include "draw/Image.h"
#include "driver/ScreenFaults.h"
#include "driver/ScreenReach.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

namespace {

constexpr float mostHidden = 0.25f;

// Pictures of something fill their frame; drawings and icons stand free, and are meant to be combined.
bool IsFramedPicture(const DrawnGraphic& drawn) {
    const auto* image = dynamic_cast<const Image*>(drawn.graphic);
    return image && image->GetSprite() && image->IsCropped() && drawn.alpha * image->GetAlpha() > 0;
}

// Only a fully opaque rectangle without sprite and outline counts, so a half-transparent veil
// hides nothing here.
bool IsPanel(const DrawnGraphic& drawn) {
    const auto* image = dynamic_cast<const Image*>(drawn.graphic);
    return image && !image->GetSprite() && image->GetOutline() == 0 && drawn.alpha * image->GetAlpha() == 1;
}

struct Sign {
    const SceneObject* object;
    Rect place;
};

// Tests the centres of a 24 by 24 grid, so a place under two signs counts once, which adding up
// areas would get wrong. 144 of the 576 points make exactly 0.25, which the caller still allows.
float FindHiddenShare(const Rect& picture, const std::vector<Sign>& signs) {
    constexpr int steps = 24;
    int hidden = 0;
    for (int i = 0; i < steps * steps; ++i) {
        const Vec2 share{(float(i % steps) + 0.5f) / steps, (float(i / steps) + 0.5f) / steps};
        const Vec2 point = picture.Position() + picture.Size() * share;
        hidden += std::ranges::any_of(signs, [&](const Sign& sign) { return sign.place.Contains(point); });
    }
    return float(hidden) / (steps * steps);
}

}  // namespace

std::vector<ScreenFault> FindPictureFaults() {
    std::vector<ScreenFault> faults;
    const auto front = ScreenReach::GetFront();
    for (std::size_t i = 0; i < front.size(); ++i) {
        if (!IsFramedPicture(front[i])) continue;
        const SceneObject& picture = front[i].graphic->GetObject();
        const Rect place = picture.GetRect().GetScreenRect();
        const Rect seen = Intersect(place, front[i].clip);
        if (seen.width <= 0 || seen.height <= 0) continue;
        std::vector<Sign> signs;
        for (const DrawnGraphic& drawn : front.subspan(i + 1)) {
            if (!IsPanel(drawn)) continue;
            const Rect cover = Intersect(drawn.graphic->GetRect().GetScreenRect(), drawn.clip);
            const Rect shared = Intersect(cover, seen);
            if (shared.width <= 0 || shared.height <= 0) continue;
            // The panel covers all that is seen of the picture, which thus counts as replaced: the
            // signs found before are dropped too.
            if (ScreenReach::FindExcess(seen, cover) <= 0) {  // it stands in the picture's place
                signs.clear();
                break;
            }
            if (!ScreenReach::CanScrollClear(picture, place, drawn.graphic->GetObject(), cover))
                signs.push_back({&drawn.graphic->GetObject(), cover});
        }
        // Without signs the share is 0 and the picture is skipped, so the max below gets the
        // non-empty list that it needs.
        if (FindHiddenShare(place, signs) <= mostHidden) continue;
        const auto getArea = [](const Sign& sign) { return sign.place.width * sign.place.height; };
        faults.push_back({&picture, "is hidden by", std::ranges::max(signs, {}, getArea).object});
    }
    return faults;
}
