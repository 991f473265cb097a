/*
 * Keeps a UTF-16 text with a caret and an anchor, and changes it by replacing what lies between
 * the two. Erasing is built on that: it first stretches the selection over one step and then
 * inserts nothing. ICU finds the boundaries between characters or words, through a Boundaries
 * object made afresh for each question, so none outlives a change of the text.
 */
#include "ui/TextEdit.h"

#include <unicode/brkiter.h>

#include "base/Unicode.h"

namespace {

// The places between the characters or words of a text.
class Boundaries {
public:
    Boundaries(std::u16string_view text, TextEdit::Step step)
        : mText(text.data(), static_cast<std::int32_t>(text.size())) {
        UErrorCode status = U_ZERO_ERROR;
        const icu::Locale& locale = icu::Locale::getRoot();
        mBreaks.reset(step == TextEdit::Step::Word
                          ? icu::BreakIterator::createWordInstance(locale, status)
                          : icu::BreakIterator::createCharacterInstance(locale, status));
        if (U_FAILURE(status)) throw std::runtime_error("No rules for text boundaries");
        // The iterator goes on reading mText instead of a copy of its own, so mText must stay
        // unchanged and in place for as long as mBreaks is used.
        mBreaks->setText(mText);
    }

    // ICU answers -1 when there is no boundary further on; the checks here and in After give the
    // text's ends instead.
    int Before(int position) const { return position > 0 ? mBreaks->preceding(position) : 0; }
    int After(int position) const {
        return position < mText.length() ? mBreaks->following(position) : mText.length();
    }
    int AtOrBefore(int position) const {
        if (position >= mText.length()) return mText.length();
        // Takes a position inside a surrogate pair back to its first unit. Negative positions
        // count as 0.
        position = mText.getChar32Start(std::max(position, 0));
        return mBreaks->isBoundary(position) ? position : Before(position);
    }

private:
    icu::UnicodeString mText;
    std::unique_ptr<icu::BreakIterator> mBreaks;
};

}  // namespace

void TextEdit::SetText(std::u16string text) {
    mText = std::move(text);
    mAnchor = mCaret = GetLength();
}

std::u16string TextEdit::GetSelection() const {
    return {mText.begin() + GetSelectionStart(), mText.begin() + GetSelectionEnd()};
}

void TextEdit::MoveTo(int position, bool isSelecting) {
    mCaret = Boundaries(mText, Step::Character).AtOrBefore(position);
    if (!isSelecting) mAnchor = mCaret;
}

void TextEdit::SelectAll() {
    mAnchor = 0;
    mCaret = GetLength();
}

// `position` must lie from 0 to the length, as it indexes the text. In "ab cd", position 2 is the
// blank, so the search starts from 1 and selects 0 to 2. An empty text gives an empty selection.
void TextEdit::SelectWordAt(int position) {
    const Boundaries words(mText, Step::Word);
    // The caret stands behind a word when the right half of its last letter was meant.
    const bool isBehind = position == GetLength() || Unicode::IsSpace(mText[std::size_t(position)]);
    mAnchor = words.AtOrBefore(isBehind ? position - 1 : position);
    mCaret = words.After(mAnchor);
}

void TextEdit::SelectPlaceFor(std::u16string_view text, int limit) {
    const int length = static_cast<int>(text.size());
    if (limit > 0 && length >= limit) return SelectAll();
    const int start = GetSelectionStart();
    MoveTo(start);
    MoveTo(start + length, true);
}

int TextEdit::FindPrevious(Step step) const {
    // Blanks next to the caret are passed first, so that a step by word doesn't end at them: from
    // the end of "ab cd  " the caret goes to 3. FindNext does the same forwards.
    auto position = mText.begin() + mCaret;
    while (step == Step::Word && position != mText.begin() && Unicode::IsSpace(position[-1])) --position;
    return Boundaries(mText, step).Before(static_cast<int>(position - mText.begin()));
}

int TextEdit::FindNext(Step step) const {
    auto position = mText.begin() + mCaret;
    while (step == Step::Word && position != mText.end() && Unicode::IsSpace(*position)) ++position;
    return Boundaries(mText, step).After(static_cast<int>(position - mText.begin()));
}

void TextEdit::Insert(std::u16string_view text, int limit) {
    const int start = GetSelectionStart();
    mText.erase(mText.begin() + start, mText.begin() + GetSelectionEnd());
    int length = static_cast<int>(text.size());
    // Measured after the selection is gone, so its room counts. With limit 5 and "bc" selected in
    // "abcd", three units of "xyzw" fit and give "axyzd". A character that would be cut is left
    // out whole, and a text already over the limit takes nothing.
    if (limit > 0) length = Boundaries(text, Step::Character).AtOrBefore(limit - GetLength());
    mText.insert(mText.begin() + start, text.begin(), text.begin() + length);
    mAnchor = mCaret = start + length;
}

void TextEdit::EraseBefore(Step step) {
    // Only the caret moves, so the anchor left behind makes a selection for Insert to remove. At
    // the start of the text it stays empty and nothing goes.
    if (!HasSelection()) mCaret = FindPrevious(step);
    Insert({});
}

void TextEdit::EraseAfter(Step step) {
    if (!HasSelection()) mCaret = FindNext(step);
    Insert({});
}
