/*
 * Supplies the recycling list with a masonry layout. MakePlaces collects one size per row, shrinks
 * them together if too few columns would fit, and leaves the placing to ListPlaces.
 */
#include "screens/framework/lists/FlexListPresenter.h"

#include <cmath>

#include "scene/ComponentType.h"

REGISTER_COMPONENT(FlexListPresenter);

void FlexListPresenter::Describe(Fields& f) {
    RecyclingListPresenter::Describe(f);
    f("defaultWidth", defaultWidth)("defaultHeight", defaultHeight)("titleHeight", titleHeight);
    f("minColumns", minColumns);
}

ListPlaces FlexListPresenter::MakePlaces(float breadth) const {
    std::vector<Vec2> sizes;
    sizes.reserve(listItems.size());
    for (const auto& row : listItems) {
        const auto width = row->GetPropertyValue<float>("customCoverWidth");
        const auto height = row->GetPropertyValue<float>("customCoverHeight");
        // A 0 from the row counts as no size. The title's height is added to either height.
        sizes.push_back(
            {width == 0 ? defaultWidth : width, (height == 0 ? defaultHeight : height) + titleHeight});
    }
    // The first row stands for the width of every column. At breadth 700, with 3 columns of 300,
    // 900 is too much: the scale is 233 / 300, and 3 × 233 = 699 fits. With minColumns 0 the
    // division isn't reached.
    if (!sizes.empty() && sizes.front().x * float(minColumns) > breadth) {
        // Whole units, so that rounding can't cost the last column.
        const float scale = std::floor(breadth / float(minColumns)) / sizes.front().x;
        for (Vec2& size : sizes) size = {std::round(size.x * scale), size.y * scale};
    }
    return ListPlaces::MakeMasonry(sizes, breadth);
}

Ref<RecyclingListPresenter>& FlexListPresenter::GetLastGenerated() const {
    static Ref<RecyclingListPresenter> last;
    return last;
}
