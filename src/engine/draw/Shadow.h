#pragma once

#include "ui/Graphic.h"

// The soft shadow of a rounded panel. It stands before the panel's image on the same object.
class Shadow : public Graphic {
public:
    Shadow();
    void Describe(Fields& fields) override;

    Rect GetBounds() override;

protected:
    void FillMesh(Mesh& mesh) override;

private:
    Rect GetPlace() const;

    float mRadius = 36;  // of the panel's corners
    float mBlur = 24;
    float mDrop = 8;  // how far it lies below the panel
};
