/*
 * Builds the triangles for the shapes of one rectangle, with y pointing up. Round corners come
 * from FindRoundedOutline as a list of points, which other methods join to a middle quad, a second
 * outline or the next ring by position, so outlines that belong together need the same number of
 * steps. At finds the texture's point for a place, so a shape cuts its part out of the picture
 * without distorting it.
 */
#include "draw/Patch.h"

#include <numbers>

namespace {

constexpr float pi = std::numbers::pi_v<float>;

// Of a quarter circle: so many that no eye finds the corners of the curve.
int CountSteps(float radius) { return std::clamp(int(std::ceil(1.8f * std::sqrt(radius))), 3, 48); }

// A stretch of the rectangle along one axis, and of the texture that it shows.
struct Span {
    float from = 0;
    float to = 0;
    float uvFrom = 0;
    float uvTo = 0;
};

// More would never be told apart, and a tiny tile in outside data must not fill the memory.
constexpr float mostTiles = 256;

// The tile must be above 0, which Cut sees to. From 10 to 60 with a tile of 20 the count is 2.5:
// two whole tiles, then 50 to 60 with half the texture.
void AddTiles(std::vector<Span>& spans, Span middle, float tile) {
    const float count = (middle.to - middle.from) / tile;
    for (float i = 0; i < count; ++i) {
        const float part = std::min(count - i, 1.0f);
        // A whole tile ends at the same sum where the next one starts, and a partial one exactly
        // at the middle's end, so rounding opens no gaps.
        const float to = part < 1 ? middle.to : middle.from + (i + 1) * tile;
        spans.push_back({middle.from + i * tile, to, middle.uvFrom,
                         middle.uvFrom + (middle.uvTo - middle.uvFrom) * part});
    }
}

std::vector<Span> Cut(Span whole, float low, float high, float uvLow, float uvHigh, float tile) {
    const float length = whole.to - whole.from;
    // Borders that don't fit shrink by one factor: 30 and 10 on a length of 20 become 15 and 5.
    // The texture's borders stay as they are, so their picture is squeezed.
    if (low + high > length) {
        const float factor = std::max(length, 0.0f) / (low + high);
        low *= factor;
        high *= factor;
    }
    const Span middle{whole.from + low, whole.to - high, whole.uvFrom + uvLow, whole.uvTo - uvHigh};
    std::vector<Span> spans{{whole.from, middle.from, whole.uvFrom, middle.uvFrom}};
    // A tile of 0 means a stretched middle, and so does one that would repeat more than 256 times.
    if (tile > 0 && middle.to - middle.from <= tile * mostTiles) {
        AddTiles(spans, middle, tile);
    } else {
        spans.push_back(middle);
    }
    spans.push_back({middle.to, whole.to, middle.uvTo, whole.uvTo});
    std::erase_if(spans, [](const Span& span) { return span.to <= span.from; });
    return spans;
}

}  // namespace

Vertex Patch::At(Vec2 point) const {
    // An empty side would divide by 0; such a place shows the texture's lower left corner.
    const bool isEmpty = place.width == 0 || place.height == 0;
    const Vec2 part = isEmpty ? Vec2{} : (point - place.Position()) / place.Size();
    return {point, color, uv.Position() + part * uv.Size()};
}

void Patch::AddFan(Mesh& mesh, const std::vector<Vec2>& outline) const {
    const Vertex middle = At(place.Center());
    for (std::size_t i = 0; i + 1 < outline.size(); ++i)
        mesh.AddTriangle(middle, At(outline[i]), At(outline[i + 1]));
}

// The corners' curves one after the other, `steps` pieces each, counter-clockwise.
std::vector<Vec2> Patch::FindRoundedOutline(float radius, int steps) const {
    // From the middle to the centres of the curves, which holds only while the radius is at most
    // half the shorter side.
    const Vec2 inner = place.Size() / 2 - Vec2{radius, radius};
    std::vector<Vec2> outline(4 * std::size_t(steps + 1));
    for (int step = 0; step <= steps; ++step) {
        const float angle = float(step) / float(steps) * pi / 2;
        // The last spoke is written out because the cosine of a quarter turn in floats isn't quite
        // 0, and the straight edges would lean. Each spoke is then turned by 90 degrees for the
        // next corner.
        Vec2 spoke = step == steps ? Vec2{0, radius} : Vec2{std::cos(angle), std::sin(angle)} * radius;
        for (int corner = 0; corner < 4; ++corner) {
            const Vec2 side{corner == 0 || corner == 3 ? 1.0f : -1.0f, corner < 2 ? 1.0f : -1.0f};
            outline[std::size_t(corner * (steps + 1) + step)] = place.Center() + side * inner + spoke;
            spoke = {-spoke.y, spoke.x};
        }
    }
    return outline;
}

