/*
 * Drops or cuts triangles that opaque shapes drawn later will cover. The shapes are gathered with
 * Add, each with its clip and the whole pixels that it covers, and have to be there before
 * RemoveHidden looks at what lies below them. RemoveHidden takes one graphic's triangles from the
 * end of a batch: it drops them all if one shape covers them, else those whose three corners are
 * hidden, and last cuts holes into the leading quad.
 */
#include "draw/Occlusion.h"

#include <algorithm>
#include <span>

#include "draw/VertexBounds.h"

namespace {

// A smaller hole saves less than the triangles around it cost.
constexpr int leastHolePixels = 48 * 48;

// The pixels of `clip` whose middles lie at least `inset` within `place`.
SDL_Rect FindPixelsWithin(Rect place, float inset, const SDL_Rect& clip) {
    // Rounding an edge picks pixels by their middles: a left edge at 10.4 gives pixel 10, whose
    // middle is 10.5, and one at 10.6 gives 11. A large inset can make the width or height
    // negative, which CountPixels takes as no pixels.
    const auto toPixel = [](float edge, int first, int count) {
        return int(std::lround(std::clamp(edge, float(first), float(first + count))));
    };
    const int left = toPixel(place.x + inset, clip.x, clip.w);
    const int top = toPixel(place.y + inset, clip.y, clip.h);
    return {left, top, toPixel(place.Right() - inset, clip.x, clip.w) - left,
            toPixel(place.Top() - inset, clip.y, clip.h) - top};
}

bool Encloses(const SDL_Rect& outer, const SDL_Rect& inner) {
    return inner.x >= outer.x && inner.y >= outer.y && inner.x + inner.w <= outer.x + outer.w &&
           inner.y + inner.h <= outer.y + outer.h;
}

SDL_Rect FindOverlap(const SDL_Rect& a, const SDL_Rect& b) {
    const int left = std::max(a.x, b.x);
    const int top = std::max(a.y, b.y);
    return {left, top, std::max(std::min(a.x + a.w, b.x + b.w) - left, 0),
            std::max(std::min(a.y + a.h, b.y + b.h) - top, 0)};
}

int CountPixels(const SDL_Rect& area) { return std::max(area.w, 0) * std::max(area.h, 0); }

// Answers whether any piece was cut.
bool CutHole(std::vector<SDL_Rect>& pieces, const SDL_Rect& solid) {
    bool isCut = false;
    // Backwards, because the rests go to the end: they aren't visited again, and the pieces still
    // to come keep their places.
    for (std::size_t i = pieces.size(); i-- > 0;) {
        const SDL_Rect piece = pieces[i];
        const SDL_Rect hole = FindOverlap(piece, solid);
        // A piece of fewer than 2304 pixels goes only when it is covered whole.
        if (CountPixels(hole) < std::min(leastHolePixels, CountPixels(piece))) continue;
        pieces.erase(pieces.begin() + std::ptrdiff_t(i));
        const int right = hole.x + hole.w;
        const int bottom = hole.y + hole.h;
        for (const SDL_Rect rest : {SDL_Rect{piece.x, piece.y, piece.w, hole.y - piece.y},
                                    {piece.x, bottom, piece.w, piece.y + piece.h - bottom},
                                    {piece.x, hole.y, hole.x - piece.x, hole.h},
                                    {right, hole.y, piece.x + piece.w - right, hole.h}}) {
            if (CountPixels(rest) > 0) pieces.push_back(rest);
        }
        isCut = true;
    }
    return isCut;
}

// A round corner is a smoothed polygon, which ends a little within the curve.
float FindSoftEdge(float radius) { return 1 + 0.035f * radius; }

}  // namespace

void Occlusion::Add(std::size_t order, const Shape& shape, const SDL_Rect& clip) {
    constexpr float rounding = 0.01f;  // the graphics driver's, where an edge halves a pixel
    // A square corner set in by 0.293 of the radius from both sides touches the curve, so 0.3 lies
    // just within. With radius 20 the inset is 6 + 1.7 = 7.7.
    const float inset = shape.radius > 0 ? 0.3f * shape.radius + FindSoftEdge(shape.radius) : rounding;
    const SDL_Rect solid = FindPixelsWithin(shape.place, inset, clip);
    if (CountPixels(solid) > 0) mOccluders.push_back({order, shape, clip, solid});
}

bool Occlusion::HasTwinAbove(std::size_t order, const Shape& shape, const SDL_Rect& clip) const {
    return std::ranges::any_of(mOccluders, [&](const Occluder& occluder) {
        return occluder.order > order && occluder.shape == shape && Encloses(occluder.clip, clip);
    });
}

