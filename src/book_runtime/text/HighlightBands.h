#pragma once

#include <vector>

#include "base/Geometry.h"

struct TextLayout;
struct TextMeasuresAdapter;

// Where the characters from `start` up to `end`, or the other way round, are highlighted: a band for each
// line that they stand on.

// In the units of the rectangle `place` that the text was laid out in, from its pivot. `spacing` is the
// band's extra height above and below a line.
std::vector<Rect> FindHighlightBands(const TextLayout& layout, int start, int end, Rect place, Vec2 spacing);

// In pixels of the picture, from its upper left corner.
std::vector<Rect> FindHighlightBands(const TextMeasuresAdapter& measures, int start, int end);
