#pragma once

#include <string>
#include <string_view>

// A text with a caret and a selection. Positions count UTF-16 units and never split what a reader takes for
// one character.
class TextEdit {
public:
    enum class Step { Character, Word };

    const std::u16string& GetText() const { return mText; }
    void SetText(std::u16string text);  // the caret goes to the end

    int GetLength() const { return static_cast<int>(mText.size()); }
    int GetCaret() const { return mCaret; }
    int GetSelectionStart() const { return std::min(mAnchor, mCaret); }
    int GetSelectionEnd() const { return std::max(mAnchor, mCaret); }
    bool HasSelection() const { return mAnchor != mCaret; }
    std::u16string GetSelection() const;

    void MoveTo(int position, bool isSelecting = false);
    void SelectAll();
    void SelectWordAt(int position);

    // As many characters as `text` has, or all when it fills the limit by itself.
    void SelectPlaceFor(std::u16string_view text, int limit);

    // Where the caret would stand one step to the left or right.
    int FindPrevious(Step step) const;
    int FindNext(Step step) const;

    // Takes the selection's place, with as much of `text` as `limit` leaves room for; 0 is no limit.
    void Insert(std::u16string_view text, int limit = 0);
    // The selection, or else one step.
    void EraseBefore(Step step);
    void EraseAfter(Step step);

private:
    std::u16string mText;
    int mCaret = 0;
    int mAnchor = 0;  // the selection's other end
};
