#pragma once

#include <vector>

#include <SDL_render.h>

#include "base/Geometry.h"

// The opaque shapes of a frame, and what they hide of the triangles that are drawn before them. Without a
// graphics card, a frame costs as much as the pixels that it paints, however many are painted over again.
// Places are the renderer's: pixels from the upper left corner.
class Occlusion {
public:
    // An upright rectangle, perhaps with round corners.
    struct Shape {
        Rect place;
        float radius = 0;
        bool operator==(const Shape&) const = default;
    };

    void Clear() { mOccluders.clear(); }
    // `order` is the shape's place in the order of drawing, here and below.
    void Add(std::size_t order, const Shape& shape, const SDL_Rect& clip);

    // Whether the same shape is drawn over it, as a picture is over its placeholder.
    bool HasTwinAbove(std::size_t order, const Shape& shape, const SDL_Rect& clip) const;

    // The last triangles of a batch, which belong to one graphic.
    struct Triangles {
        std::vector<SDL_Vertex>& vertices;
        std::vector<int>& indices;
        std::size_t firstVertex = 0;
        std::size_t firstIndex = 0;
        bool beginsWithQuad = false;  // an upright one of one colour, which can be cut
    };
    void RemoveHidden(std::size_t order, const Triangles& triangles, const SDL_Rect& clip);

private:
    struct Occluder {
        std::size_t order = 0;
        Shape shape;
        SDL_Rect clip{};
        SDL_Rect solid{};  // pixels that it covers for certain

        bool Hides(SDL_FPoint point) const;
    };

    void RemoveTrianglesBehind(const Occluder& occluder, const Triangles& triangles, std::size_t firstIndex);
    void CutQuad(const Triangles& triangles, const SDL_Rect& clip) const;

    std::vector<Occluder> mOccluders;
    std::vector<const Occluder*> mAbove;  // the triangles at hand
    std::vector<char> mIsHidden;          // of each of their vertices
};
