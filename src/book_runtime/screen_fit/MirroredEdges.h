#pragma once

#include "scene/Component.h"

class Image;

// On a screen that is wider than a page's backdrop, goes on with the picture's mirror image to both sides.
// Stands beside the `Image` of a layer.
class MirroredEdges : public Component {
protected:
    void OnFrame() override;

private:
    // `aSide` is -1 for the left, 1 for the right. `aGap` is a part of the picture's width.
    void Fill(Ref<Image>& aMirror, float aSide, float aGap);

    Ref<Image> mLeft;
    Ref<Image> mRight;
};
