/*
 * Softens the edges of the triangles at the end of a vertex and index list. Outline first numbers
 * the places where vertices lie, then uses these numbers to find the sides that belong to one
 * triangle only. From the normals of those sides it works out a shift for each place, pulls the
 * vertices in by it and adds a transparent rim outside. The order matters, since each step reads
 * what the one before stored.
 */
#include "draw/SmoothOutline.h"

#include <numeric>

#include "base/Geometry.h"

namespace {

struct Edge {
    int from = 0;  // vertices
    int to = 0;
    Vec2 normal;  // outwards
};

Vec2 At(const SDL_Vertex& vertex) { return {vertex.position.x, vertex.position.y}; }

class Outline {
public:
    Outline(std::vector<SDL_Vertex>& vertices, std::vector<int>& indices, std::size_t firstVertex,
            std::size_t firstIndex)
        : mVertices(vertices), mIndices(indices), mFirstVertex(firstVertex) {
        FindCorners();
        FindEdges(firstIndex);
    }

    // One slanted side is enough to fade the whole outline; without any sides the answer is true
    // and nothing changes.
    bool IsUpright() const {
        return std::all_of(mEdges.begin(), mEdges.end(), [](const Edge& edge) {
            return std::min(std::abs(edge.normal.x), std::abs(edge.normal.y)) < 0.001f;
        });
    }

    // Moves the outline half a pixel inwards, and fades from there to half a pixel outside.
    void Fade() {
        FindOffsets();
        // Taken before the rim adds vertices, since those have no corner to look up.
        const std::size_t count = mVertices.size();
        for (std::size_t i = mFirstVertex; i < count; ++i) Move(mVertices[i], -OffsetOf(int(i)));
        for (const Edge& edge : mEdges) {
            const int outerFrom = AddOuter(edge.from);
            const int outerTo = AddOuter(edge.to);
            for (int vertex : {edge.from, edge.to, outerTo, edge.from, outerTo, outerFrom}) {
                mIndices.push_back(vertex);
            }
        }
    }

private:
    // Vertices at the same place are one corner, so that pieces laid side by side have no edge between them.
    void FindCorners() {
        std::vector<int> order(mVertices.size() - mFirstVertex);
        std::iota(order.begin(), order.end(), int(mFirstVertex));
        const auto place = [this](int i) {
            return std::pair(mVertices[i].position.x, mVertices[i].position.y);
        };
        // Sorting brings equal places next to each other, so comparing neighbours is enough to
        // number them: two triangles with six vertices that form a square get four corners.
        std::sort(order.begin(), order.end(), [&](int a, int b) { return place(a) < place(b); });
        mCorners.resize(order.size());
        int corner = 0;
        for (std::size_t i = 0; i < order.size(); ++i) {
            if (i > 0 && place(order[i]) != place(order[i - 1])) ++corner;
            mCorners[order[i] - mFirstVertex] = corner;
        }
        mOffsets.resize(order.empty() ? 0 : corner + 1);
    }

    int CornerOf(int vertex) const { return mCorners[vertex - mFirstVertex]; }
    Vec2 OffsetOf(int vertex) const { return mOffsets[CornerOf(vertex)]; }

    // Those that only one triangle has.
    void FindEdges(std::size_t firstIndex) {
        std::vector<Edge> edges;
        std::vector<std::pair<int, int>> sides;
        for (std::size_t i = firstIndex; i + 2 < mIndices.size(); i += 3) {
            std::array corners{mIndices[i], mIndices[i + 1], mIndices[i + 2]};
            const Vec2 a = At(mVertices[corners[0]]);
            const Vec2 ab = At(mVertices[corners[1]]) - a;
            const Vec2 ac = At(mVertices[corners[2]]) - a;
            const float area = ab.x * ac.y - ab.y * ac.x;
            // Without an area there is no outside, and a side of no length would lead to a
            // division by zero below.
            if (area == 0) continue;
            // Turned the same way round, neighbours run along their common side in opposite
            // directions, which the search below relies on. Only this copy is swapped, not the
            // mesh.
            if (area < 0) std::swap(corners[1], corners[2]);
            for (int side = 0; side < 3; ++side) {
                const int from = corners[side];
                const int to = corners[(side + 1) % 3];
                const Vec2 along = At(mVertices[to]) - At(mVertices[from]);
                edges.push_back({from, to, Vec2{along.y, -along.x} / along.Length()});
                sides.emplace_back(CornerOf(from), CornerOf(to));
            }
        }
        std::sort(sides.begin(), sides.end());
        for (const Edge& edge : edges) {
            const std::pair opposite(CornerOf(edge.to), CornerOf(edge.from));
            if (!std::binary_search(sides.begin(), sides.end(), opposite)) mEdges.push_back(edge);
        }
    }

    void FindOffsets() {
        for (const Edge& edge : mEdges) {
            mOffsets[CornerOf(edge.from)] += edge.normal;
            mOffsets[CornerOf(edge.to)] += edge.normal;
        }
        for (Vec2& offset : mOffsets) {
            // Half a pixel from both edges that meet here, but not far out at the tip of a needle.
            const float square = offset.x * offset.x + offset.y * offset.y;
            // Dividing the sum of two unit normals by its square gives the shift: at a right angle
            // (1, 1) has the square 2 and becomes (0.5, 0.5). The lower limit of 0.5 keeps the
            // shift below about 1.42 pixels.
            if (square > 0) offset *= 1 / std::max(square, 0.5f);
        }
    }

    int AddOuter(int vertex) {
        SDL_Vertex outer = mVertices[vertex];
        // The vertex already stands half a pixel inside, so twice the offset brings it half a
        // pixel outside.
        Move(outer, OffsetOf(vertex) * 2);
        outer.color = {0, 0, 0, 0};
        mVertices.push_back(outer);
        return int(mVertices.size()) - 1;
    }

    static void Move(SDL_Vertex& vertex, Vec2 by) {
        vertex.position.x += by.x;
        vertex.position.y += by.y;
    }

    std::vector<SDL_Vertex>& mVertices;
    std::vector<int>& mIndices;
    std::size_t mFirstVertex;
    std::vector<int> mCorners;   // of each vertex
    std::vector<Vec2> mOffsets;  // of each corner
    std::vector<Edge> mEdges;
};

}  // namespace

void SmoothOutline(std::vector<SDL_Vertex>& vertices, std::vector<int>& indices, std::size_t firstVertex,
                   std::size_t firstIndex) {
    // The indices from firstIndex on must point at vertices from firstVertex on, since corners are
    // looked up by the difference.
    Outline outline(vertices, indices, firstVertex, firstIndex);
    if (!outline.IsUpright()) outline.Fade();
}
