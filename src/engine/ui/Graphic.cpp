/*
 * Keeps a graphic's mesh and fills it again only when it is asked for after a change. A new
 * colour, set fields and switching on or off mark it and the canvas as out of date.
 */
#include "ui/Graphic.h"

#include "ui/Canvas.h"
#include "ui/RectTransform.h"

void Graphic::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Property("color", &Graphic::GetColor, &Graphic::SetColor);
    fields.Property("alpha", &Graphic::GetAlpha, &Graphic::SetAlpha);
    fields("hit", mIsHit);
}

void Graphic::SetColor(Color color) {
    if (color == mColor) return;
    mColor = color;
    SetDirty();
}

Rect Graphic::GetBounds() {
    GetMesh();
    return mMeshBounds;
}

const Mesh& Graphic::GetMesh() {
    const Rect rect = GetRect().GetLocalRect();
    // A new size is noticed here by comparison, so nobody has to report it.
    if (mIsDirty || rect != mMeshRect) {
        // Reset before FillMesh, so that a mark set during the filling lasts until the next call.
        mIsDirty = false;
        mMeshRect = rect;
        mMesh.Clear();
        FillMesh(mMesh);
        mMeshBounds = mMesh.FindBounds();
    }
    return mMesh;
}

void Graphic::SetDirty() {
    mIsDirty = true;
    Canvas::SetDirty();
}

void Graphic::OnDisable() {
    mMesh.Clear();  // it holds on to its pictures
    SetDirty();
}
