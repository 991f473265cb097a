/*
 * Turns positions in a laid-out text into rectangles and back, and draws the rectangles it is
 * given. The static functions read only the layout passed to them; SetMarks stores the marks, and
 * FillMesh later makes one quad of each, in their order. Layouts count in pixels, so Span divides
 * by pixelsPerUnit and FindPosition multiplies by it.
 */
#include "ui/TextCaret.h"

#include "scene/ComponentType.h"
#include "text/TextLayout.h"

namespace {

// A position past the end gives the last entry. The layout must have at least one, since size() -
// 1 would wrap round at zero.
const TextCharacter& CharacterAt(const TextLayout& layout, int position) {
    return layout.characters[std::min(static_cast<std::size_t>(position), layout.characters.size() - 1)];
}

// The last position that is still shown on the line.
int FindLineEnd(const TextLayout& layout, std::size_t line) {
    const bool isLast = line + 1 == layout.lines.size();
    return (isLast ? static_cast<int>(layout.characters.size()) : layout.lines[line + 1].firstCharacter) - 1;
}

Rect Span(const TextLayout& layout, std::size_t line, float left, float right) {
    const auto& [first, top, height] = layout.lines[line];
    const float unit = 1 / layout.pixelsPerUnit;
    return {left * unit, (top - height) * unit, (right - left) * unit, height * unit};
}

}  // namespace

void TextCaret::SetMarks(std::vector<Mark> marks) {
    if (marks == mMarks) return;
    mMarks = std::move(marks);
    SetDirty();
}

Rect TextCaret::FindCaret(const TextLayout& layout, int position) {
    const float x = CharacterAt(layout, position).cursorX;
    return Span(layout, layout.FindLine(position), x, x);
}

std::vector<Rect> TextCaret::FindRange(const TextLayout& layout, int start, int end) {
    std::vector<Rect> spans;
    while (start < end) {
        const std::size_t line = layout.FindLine(start);
        // Never less than `start`, so that each turn moves on and the loop ends. With a second
        // line that begins at 5, the range 3 to 8 gives 3-4 and then 5-7.
        const int last = std::max(start, std::min(end - 1, FindLineEnd(layout, line)));
        const TextCharacter& right = CharacterAt(layout, last);
        spans.push_back(Span(layout, line, CharacterAt(layout, start).cursorX, right.cursorX + right.width));
        start = last + 1;
    }
    return spans;
}

int TextCaret::FindPosition(const TextLayout& layout, Vec2 point) {
    point *= layout.pixelsPerUnit;
    std::size_t line = 0;
    while (line + 1 < layout.lines.size() && point.y < layout.lines[line + 1].top) ++line;
    int position = layout.lines[line].firstCharacter;
    for (const int end = FindLineEnd(layout, line); position < end; ++position) {
        const TextCharacter& character = CharacterAt(layout, position);
        // The halves of a character decide: with cursorX 10 and width 8, x = 13 stops before it
        // and x = 14 goes past it.
        if (point.x < character.cursorX + character.width / 2) break;
    }
    return position;
}

void TextCaret::FillMesh(Mesh& mesh) {
    for (const Mark& mark : mMarks) mesh.AddQuad(mark.place, mark.color);
}

REGISTER_COMPONENT(TextCaret);