bool Occlusion::Occluder::Hides(SDL_FPoint point) const {
    const Vec2 center = shape.place.Center();
    const float edge = FindSoftEdge(shape.radius);
    const float corner = std::max(shape.radius, edge);
    // How far the point lies beyond the centres of the corner curves, 0 between them. With radius
    // 20 the soft edge is 1.7, so at a corner the point must be within 18.3 of the centre; with
    // radius 0 it must be 1 pixel inside.
    const float x = std::max(std::abs(point.x - center.x) - shape.place.width / 2 + corner, 0.0f);
    const float y = std::max(std::abs(point.y - center.y) - shape.place.height / 2 + corner, 0.0f);
    return x * x + y * y <= (corner - edge) * (corner - edge);
}

void Occlusion::RemoveHidden(std::size_t order, const Triangles& triangles, const SDL_Rect& clip) {
    const Rect bounds = FindVertexBounds(std::span(triangles.vertices).subspan(triangles.firstVertex));
    const SDL_Rect painted = FindPixelsWithin(bounds, -0.01f, clip);
    mAbove.clear();
    for (const Occluder& occluder : mOccluders) {
        if (occluder.order <= order || CountPixels(FindOverlap(occluder.solid, painted)) == 0) continue;
        // Cutting off the end of the list is enough, as these triangles are the batch's last;
        // their vertices stay, unused.
        if (Encloses(occluder.solid, painted)) return triangles.indices.resize(triangles.firstIndex);
        mAbove.push_back(&occluder);
    }
    // The quad's six indices are passed over, since CutQuad expects them still at firstIndex.
    const std::size_t afterQuad = triangles.firstIndex + (triangles.beginsWithQuad ? 6 : 0);
    for (const Occluder* occluder : mAbove) {
        // Hides knows the shape but not its clip, so a shape whose clip leaves out painted pixels
        // can't be used here. CutQuad still can use it, as `solid` is already clipped.
        if (Encloses(occluder->clip, painted)) RemoveTrianglesBehind(*occluder, triangles, afterQuad);
    }
    if (triangles.beginsWithQuad && !mAbove.empty()) CutQuad(triangles, clip);
}

// The shape is convex: it hides a triangle when it hides its corners.
void Occlusion::RemoveTrianglesBehind(const Occluder& occluder, const Triangles& triangles,
                                      std::size_t firstIndex) {
    mIsHidden.clear();
    for (const SDL_Vertex& vertex : std::span(triangles.vertices).subspan(triangles.firstVertex)) {
        mIsHidden.push_back(occluder.Hides(vertex.position));
    }
    const auto isHidden = [&](int vertex) { return mIsHidden[std::size_t(vertex) - triangles.firstVertex]; };
    // Kept triangles move up within the same list; `kept` can't pass `corners`, so nothing is
    // overwritten before it is read.
    auto kept = triangles.indices.begin() + std::ptrdiff_t(firstIndex);
    for (auto corners = kept; corners != triangles.indices.end(); corners += 3) {
        if (std::all_of(corners, corners + 3, isHidden)) continue;
        for (int i = 0; i < 3; ++i) *kept++ = corners[i];
    }
    triangles.indices.erase(kept, triangles.indices.end());
}

// Along the edges of pixels. The quad's own edges stay where they are, as other triangles may join it there.
void Occlusion::CutQuad(const Triangles& triangles, const SDL_Rect& clip) const {
    auto& vertices = triangles.vertices;
    auto& indices = triangles.indices;
    // Copies, since push_back below can move the vertices.
    const SDL_Vertex from = vertices[triangles.firstVertex];
    const SDL_Vertex to = vertices[triangles.firstVertex + 2];
    const auto [left, right] = std::minmax(from.position.x, to.position.x);
    const auto [top, bottom] = std::minmax(from.position.y, to.position.y);
    if (left == right || top == bottom) return;

    // Grown by half a pixel, so that pixels which the quad only touches count too: 10.3 to 20.3
    // gives 10 to 21. The clamp below puts the outer corners back to 10.3 and 20.3.
    std::vector pieces{FindPixelsWithin({left, top, right - left, bottom - top}, -0.5f, clip)};
    bool isCut = false;
    for (const Occluder* occluder : mAbove) isCut |= CutHole(pieces, occluder->solid);
    if (!isCut) return;

    const auto quad = indices.begin() + std::ptrdiff_t(triangles.firstIndex);
    indices.erase(quad, quad + 6);
    for (const SDL_Rect& piece : pieces) {
        // Comes before the piece's vertices, so that the size is the number of its first corner:
        // upper left, then lower left, upper right, lower right.
        for (const int corner : {0, 1, 2, 1, 3, 2}) indices.push_back(int(vertices.size()) + corner);
        for (const int column : {piece.x, piece.x + piece.w}) {
            for (const int row : {piece.y, piece.y + piece.h}) {
                const float x = std::clamp(float(column), left, right);
                const float y = std::clamp(float(row), top, bottom);
                const float across = (x - from.position.x) / (to.position.x - from.position.x);
                const float down = (y - from.position.y) / (to.position.y - from.position.y);
                vertices.push_back({{x, y},
                                    from.color,
                                    {std::lerp(from.tex_coord.x, to.tex_coord.x, across),
                                     std::lerp(from.tex_coord.y, to.tex_coord.y, down)}});
            }
        }
    }
}
