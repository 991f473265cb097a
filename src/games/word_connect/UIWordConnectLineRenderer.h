#pragma once

#include <vector>

#include "ui/Graphic.h"

// A thick line with round ends and joints.
class UIWordConnectLineRenderer : public Graphic {
public:
    void Describe(Fields& fields) override;

    std::vector<Vec2> points;  // relative to the pivot
    float lineWidth = 2;       // from the middle to either side
    void Redraw() { SetDirty(); }

protected:
    void FillMesh(Mesh& mesh) override;
};
