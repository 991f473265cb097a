#pragma once

#include "draw/Mesh.h"
#include "scene/Component.h"

// Something drawn in its object's rectangle. Derived classes fill a mesh, which is kept until they say that
// it is out of date.
class Graphic : public Component {
public:
    void Describe(Fields& fields) override;

    Color GetColor() const { return mColor; }
    virtual void SetColor(Color color);
    float GetAlpha() const { return mColor.a; }
    void SetAlpha(float alpha) { SetColor(mColor.WithAlpha(alpha)); }

    // Whether pointers hit it, over its whole rectangle, transparent or not.
    bool IsHit() const { return mIsHit; }
    void SetHit(bool isHit) { mIsHit = isHit; }

    // Called by the drawing step, in this order; the last two only for what can be seen.
    virtual Rect GetBounds();  // that hold all it draws, relative to the pivot
    // False while it waits for a picture; an urgent one is decoded at once.
    virtual bool PreparePictures(bool /*isUrgent*/) { return true; }
    const Mesh& GetMesh();

protected:
    // Fills the mesh in canvas units relative to the pivot.
    virtual void FillMesh(Mesh& mesh) = 0;
    void SetDirty();                          // the mesh must be filled anew
    void SetMeshDirty() { mIsDirty = true; }  // the same while the frame is being drawn
    void OnFieldsSet() override { SetDirty(); }
    void OnEnable() override { SetDirty(); }
    void OnDisable() override;

private:
    Color mColor;
    bool mIsHit = true;
    bool mIsDirty = true;
    Mesh mMesh;
    Rect mMeshRect;
    Rect mMeshBounds;
};
