#pragma once

#include "ui/Graphic.h"

// A smooth line across its rectangle: one stretch of a curve through evenly spaced heights.
class UICurveRenderer : public Graphic {
public:
    void Describe(Fields& fields) override;

    // Parts of the height: one width before the left edge, at both edges, and one width after the right edge.
    void SetValues(float aFirst, float aSecond, float aThird, float aFourth);
    // From `p1` at 0 to `p2` at 1.
    static Vec2 CatmullRomSpline(float t, Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3);

protected:
    void FillMesh(Mesh& aMesh) override;

private:
    void CreateLine(Mesh& aMesh, Vec2 aFrom, Vec2 aTo) const;

    float normalizedFirstValue = 0.5f;
    float normalizedSecondValue = 1;
    float normalizedThirdValue = 0.8f;
    float normalizedFourthValue = 0.5f;
    float lineWidth = 2;
};
