#pragma once

#include <vector>

#include "ui/Graphic.h"

struct TextLayout;

// What a text input draws behind its text while it is edited: the caret, the selection, and the line under
// what an input method is composing. Its rectangle is that of the text.
class TextCaret final : public Graphic {
public:
    struct Mark {
        Rect place;
        Color color;
        bool operator==(const Mark&) const = default;
    };

    void SetMarks(std::vector<Mark> marks);

    // All in the units of the text's rectangle.
    static Rect FindCaret(const TextLayout& layout, int position);  // as high as its line, no width
    static std::vector<Rect> FindRange(const TextLayout& layout, int start, int end);  // one for each line
    static int FindPosition(const TextLayout& layout, Vec2 point);                     // the nearest one

protected:
    void FillMesh(Mesh& mesh) override;

private:
    std::vector<Mark> mMarks;
};
