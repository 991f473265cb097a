/*
 * Turns a range of characters into rectangles in two ways. A laid out text is walked line by line,
 * with at most one band for each line. A picture's measures give a box for each letter, and these
 * are sorted and joined where they meet. The ends of the range are put in order and cut to the
 * characters there are.
 */
#include "book_runtime/text/HighlightBands.h"

#include <algorithm>
#include <tuple>

#include "book_runtime/text/TextMeasures.h"
#include "text/TextLayout.h"

std::vector<Rect> FindHighlightBands(const TextLayout& layout, int start, int end, Rect place, Vec2 spacing) {
    std::vector<Rect> bands;
    const auto& characters = layout.characters;
    const int count = static_cast<int>(characters.size()) - 1;  // without the closing one
    const int last = std::min(std::max(start, end), count);
    int first = std::max(std::min(start, end), 0);
    // With lines that start at 0 and 10, the range 5 to 15 gives 5 to 10 and then 10 to 15, where
    // `first` reaches `last` and the loop ends.
    for (std::size_t i = layout.FindLine(first); first < last; ++i) {
        const TextLine& line = layout.lines[i];
        const int next =
            i + 1 < layout.lines.size() ? std::min(layout.lines[i + 1].firstCharacter, last) : last;
        if (next <= first) continue;
        const TextCharacter& final = characters[static_cast<std::size_t>(next) - 1];
        const float left = characters[static_cast<std::size_t>(first)].cursorX / layout.pixelsPerUnit;
        // Blanks at the end of a line hang over.
        const float right = std::min((final.cursorX + final.width) / layout.pixelsPerUnit, place.Right());
        const float top = line.top / layout.pixelsPerUnit + spacing.x;
        const float bottom = (line.top - line.height) / layout.pixelsPerUnit - spacing.y;
        if (right > left) bands.push_back({left, bottom, right - left, top - bottom});
        first = next;
    }
    return bands;
}

std::vector<Rect> FindHighlightBands(const TextMeasuresAdapter& measures, int start, int end) {
    const auto& boxes = measures.characterBoundingsU;
    std::vector<Rect> found;
    for (int i = std::max(std::min(start, end), 0);
         i < std::min<std::ptrdiff_t>(std::max(start, end), std::ssize(boxes)); ++i) {
        const auto& box = boxes[static_cast<std::size_t>(i)];
        // Moves the origin to the lower edge: a box at y -10 with height -20 becomes y -30 with
        // height 20.
        if (box) found.push_back({box->x, box->y + box->height, box->width, -box->height});
    }
    // Brings the boxes of a line together from left to right, since the loop below compares a box
    // only with the newest band.
    std::sort(found.begin(), found.end(), [](const Rect& a, const Rect& b) {
        return std::tie(a.y, a.height, a.x) < std::tie(b.y, b.height, b.x);
    });

    // Letters side by side on a line are one band.
    constexpr float tolerance = 1;
    std::vector<Rect> bands;
    for (const Rect& box : found) {
        Rect* band = bands.empty() ? nullptr : &bands.back();
        if (band && band->y == box.y && band->height == box.height && box.x <= band->Right() + tolerance) {
            band->width = std::max(band->Right(), box.Right()) - band->x;
        } else {
            bands.push_back(box);
        }
    }
    return bands;
}
