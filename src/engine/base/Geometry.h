/*
 * Plain value types for 2D layout: vectors, rectangles and margins, in floats. The binary vector
 * operators take their left operand by value and change that copy through the compound ones, so
 * operands stay as they were.
 */
#pragma once

#include <cmath>

struct Vec2 {
    float x = 0;
    float y = 0;

    bool operator==(const Vec2&) const = default;
    Vec2 operator-() const { return {-x, -y}; }
    // Both sums are built before the assignment, so adding a vector to itself works.
    Vec2& operator+=(Vec2 other) { return *this = {x + other.x, y + other.y}; }
    Vec2& operator-=(Vec2 other) { return *this = {x - other.x, y - other.y}; }
    Vec2& operator*=(float factor) { return *this = {x * factor, y * factor}; }

    float Length() const { return std::hypot(x, y); }
};

inline Vec2 operator+(Vec2 a, Vec2 b) { return a += b; }
inline Vec2 operator-(Vec2 a, Vec2 b) { return a -= b; }
inline Vec2 operator*(Vec2 a, float factor) { return a *= factor; }
inline Vec2 operator*(float factor, Vec2 a) { return a *= factor; }
// Component by component, not a dot product: (2, 3) * (4, 5) is (8, 15).
inline Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
inline Vec2 operator/(Vec2 a, Vec2 b) { return {a.x / b.x, a.y / b.y}; }
inline Vec2 operator/(Vec2 a, float divisor) { return {a.x / divisor, a.y / divisor}; }

// y grows upwards: (x, y) is the lower left corner.
struct Rect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    bool operator==(const Rect&) const = default;

    float Right() const { return x + width; }
    float Top() const { return y + height; }
    Vec2 Position() const { return {x, y}; }
    Vec2 Size() const { return {width, height}; }
    Vec2 Center() const { return {x + width / 2, y + height / 2}; }
    bool Contains(Vec2 point) const {
        // The left and lower edges belong to the rectangle, the right and upper ones don't. With x
        // 0 and width 10, a point at 10 belongs only to the neighbour that starts there, and a
        // rectangle without width contains nothing.
        return point.x >= x && point.x < Right() && point.y >= y && point.y < Top();
    }
};

// The distances of something from the four edges of what holds it.
struct Margins {
    float left = 0;
    float right = 0;
    float top = 0;
    float bottom = 0;

    bool operator==(const Margins&) const = default;
};
