#pragma once

// What a `pathType` means. A row of the path runs to the right, the next one back; 8 more is the same piece
// with an arrow.
namespace PathType {

constexpr int none = -1;
constexpr bool HasArrow(int type) { return type >= 8; }
constexpr bool ComesFromAbove(int type) { return type != none && type % 4 == 0; }
constexpr bool RunsBack(int type) { return type % 8 > 4; }

}  // namespace PathType
