#pragma once

#include <cmath>
#include <numbers>

#include "base/Geometry.h"

// Maps points from one plane to another: scaled, turned, then moved.
struct Affine {
    Vec2 x{1, 0};  // where a step of one unit to the right leads
    Vec2 y{0, 1};  // and one upwards
    Vec2 origin;   // where (0, 0) comes to lie

    bool operator==(const Affine&) const = default;

    static Affine Create(Vec2 origin, float degrees, Vec2 scale) {
        if (degrees == 0) return {{scale.x, 0}, {0, scale.y}, origin};
        const float angle = degrees * std::numbers::pi_v<float> / 180;
        const float sine = std::sin(angle);
        const float cosine = std::cos(angle);
        return {Vec2{cosine, sine} * scale.x, Vec2{-sine, cosine} * scale.y, origin};
    }

    Vec2 MapVector(Vec2 vector) const { return x * vector.x + y * vector.y; }
    Vec2 operator()(Vec2 point) const { return origin + MapVector(point); }

    // First `inner`, then this.
    Affine operator*(const Affine& inner) const {
        return {MapVector(inner.x), MapVector(inner.y), (*this)(inner.origin)};
    }

    // A plane squeezed to nothing can't be mapped back: all its points then come from (0, 0).
    Affine Inverse() const {
        const float area = x.x * y.y - x.y * y.x;
        if (area == 0) return {{}, {}, {}};
        Affine inverse{{y.y / area, -x.y / area}, {-y.x / area, x.x / area}, {}};
        inverse.origin = -inverse.MapVector(origin);
        return inverse;
    }
};
