/*
 * Draws a smooth line through the middle two of four values, as a chain of quads. FillMesh places
 * the values in the rectangle, samples the spline between them and passes each pair of points to
 * CreateLine.
 */
#include "ui_kit/charts/UICurveRenderer.h"

#include "scene/ComponentType.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(UICurveRenderer);

void UICurveRenderer::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields("normalizedFirstValue", normalizedFirstValue)("normalizedSecondValue", normalizedSecondValue);
    fields("normalizedThirdValue", normalizedThirdValue)("normalizedFourthValue", normalizedFourthValue);
    fields("lineWidth", lineWidth);
}

void UICurveRenderer::SetValues(float aFirst, float aSecond, float aThird, float aFourth) {
    normalizedFirstValue = aFirst;
    normalizedSecondValue = aSecond;
    normalizedThirdValue = aThird;
    normalizedFourthValue = aFourth;
    SetDirty();
}

// Runs from p1 at t = 0 to p2 at t = 1; p0 and p3 only bend the way between them.
Vec2 UICurveRenderer::CatmullRomSpline(float t, Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3) {
    const Vec2 a1 = p0 * -t + p1 * (t + 1);
    const Vec2 a2 = p1 * (1 - t) + p2 * t;
    const Vec2 a3 = p2 * (2 - t) + p3 * (t - 1);
    const Vec2 b1 = a1 * ((1 - t) / 2) + a2 * ((t + 1) / 2);
    const Vec2 b2 = a2 * ((2 - t) / 2) + a3 * (t / 2);
    return b1 * (1 - t) + b2 * t;
}

void UICurveRenderer::FillMesh(Mesh& aMesh) {
    const Vec2 size = GetRect().GetSize();
    // Positions count from the centre: in a height of 200, a value of 0.75 lies at 50. The outer
    // two points lie beyond the sides.
    const auto point = [size](float x, float value) { return Vec2{x, value - 0.5f} * size; };
    const auto curve = [&](float t) {
        return CatmullRomSpline(t, point(-1.5f, normalizedFirstValue), point(-0.5f, normalizedSecondValue),
                                point(0.5f, normalizedThirdValue), point(1.5f, normalizedFourthValue));
    };
    // Gives five straight pieces, each starting where the last ended.
    constexpr float step = 0.2f;
    for (float t = 0; t < 1; t += step) CreateLine(aMesh, curve(t), curve(t + step));
}

void UICurveRenderer::CreateLine(Mesh& aMesh, Vec2 aFrom, Vec2 aTo) const {
    const Vec2 way = aFrom - aTo;
    // Two equal points would mean dividing by zero; their quad gets no width instead.
    const Vec2 along = way.Length() > 0.00001f ? way / way.Length() : Vec2();
    const Vec2 across = Vec2{along.y, -along.x} * (lineWidth / 2);
    aMesh.AddQuad({}, GetColor());
    // Taken after AddQuad, since growing the list can invalidate iterators.
    auto corner = aMesh.vertices.end() - 4;
    for (const Vec2 position : {aFrom + across, aFrom - across, aTo - across, aTo + across})
        corner++->position = position;
    aMesh.hasSlantedEdges = true;
}
