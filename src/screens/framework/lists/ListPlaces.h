#pragma once

#include <span>
#include <vector>

#include "base/Geometry.h"

// Where the rows of a long list stand, whether an item shows them or not.
struct ListPlaces {
    struct Place {
        float along = 0;   // from the start of the list; never less than that of the row before
        float across = 0;  // from its left edge, or from the top of a line
        Vec2 size;
    };

    std::vector<Place> places;
    float length = 0;
    float longestPlace = 0;

    // Columns as wide as the first row; each row drops into the shortest. None when no column fits.
    static ListPlaces MakeMasonry(std::span<const Vec2> sizes, float width);
    // `countAcross` cells side by side in `breadth`, with equal gaps around them of at most `widestGap`.
    static ListPlaces MakeGrid(int rowCount, Vec2 cellSize, int countAcross, float breadth, float widestGap,
                               bool isLine);

    // The first of `count` rows in a run that lies around the stretch from `start` to `end`.
    int FindWindow(float start, float end, int count) const;
    // How many rows a stretch of that length touches at most, wherever it lies.
    int CountMostWithin(float length) const;
};