void Patch::AddRounded(Mesh& mesh, float radius) const {
    if (place.width <= 0 || place.height <= 0) return;
    radius = std::min(radius, std::min(place.width, place.height) / 2);
    // Steps grow with the square root of the radius, which keeps the gap between curve and polygon
    // below 0.1 until the limit of 48: radius 16 takes 8.
    AddRounded(mesh, radius, CountSteps(radius));
}

// A fan from the middle would be long, thin triangles, which cost several times their pixels.
void Patch::AddRounded(Mesh& mesh, float radius, int steps) const {
    // As large as fits within the curves, and leaves them room to be smoothed.
    const float inset = std::min(0.3f * radius + 1.5f, 0.9f * radius);
    // Radius 10 gives an inset of 4.5; radius 2 is held to 1.8, so that the quad keeps some area.
    const Rect middle{place.x + inset, place.y + inset, place.width - 2 * inset, place.height - 2 * inset};
    const Vec2 uvFrom = At(middle.Position()).uv;
    const Vec2 uvSize = At(middle.Position() + middle.Size()).uv - uvFrom;
    const auto quad = std::uint32_t(mesh.vertices.size());
    // Comes first, as Mesh::Panel needs. It also starts a part if there is none, which the
    // vertices and indices pushed directly below rely on.
    mesh.AddQuad(middle, color, {uvFrom.x, uvFrom.y, uvSize.x, uvSize.y});

    const auto outline = std::uint32_t(mesh.vertices.size());
    for (const Vec2 point : FindRoundedOutline(radius, steps)) mesh.vertices.push_back(At(point));
    const auto count = std::uint32_t(mesh.vertices.size()) - outline;
    // The quad's corners run clockwise from the lower left, the outline the other way from the upper right.
    const auto cornerOf = [&](std::uint32_t point) { return quad + (6 - 4 * point / count) % 4; };
    // Each piece of the outline makes a triangle with its quad corner, and a second one where the
    // corner changes, along a straight side. With 3 steps, 16 points give 16 + 4 triangles.
    for (std::uint32_t point = 0; point < count; ++point) {
        const std::uint32_t next = (point + 1) % count;
        mesh.indices.insert(mesh.indices.end(), {cornerOf(point), outline + point, outline + next});
        if (cornerOf(next) == cornerOf(point)) continue;
        mesh.indices.insert(mesh.indices.end(), {cornerOf(point), outline + next, cornerOf(next)});
    }
    mesh.hasSlantedEdges = true;
}

void Patch::AddPanel(Mesh& mesh, float radius) const {
    radius > 0 ? AddRounded(mesh, radius) : AddTo(mesh);
    const float shortest = std::min(place.width, place.height) / 2;
    // Holds only if the mesh was empty before. The radius is limited as in AddRounded, so that the
    // panel matches what is drawn.
    if (shortest > 0) mesh.panel = {place, radius > 0 ? std::min(radius, shortest) : 0};
}

void Patch::AddBand(Mesh& mesh, const std::vector<Vec2>& outer, const std::vector<Vec2>& inner) const {
    // Both lists need the same length, and a closed band has to repeat its first point at the end.
    for (std::size_t i = 0; i + 1 < outer.size(); ++i) {
        mesh.AddTriangle(At(inner[i]), At(outer[i]), At(outer[i + 1]));
        mesh.AddTriangle(At(inner[i]), At(outer[i + 1]), At(inner[i + 1]));
    }
}

void Patch::AddOutline(Mesh& mesh, float radius, float width) const {
    const float shortest = std::min(place.width, place.height) / 2;
    if (width >= shortest) return AddRounded(mesh, radius);
    radius = std::min(radius, shortest);
    const Patch hole{{place.x + width, place.y + width, place.width - 2 * width, place.height - 2 * width}};
    auto outer = FindRoundedOutline(radius, CountSteps(radius));
    // Takes the step count of the outer radius, so that the points pair up. When the line is wider
    // than the radius, the inner corner is square and its points coincide.
    auto inner = hole.FindRoundedOutline(std::max(radius - width, 0.0f), CountSteps(radius));
    outer.push_back(outer.front());
    inner.push_back(inner.front());
    AddBand(mesh, outer, inner);
}

