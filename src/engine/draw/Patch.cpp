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

void AddTiles(std::vector<Span>& spans, Span middle, float tile) {
    const float count = (middle.to - middle.from) / tile;
    for (float i = 0; i < count; ++i) {
        const float part = std::min(count - i, 1.0f);
        const float to = part < 1 ? middle.to : middle.from + (i + 1) * tile;
        spans.push_back({middle.from + i * tile, to, middle.uvFrom,
                         middle.uvFrom + (middle.uvTo - middle.uvFrom) * part});
    }
}

std::vector<Span> Cut(Span whole, float low, float high, float uvLow, float uvHigh, float tile) {
    const float length = whole.to - whole.from;
    if (low + high > length) {
        const float factor = std::max(length, 0.0f) / (low + high);
        low *= factor;
        high *= factor;
    }
    const Span middle{whole.from + low, whole.to - high, whole.uvFrom + uvLow, whole.uvTo - uvHigh};
    std::vector<Span> spans{{whole.from, middle.from, whole.uvFrom, middle.uvFrom}};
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
    const Vec2 part = (point - place.Position()) / place.Size();
    return {point, color, uv.Position() + part * uv.Size()};
}

void Patch::AddFan(Mesh& mesh, const std::vector<Vec2>& outline, bool isClosed) const {
    const Vertex middle = At(place.Center());
    for (std::size_t i = 0; i + 1 < outline.size(); ++i)
        mesh.AddTriangle(middle, At(outline[i]), At(outline[i + 1]));
    if (isClosed) mesh.AddTriangle(middle, At(outline.back()), At(outline.front()));
}

// The corners' curves one after the other, `steps` pieces each, counter-clockwise.
std::vector<Vec2> Patch::FindRoundedOutline(float radius, int steps) const {
    const Vec2 inner = place.Size() / 2 - Vec2{radius, radius};
    std::vector<Vec2> outline;
    for (int corner = 0; corner < 4; ++corner) {
        const Vec2 side{corner == 0 || corner == 3 ? 1.0f : -1.0f, corner < 2 ? 1.0f : -1.0f};
        for (int step = 0; step <= steps; ++step) {
            const float angle = (float(corner) + float(step) / float(steps)) * pi / 2;
            outline.push_back(place.Center() + side * inner +
                              Vec2{std::cos(angle), std::sin(angle)} * radius);
        }
    }
    return outline;
}

void Patch::AddRounded(Mesh& mesh, float radius) const {
    if (place.width <= 0 || place.height <= 0) return;
    radius = std::min(radius, std::min(place.width, place.height) / 2);
    AddFan(mesh, FindRoundedOutline(radius, CountSteps(radius)), true);
}

void Patch::AddBand(Mesh& mesh, const std::vector<Vec2>& outer, const std::vector<Vec2>& inner) const {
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
    auto inner = hole.FindRoundedOutline(std::max(radius - width, 0.0f), CountSteps(radius));
    outer.push_back(outer.front());
    inner.push_back(inner.front());
    AddBand(mesh, outer, inner);
}

void Patch::AddArc(Mesh& mesh, float width, float amount, bool isClockwise) const {
    const float radius = std::min(place.width, place.height) / 2;
    if (radius <= 0 || amount <= 0) return;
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
    constexpr int rings = 8;
    constexpr int steps = 8;
    const float shortest = std::min(place.width, place.height) / 2;
    radius = std::min(radius, shortest);
    const float inset = std::min(blur, shortest);

    std::vector<Vec2> inner;
    Color innerColor;
    for (int ring = 0; ring <= rings; ++ring) {
        const float part = float(ring) / rings;
        const float growth = part * (inset + blur) - inset;
        const Patch grown{
            {place.x - growth, place.y - growth, place.width + 2 * growth, place.height + 2 * growth}};
        auto outer = grown.FindRoundedOutline(std::max(radius + growth, inset * part), steps);
        const Color outerColor = color.WithAlpha(color.a * (1 - part * part * (3 - 2 * part)));
        if (ring == 0) {
            Patch{place, color}.AddFan(mesh, outer, true);
        } else {
            for (std::size_t i = 0; i < outer.size(); ++i) {
                const std::size_t next = (i + 1) % outer.size();
                const Vertex a{inner[i], innerColor, {}}, b{inner[next], innerColor, {}};
                const Vertex c{outer[next], outerColor, {}}, d{outer[i], outerColor, {}};
                mesh.AddTriangle(a, b, c);
                mesh.AddTriangle(a, c, d);
            }
        }
        inner = std::move(outer);
        innerColor = outerColor;
    }
}

void Patch::AddSector(Mesh& mesh, float amount, bool isClockwise) const {
    if (place.width <= 0 || place.height <= 0 || amount <= 0) return;
    if (amount >= 1) return AddTo(mesh);
    const Vec2 half = place.Size() / 2;
    // Where a ray from the middle leaves the rectangle.
    const auto edge = [&](float angle) {
        const Vec2 direction{isClockwise ? std::sin(angle) : -std::sin(angle), std::cos(angle)};
        const float reach = std::min(half.x / std::max(std::abs(direction.x), 1e-6f),
                                     half.y / std::max(std::abs(direction.y), 1e-6f));
        return place.Center() + direction * reach;
    };
    const float end = amount * 2 * pi;
    const float corner = std::atan2(half.x, half.y);
    std::vector<Vec2> outline{edge(0)};
    for (const float angle : {corner, pi - corner, pi + corner, 2 * pi - corner}) {
        if (angle < end) outline.push_back(edge(angle));
    }
    outline.push_back(edge(end));
    AddFan(mesh, outline, false);
}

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
