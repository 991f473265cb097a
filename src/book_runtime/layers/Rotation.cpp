/*
 * Keeps three angles for a layer and turns its rectangle by the z angle alone. Every change goes
 * through SetAngles(), which stores the angles and applies them.
 */
#include "book_runtime/layers/Rotation.h"

#include "scene/ComponentType.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(Rotation);

void Rotation::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("angles", mRotation);
}

void Rotation::SetAngles(const Xml::Vector3& aAngles) {
    mRotation = aAngles;
    Apply();
}

void Rotation::Rotate(float aX, float aY, float aZ) {
    SetAngles({mRotation.x + aX, mRotation.y + aY, mRotation.z + aZ});
}

void Rotation::Rotate(Axis aAxis, float aDegrees) {
    switch (aAxis) {
        case Axis::x:
            return Rotate(aDegrees, 0, 0);
        case Axis::y:
            return Rotate(0, aDegrees, 0);
        case Axis::z:
            return Rotate(0, 0, aDegrees);
    }
}

void Rotation::Apply() {
    // An angle that is already set isn't written again; x and y are only stored.
    if (GetRect().GetRotation() != mRotation.z) GetRect().SetRotation(mRotation.z);
}
