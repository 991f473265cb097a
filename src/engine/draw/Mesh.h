#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "base/Color.h"
#include "base/Geometry.h"
#include "draw/Texture.h"

struct Vertex {
    Vec2 position;
    Color color;
    Vec2 uv;  // from 0 to 1, from the texture's lower left corner
};

// Coloured, textured triangles. Consecutive parts may have different textures.
class Mesh {
public:
    struct Part {
        std::shared_ptr<Texture> texture;  // none: plain colour
        std::size_t firstIndex = 0;
    };

    void Clear();
    bool IsEmpty() const { return indices.empty(); }
    Rect FindBounds() const;

    // What is added from now on has this texture.
    void SetTexture(const std::shared_ptr<Texture>& texture);
    void AddQuad(Rect place, Color color, Rect uv = {0, 0, 1, 1});
    void AddTriangle(const Vertex& a, const Vertex& b, const Vertex& c);

    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
    std::vector<Part> parts;  // at least one when there are triangles

    // Set when the whole mesh is one rectangle of one colour, perhaps with round corners, and begins with a
    // quad for its middle. Such a one hides what lies behind it, and is cut where it is hidden itself.
    struct Panel {
        Rect place;
        float radius = 0;
    };
    std::optional<Panel> panel;

    // Slanted edges are smoothed, which glyphs and others that end in transparent pixels can do without.
    bool isSmoothed = true;
    bool hasSlantedEdges = false;
};
