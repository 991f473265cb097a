/*
 * Draws a soft-edged copy of the object's own rect, lowered by the drop. The bounds start from the
 * same lowered place as the mesh.
 */
#include "draw/Shadow.h"

#include "draw/Patch.h"
#include "scene/ComponentType.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(Shadow);

Shadow::Shadow() {
    SetColor({0.17f, 0.16f, 0.3f, 0.14f});
    SetHit(false);
}

void Shadow::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields("radius", mRadius)("blur", mBlur)("drop", mDrop);
}

Rect Shadow::GetPlace() const {
    Rect place = GetRect().GetLocalRect();
    place.y -= mDrop;
    return place;
}

// The blur counts on both sides: a width of 100 with a blur of 24 gives 148.
Rect Shadow::GetBounds() {
    const Rect place = GetPlace();
    return {place.x - mBlur, place.y - mBlur, place.width + 2 * mBlur, place.height + 2 * mBlur};
}

void Shadow::FillMesh(Mesh& mesh) {
    mesh.isSmoothed = false;
    Patch{GetPlace(), GetColor()}.AddBlurred(mesh, mRadius, mBlur);
}
