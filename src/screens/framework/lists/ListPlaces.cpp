/*
 * Works out where the items of a list lie along and across its scroll direction, and which of them
 * a view needs. The two makers add places in ascending order of `along`; FindWindow needs that for
 * its binary searches and CountMostWithin for its moving end. longestPlace tells how far before
 * the view an item can start and still reach into it.
 */
#include "screens/framework/lists/ListPlaces.h"

#include <algorithm>
#include <cmath>

ListPlaces ListPlaces::MakeMasonry(std::span<const Vec2> sizes, float width) {
    const float columnWidth = sizes.empty() ? 0 : sizes.front().x;
    const float columnCount = columnWidth < 0.1f ? 0 : std::floor(width / columnWidth);
    // Without a usable first width, or with a width too narrow for one column, the result has no
    // places, even if there are sizes.
    if (columnCount < 1 || !std::isfinite(columnCount)) return {};
    // Width 1000 holds 3 columns of 300; the 100 left over make 4 gaps of 25, so the columns start
    // at 25, 350 and 675.
    const float gap = (width - columnWidth * columnCount) / (columnCount + 1);

    ListPlaces list;
    list.places.reserve(sizes.size());
    std::vector<float> heights(static_cast<std::size_t>(columnCount));
    for (const Vec2 size : sizes) {
        // Of equal columns the leftmost is taken, so the first row fills from the left. The
        // shortest height never falls, which keeps `along` ascending.
        const auto shortest = std::ranges::min_element(heights);
        const auto column = float(shortest - heights.begin());
        list.places.push_back({*shortest, columnWidth * column + gap * (column + 1), size});
        *shortest += size.y;
        list.longestPlace = std::max(list.longestPlace, size.y);
    }
    list.length = std::ranges::max(heights);
    return list;
}

ListPlaces ListPlaces::MakeGrid(int rowCount, Vec2 cellSize, int countAcross, float breadth, float widestGap,
                                bool isLine) {
    countAcross = std::max(countAcross, 1);
    const float cellLength = isLine ? cellSize.x : cellSize.y;
    const float cellBreadth = isLine ? cellSize.y : cellSize.x;
    // Breadth 1000 with 4 cells of 200 leaves 200 for 5 gaps, so 40 each, or 30 if that is the
    // widest allowed.
    const float gap =
        std::min((breadth - cellBreadth * float(countAcross)) / float(countAcross + 1), widestGap);

    ListPlaces list{.longestPlace = cellLength};
    for (int row = 0; row < rowCount; ++row) {
        const auto slot = float(row % countAcross);
        // The first lane of a line runs along its top edge.
        const float across = (cellBreadth + gap) * slot + (isLine ? 0 : gap);
        list.places.push_back({float(row / countAcross) * cellLength, across, cellSize});
        list.length = list.places.back().along + cellLength;
    }
    return list;
}

int ListPlaces::FindWindow(float start, float end, int count) const {
    const auto firstSeen = std::ranges::upper_bound(places, start - longestPlace, {}, &Place::along);
    const auto firstBeyond = std::ranges::lower_bound(places, end, {}, &Place::along);
    // Centres `count` places on the visible ones. With cells of 100 in one column, a view from 250
    // to 450 sees places 2 to 4; for a count of 6, (2 + 5 - 6 + 1) / 2 = 1, so the window holds 1
    // to 6.
    const auto first = int((firstSeen - places.begin()) + (firstBeyond - places.begin()) - count + 1) / 2;
    // The inner maximum keeps the upper bound from going below 0 when count exceeds the places,
    // which std::clamp doesn't allow.
    return std::clamp(first, 0, std::max(int(places.size()) - count, 0));
}

int ListPlaces::CountMostWithin(float length) const {
    std::ptrdiff_t most = 0;
    auto beyond = places.begin();
    for (auto first = places.begin(); first != places.end(); ++first) {
        // Spans the same range that FindWindow searches, so the result is enough at every scroll
        // position. `beyond` never moves back, so one pass does. Cells of 100 in a view of 200
        // give 3.
        const float end = first->along + longestPlace + length;
        while (beyond != places.end() && beyond->along < end) ++beyond;
        most = std::max(most, beyond - first);
    }
    return int(most);
}
