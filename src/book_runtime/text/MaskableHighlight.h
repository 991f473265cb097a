#pragma once

#include <vector>

#include "ui/Graphic.h"

// The soft bands behind highlighted words, in its object's units from the pivot.
class MaskableHighlight : public Graphic {
public:
    void Describe(Fields& fields) override;

    const std::vector<Rect>& GetBands() const { return mBands; }
    void SetBands(std::vector<Rect> aBands);

protected:
    void FillMesh(Mesh& mesh) override;

private:
    std::vector<Rect> mBands;
    // As parts of a band's height.
    float mRoundness = 0.25f;
    float mPadding = 0.06f;  // on the left and on the right
};
