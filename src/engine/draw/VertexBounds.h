#pragma once

#include <algorithm>

#include "base/Geometry.h"

// The smallest rectangle around all vertices, of a mesh or of the renderer.
template <class Vertices>
Rect FindVertexBounds(const Vertices& vertices) {
    if (vertices.empty()) return {};
    auto low = vertices.front().position;
    auto high = low;
    for (const auto& vertex : vertices) {
        low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
        high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}
