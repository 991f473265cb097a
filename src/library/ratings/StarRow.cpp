/*
 * Rounds an average to half stars and fills a row's images by it.
 */
#include "library/ratings/StarRow.h"

#include <algorithm>
#include <cmath>

#include "base/Numbers.h"
#include "draw/Image.h"
#include "scene/SceneObject.h"

void StarRow::Show(const SceneObject& row, float stars) {
    for (Image* image : row.GetAllBelow<Image>()) {
        // With 3.5 the images get 1, 1, 1, 0.5 and 0.
        if (image->GetName() == "Full") image->SetFillAmount(std::clamp(stars--, 0.0f, 1.0f));
    }
}

float StarRow::Round(std::string_view average) {
    const float stars = std::clamp(Numbers::ParseFinite(average).value_or(0), 0.0f, 5.0f);
    // 3.74 gives floor(7.98) / 2 = 3.5, and 3.75 gives 4.
    return std::floor(stars * 2 + 0.5f) / 2;
}
