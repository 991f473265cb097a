#pragma once

#include "ui/GridLayout.h"

// A grid whose every second row runs the other way, so that its items form one winding path. It is at least
// as high as a parent of fixed height.
class GridLayoutForPlaylist : public GridLayout {
public:
    void CalculateLayoutInputVertical() override;

protected:
    Vec2 FindCell(const Cells& cells, int index) const override;
    void OnFrame() override { Change(mParentHeight, GetParentHeight()); }

private:
    float GetParentHeight() const;

    float mParentHeight = 0;  // watched: it is no input of a plain grid
};