void Patch::AddArc(Mesh& mesh, float width, float amount, bool isClockwise) const {
    const float radius = std::min(place.width, place.height) / 2;
    if (radius <= 0 || amount <= 0) return;
    // A quarter of a ring with radius 16 takes 4 * 0.25 * 8 = 8 steps.
    const int steps = int(std::ceil(4 * amount * float(CountSteps(radius))));
    std::vector<Vec2> outer, inner;
    for (int step = 0; step <= steps; ++step) {
        const float turns = std::fmod(amount * float(step) / float(steps), 1.0f);  // a whole ring has no seam
        const Vec2 direction{std::sin(turns * 2 * pi) * (isClockwise ? 1.0f : -1.0f),
                             std::cos(turns * 2 * pi)};
        outer.push_back(place.Center() + direction * radius);
        inner.push_back(place.Center() + direction * std::max(radius - width, 0.0f));
    }
    AddBand(mesh, outer, inner);
}

void Patch::AddBlurred(Mesh& mesh, float radius, float blur) const {
    if (place.width <= 0 || place.height <= 0) return;
    constexpr int rings = 6;
    const float shortest = std::min(place.width, place.height) / 2;
    radius = std::min(radius, shortest);
    const float inset = std::min(blur, shortest);
    const int steps = CountSteps(radius + blur) / 2;  // the blur hides their corners
    const auto count = std::uint32_t(4 * (steps + 1));

    for (int ring = 0; ring <= rings; ++ring) {
        const float part = float(ring) / rings;
        // Runs from -inset to +blur. With radius 10 and blur 6, ring 3 lies on the rectangle's own
        // edge with half the alpha, and ring 6 lies 6 outside it with none.
        const float growth = part * (inset + blur) - inset;
        const Patch grown{
            {place.x - growth, place.y - growth, place.width + 2 * growth, place.height + 2 * growth},
            color.WithAlpha(color.a * (1 - part * part * (3 - 2 * part)))};
        const float grownRadius = std::max(radius + growth, inset * part);
        if (ring == 0) {
            // This overload takes the shared step count and also works on an empty place: when the
            // blur reaches the middle, ring 1 still needs these points.
            grown.AddRounded(mesh, grownRadius, steps);
            continue;
        }
        const auto outer = std::uint32_t(mesh.vertices.size());
        // AddRounded and the later rings leave their outline as the last `count` vertices;
        // vertices added in between would break this.
        const std::uint32_t inner = outer - count;
        for (const Vec2 point : grown.FindRoundedOutline(grownRadius, steps)) {
            mesh.vertices.push_back({point, grown.color, {}});
        }
        for (std::uint32_t i = 0; i < count; ++i) {
            const std::uint32_t next = (i + 1) % count;
            mesh.indices.insert(mesh.indices.end(),
                                {inner + i, inner + next, outer + next, inner + i, outer + next, outer + i});
        }
    }
}

void Patch::AddSector(Mesh& mesh, float amount, bool isClockwise) const {
    if (place.width <= 0 || place.height <= 0 || amount <= 0) return;
    if (amount >= 1) return AddTo(mesh);
    const Vec2 half = place.Size() / 2;
    // Where a ray from the middle leaves the rectangle.
    const auto edge = [&](float angle) {
        const Vec2 direction{isClockwise ? std::sin(angle) : -std::sin(angle), std::cos(angle)};
        // The 1e-6 keeps a ray along an axis from dividing by 0; the other side's limit then
        // decides.
        const float reach = std::min(half.x / std::max(std::abs(direction.x), 1e-6f),
                                     half.y / std::max(std::abs(direction.y), 1e-6f));
        return place.Center() + direction * reach;
    };
    const float end = amount * 2 * pi;
    // The angle from the top to the first corner, 45 degrees in a square. Corners that the sector
    // passes join the outline, so that it follows the rectangle: half a square has the top, two
    // corners and the bottom, which makes 3 triangles.
    const float corner = std::atan2(half.x, half.y);
    std::vector<Vec2> outline{edge(0)};
    for (const float angle : {corner, pi - corner, pi + corner, 2 * pi - corner}) {
        if (angle < end) outline.push_back(edge(angle));
    }
    outline.push_back(edge(end));
    AddFan(mesh, outline);
}

// `border` is measured like the place, `uvBorder` like the texture. Four borders and a stretched
// middle make 3 x 3 quads; with 2.5 tiles each way it is 5 x 5.
void Patch::AddSliced(Mesh& mesh, Margins border, Margins uvBorder, Vec2 tile) const {
    const auto columns = Cut({place.x, place.Right(), uv.x, uv.Right()}, border.left, border.right,
                             uvBorder.left, uvBorder.right, tile.x);
    const auto rows = Cut({place.y, place.Top(), uv.y, uv.Top()}, border.bottom, border.top, uvBorder.bottom,
                          uvBorder.top, tile.y);
    for (const Span& row : rows) {
        for (const Span& column : columns) {
            mesh.AddQuad({column.from, row.from, column.to - column.from, row.to - row.from}, color,
                         {column.uvFrom, row.uvFrom, column.uvTo - column.uvFrom, row.uvTo - row.uvFrom});
        }
    }
}
