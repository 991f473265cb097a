#pragma once

#include "book_runtime/document/LayerRecord.h"
#include "scene/Component.h"

// Keeps an object's rotation equal to three angles in degrees, whatever else changes it. On the flat screen
// only the one about z shows.
class Rotation : public Component {
public:
    enum class Axis { x, y, z };

    void Describe(Fields& fields) override;

    const Xml::Vector3& GetAngles() const { return mRotation; }
    void SetAngles(const Xml::Vector3& aAngles);
    float GetX() const { return mRotation.x; }
    void SetX(float aDegrees) { SetAngles({aDegrees, mRotation.y, mRotation.z}); }
    float GetY() const { return mRotation.y; }
    void SetY(float aDegrees) { SetAngles({mRotation.x, aDegrees, mRotation.z}); }
    float GetZ() const { return mRotation.z; }
    void SetZ(float aDegrees) { SetAngles({mRotation.x, mRotation.y, aDegrees}); }
    void Rotate(float aX, float aY, float aZ);
    void Rotate(Axis aAxis, float aDegrees);

protected:
    void OnCreate() override { Apply(); }
    void OnEnable() override { Apply(); }
    void OnFrame() override { Apply(); }
    void OnFieldsSet() override { Apply(); }

private:
    void Apply();

    Xml::Vector3 mRotation;
};
