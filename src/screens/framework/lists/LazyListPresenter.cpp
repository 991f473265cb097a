/*
 * Lays out a recycling list in equal cells, sized by its fields and not by the rows.
 */
#include "screens/framework/lists/LazyListPresenter.h"

#include "scene/ComponentType.h"

REGISTER_COMPONENT(LazyListPresenter);

void LazyListPresenter::Describe(Fields& f) {
    RecyclingListPresenter::Describe(f);
    f("cellSize", cellSize)("colCount", colCount)("maxPadding", maxPadding);
    f("isLine", isLine)("repairLineReverse", repairLineReverse);
}

ListPlaces LazyListPresenter::MakePlaces(float breadth) const {
    // At breadth 1000, 5 columns without a width get 200 each. A colCount of 0 counts as 1, which
    // avoids a division by zero.
    const Vec2 cell{cellSize.x > 0 ? cellSize.x : breadth / float(std::max(colCount, 1)), cellSize.y};
    return ListPlaces::MakeGrid(int(listItems.size()), cell, colCount, breadth, maxPadding, isLine);
}

Ref<RecyclingListPresenter>& LazyListPresenter::GetLastGenerated() const {
    // One reference shared by all lists of this class.
    static Ref<RecyclingListPresenter> last;
    return last;
}
