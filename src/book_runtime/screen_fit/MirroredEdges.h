#pragma once

#include "ui/Graphic.h"

// Where a page's scenery ends before the screen does, goes on with its mirror image to both sides, whatever
// the scenery is made of. Fills the screen below the object that it continues.
class MirroredEdges : public Graphic {
public:
    void Describe(Fields& fields) override;

    Rect GetBounds() override;
    bool PreparePictures(bool isUrgent) override;

protected:
    void FillMesh(Mesh& mesh) override;

private:
    Ref<SceneObject> mSource;
};
