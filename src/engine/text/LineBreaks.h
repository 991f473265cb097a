#pragma once

#include <string_view>
#include <vector>

// Where a line may end, or must.
struct LineBreak {
    std::size_t place = 0;  // index of the first UTF-16 unit of the next line
    bool isForced = false;
};

// In order; the end of the text is the last one.
std::vector<LineBreak> FindLineBreaks(std::u16string_view text);
