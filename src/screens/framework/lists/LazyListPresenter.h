#pragma once

#include "screens/framework/lists/RecyclingListPresenter.h"

// Cells of one size: a grid that scrolls down, or a line that scrolls sideways.
class LazyListPresenter : public RecyclingListPresenter {
public:
    Vec2 cellSize{400, 400};  // without a width, the cells of a grid share its whole width
    int colCount = 5;         // cells side by side: the columns of a grid, the lanes of a line
    float maxPadding = 100;   // the widest gap between them
    bool isLine = false;
    bool repairLineReverse = false;  // a line runs from left to right; else from right to left

    void Describe(Fields& f) override;

protected:
    ListPlaces MakePlaces(float breadth) const override;
    bool IsLine() const override { return isLine; }
    bool IsLeftward() const override { return !repairLineReverse; }
    Ref<RecyclingListPresenter>& GetLastGenerated() const override;
};
