/*
 * Gathers triangles in one list of vertices and one of indices, where a part knows only its first
 * index, so a texture has to be set before the triangles that it is for.
 */
#include "draw/Mesh.h"

#include "draw/VertexBounds.h"

void Mesh::Clear() {
    vertices.clear();
    indices.clear();
    parts.clear();
    panel.reset();
    hasSlantedEdges = false;
}

Rect Mesh::FindBounds() const { return FindVertexBounds(vertices); }

void Mesh::SetTexture(const std::shared_ptr<Texture>& texture) {
    if (!parts.empty() && parts.back().texture == texture) return;
    // A last part that got no triangles gives way, so setting textures twice in a row leaves no
    // empty part.
    if (!parts.empty() && parts.back().firstIndex == indices.size()) parts.pop_back();
    parts.push_back({texture, indices.size()});
}

void Mesh::AddQuad(Rect place, Color color, Rect uv) {
    if (parts.empty()) SetTexture(nullptr);
    const auto first = std::uint32_t(vertices.size());
    // Clockwise from the lower left; corners 0 and 2 are opposite, and both triangles share them.
    vertices.push_back({{place.x, place.y}, color, {uv.x, uv.y}});
    vertices.push_back({{place.x, place.Top()}, color, {uv.x, uv.Top()}});
    vertices.push_back({{place.Right(), place.Top()}, color, {uv.Right(), uv.Top()}});
    vertices.push_back({{place.Right(), place.y}, color, {uv.Right(), uv.y}});
    for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
}

void Mesh::AddTriangle(const Vertex& a, const Vertex& b, const Vertex& c) {
    if (parts.empty()) SetTexture(nullptr);
    for (const Vertex& vertex : {a, b, c}) {
        indices.push_back(std::uint32_t(vertices.size()));
        vertices.push_back(vertex);
    }
    hasSlantedEdges = true;
}
