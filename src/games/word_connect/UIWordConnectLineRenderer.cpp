/*
 * Draws a path through the given points as a mesh, one closed outline for each pair of neighbours.
 * Fewer than two points give no triangles.
 */
#include "games/word_connect/UIWordConnectLineRenderer.h"

#include <numbers>

#include "scene/ComponentType.h"

REGISTER_COMPONENT(UIWordConnectLineRenderer);

namespace {

constexpr int segmentsOfEnd = 12;

}  // namespace

void UIWordConnectLineRenderer::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields("lineWidth", lineWidth);
}

// Every stretch is one shape with two half circles, so that no edges show where they meet.
void UIWordConnectLineRenderer::FillMesh(Mesh& mesh) {
    for (std::size_t i = 1; i < points.size(); ++i) {
        const Vec2 along = points[i] - points[i - 1];
        const float angle = std::atan2(along.y, along.x);
        // Steps 0 to 12 turn from -90 to 90 degrees around the end point, 13 to 25 from 90 to 270
        // around the start. Steps 12 and 13 share a direction, so the line between them is a
        // straight side.
        const auto rim = [&](int step) {
            const bool isAtEnd = step <= segmentsOfEnd;
            const int turned = isAtEnd ? step : step - 1;
            const float direction =
                angle + std::numbers::pi_v<float> * (static_cast<float>(turned) / segmentsOfEnd - 0.5f);
            const Vec2 center = isAtEnd ? points[i] : points[i - 1];
            return Vertex{
                center + Vec2{std::cos(direction), std::sin(direction)} * lineWidth, GetColor(), {}};
        };
        // A fan of 24 triangles from rim point 0.
        for (int step = 1; step <= 2 * segmentsOfEnd; ++step)
            mesh.AddTriangle(rim(0), rim(step), rim(step + 1));
    }
}
