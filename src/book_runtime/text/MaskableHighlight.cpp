/*
 * Draws each band as a rounded rectangle, widened a little at its sides, in the colour of the
 * graphic.
 */
#include "book_runtime/text/MaskableHighlight.h"

#include "draw/Patch.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(MaskableHighlight);

void MaskableHighlight::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields("roundness", mRoundness)("padding", mPadding);
}

void MaskableHighlight::SetBands(std::vector<Rect> aBands) {
    // Equal bands leave the mesh as it is, so callers may set them again freely.
    if (aBands == mBands) return;
    mBands = std::move(aBands);
    SetDirty();
}

void MaskableHighlight::FillMesh(Mesh& mesh) {
    for (const Rect& band : mBands) {
        // With the default values, a band 40 high grows by 2.4 on either side and gets a roundness
        // of 10.
        const float padding = mPadding * band.height;
        const Rect padded{band.x - padding, band.y, band.width + 2 * padding, band.height};
        Patch{padded, GetColor()}.AddRounded(mesh, mRoundness * band.height);
    }
}
