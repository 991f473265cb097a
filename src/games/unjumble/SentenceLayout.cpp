/*
 * Works out where the words of a sentence stand. BreakIntoRows first deals them out to rows by
 * their widths and the breaks in the data. Create then goes down from row to row and notes a
 * position for each word and an underline for each row. Positions keep the order of aWidths.
 */
#include "games/unjumble/SentenceLayout.h"

#include "base/Align.h"

namespace {

using Data = UnjumbleSentencesData;

struct Row {
    std::size_t first = 0;
    std::size_t end = 0;
    float width = 0;  // without a gap at its end
};

std::vector<Row> BreakIntoRows(const Data& data, const Data::Sentence& sentence,
                               const std::vector<float>& widths, float most) {
    const auto& breaks = sentence.newLineWordIndexes;
    std::vector<Row> rows;
    for (std::size_t i = 0; i < widths.size(); ++i) {
        // A break names the word before it: an entry 2 starts a new row at word 3.
        const bool isAfterBreak =
            std::find(breaks.begin(), breaks.end(), static_cast<int>(i) - 1) != breaks.end();
        // The gap behind a word must find room too.
        const bool isFull = !rows.empty() && rows.back().width + widths[i] + 2 * data.GetWordGap() > most;
        // A word wider than the area still gets a row of its own. With gap 10 and most 100, a word
        // of 35 doesn't join a row of 50, as 50 + 35 + 20 is 105.
        if (rows.empty() || isAfterBreak || isFull) {
            rows.push_back({i, i + 1, widths[i]});
        } else {
            rows.back().end = i + 1;
            rows.back().width += data.GetWordGap() + widths[i];
        }
    }
    return rows;
}

}  // namespace

SentenceLayout SentenceLayout::Create(const Data& aData, const Data::Sentence& aSentence,
                                      const std::vector<float>& aWidths, float aHeight, Vec2 aArea) {
    const std::vector<Row> rows = BreakIntoRows(aData, aSentence, aWidths, aArea.x);
    const float gap = aData.GetWordGap();
    const float below = aData.lineSpacing + aData.lineHeight;  // from one row to the next
    // The space below the last row doesn't count: three rows of 40 with 10 between them make 140.
    const float height = static_cast<float>(rows.size()) * (aHeight + below) - below;
    const int align = aData.textAlignment;
    const bool isAligned = align >= 0 && align <= static_cast<int>(Align::LowerRight);
    // The alignment counts through three columns in three rows: 5 has 5 / 3 = 1, the middle, and 5
    // % 3 = 2, the right, so part gives 0.5 and 1.
    const auto part = [](int third) { return static_cast<float>(third) / 2; };

    SentenceLayout layout;
    layout.size.y = height;
    float y = isAligned ? aArea.y / 2 - part(align / 3) * (aArea.y - height) : 0;
    for (const Row& row : rows) {
        float x = isAligned ? -aArea.x / 2 + part(align % 3) * (aArea.x - row.width) : 0;
        layout.size.x = std::max(layout.size.x, row.width);
        layout.lines.push_back(
            {{x + row.width / 2, y - aHeight - below / 2}, {row.width + gap, aData.lineHeight}});
        for (std::size_t i = row.first; i < row.end; ++i) {
            layout.positions.push_back({x, y});
            x += aWidths[i] + gap;
        }
        y -= aHeight + below;
    }
    return layout;
}
