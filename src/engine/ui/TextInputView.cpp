/*
 * Shows the state of a text input through its label, its placeholder and a TextCaret behind the
 * label. ShowText puts the text and the composition into the label; the other functions measure
 * the resulting layout, so they depend on it. Scrolling shifts the label itself, with mScroll
 * holding the shift already applied, and ShowCaret then lays the caret's rectangle over the label
 * and fills it with marks.
 */
#include "base/Clock.h"
#include "base/Utf16.h"
#include "device/Keyboard.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/RectTransform.h"
#include "ui/TextCaret.h"
#include "ui/TextInput.h"

// What a text input shows of its state.
namespace {

constexpr float strokeWidth = 3;  // of the caret, and of the line under a composition
constexpr double blinkTime = 0.55;

// Behind the text, as its sibling. A copied field has it already.
TextCaret& GetCaretBehind(const SceneObject& text, const std::string& fieldName) {
    // The label must have a parent. A caret found below that parent is reused, so labels of
    // different fields should not share one.
    SceneObject& parent = *text.GetParent();
    if (auto* caret = parent.GetBelow<TextCaret>()) return *caret;
    SceneObject& object = SceneObject::Create(fieldName + " Input Caret", &parent);
    object.SetSiblingIndex(text.GetSiblingIndex());
    auto& caret = object.Add<TextCaret>();
    caret.SetHit(false);
    return caret;
}

// The marks are in the label's own units, so they fit only while both rectangles agree. ShowCaret
// therefore repeats this each time.
void Cover(RectTransform& rect, const RectTransform& other) {
    rect.SetAnchors(other.GetAnchorMin(), other.GetAnchorMax());
    rect.SetPivot(other.GetPivot());
    rect.SetSizeDelta(other.GetSizeDelta());
    rect.SetAnchoredPosition(other.GetAnchoredPosition());
}

}  // namespace

void TextInput::ShowText() {
    std::u16string shown = mEdit.GetText();
    shown.insert(static_cast<std::size_t>(mEdit.GetCaret()), mComposition);
    // One dot for each UTF-16 unit, composition included, so positions in the layout still match
    // those in mEdit.
    if (mContentType == ContentType::Password) shown.assign(shown.size(), u'•');
    if (mPlaceholder) mPlaceholder->SetEnabled(shown.empty());
    if (!mLabel) return;
    TextStyle style = mLabel->GetStyle();
    // Typed tags appear as plain characters.
    style.hasMarkup = false;
    style.isWrapped = mIsMultiline;
    mLabel->SetStyle(style);
    mLabel->SetText(ToUtf8(shown));
}

Rect TextInput::FindCaret() const {
    // The label shows the composition inserted at the caret, so the caret within it counts from
    // there.
    const int position = mEdit.GetCaret() + (mComposition.empty() ? 0 : mCompositionCaret);
    Rect caret = TextCaret::FindCaret(mLabel->GetLayout(), position);
    caret.width = strokeWidth;
    // Blanks at the end of a wrapped line hang over the edge.
    if (mIsMultiline) caret.x = std::min(caret.x, mLabel->GetRect().GetLocalRect().Right() - strokeWidth);
    return caret;
}

void TextInput::ShowCaret() {
    if (!mCaret) mCaret = &GetCaretBehind(mLabel->GetObject(), GetName());
    const RectTransform& rect = mLabel->GetRect();
    mCaret->GetObject().SetActive(true);
    Cover(mCaret->GetRect(), rect);

    const TextLayout& layout = mLabel->GetLayout();
    std::vector<TextCaret::Mark> marks;
    for (Rect line : TextCaret::FindRange(layout, mEdit.GetSelectionStart(), mEdit.GetSelectionEnd())) {
        marks.push_back({line, mSelectionColor});
    }
    const int start = mEdit.GetCaret();
    for (Rect line : TextCaret::FindRange(layout, start, start + static_cast<int>(mComposition.size()))) {
        marks.push_back({{line.x, line.y + line.height / 10, line.width, strokeWidth}, mCaretColor});
    }
    const Rect caret = FindCaret();
    // Lit for the first half of each 1.1 seconds: at 0.3 yes, at 0.8 no, at 1.2 again. Commit
    // resets the start, so the caret is lit right after an edit or a move.
    const bool isLit = std::fmod(Clock::GetTime() - mBlinkStart, 2 * blinkTime) < blinkTime;
    if (isLit && !mEdit.HasSelection()) {
        marks.push_back(
            {{caret.x, caret.y + caret.height / 8, caret.width, caret.height * 3 / 4}, mCaretColor});
    }
    mCaret->SetMarks(std::move(marks));

    // Reported from the caret's full rectangle, also while it is dark or a selection hides it.
    const Vec2 corner = rect.ToScreen(caret.Position());
    const Vec2 size = caret.Size() * rect.GetScreenScale();
    Keyboard::SetTypingPlace({corner.x, corner.y, size.x, size.y});
}

void TextInput::ScrollToCaret() {
    const Rect window = mLabel->GetRect().GetLocalRect();
    const Rect caret = FindCaret();
    // The least change that brings the caret inside. With a window from 0 to 200 and a caret from
    // 250 to 253, a shift of 0 becomes -53; a caret already inside changes nothing.
    ScrollTo({std::min(std::max(mScroll.x, window.x - caret.x), window.Right() - caret.Right()),
              std::min(std::max(mScroll.y, window.y - caret.y), window.Top() - caret.Top())});
}

// No further than shows the text's start or end.
void TextInput::ScrollTo(Vec2 offset) {
    if (!mLabel) return;
    RectTransform& rect = mLabel->GetRect();
    if (offset != Vec2()) {
        const Rect window = rect.GetLocalRect();
        const TextLayout& layout = mLabel->GetLayout();
        const Rect start = TextCaret::FindCaret(layout, 0);
        const Rect end = TextCaret::FindCaret(layout, static_cast<int>(layout.characters.size()) - 1);
        // With the window's right edge at 200 and the text's end at 300, the shift may go down to
        // -103, which leaves room for the caret's stroke. The bounds include 0 on both sides, so
        // the lower never exceeds the upper, as std::clamp requires.
        const float left = std::min(0.0f, window.Right() - end.x - strokeWidth);
        const float down = std::min(0.0f, window.Top() - start.Top());
        offset = mIsMultiline ? Vec2{0, std::clamp(offset.y, down, std::max(0.0f, window.y - end.y))}
                              : Vec2{std::clamp(offset.x, left, std::max(0.0f, window.x - start.x)), 0};
    }
    if (offset == mScroll) return;
    // Moves by the difference only, so a position given to the label from elsewhere is kept: from
    // -53 to -60 it moves by -7.
    rect.SetAnchoredPosition(rect.GetAnchoredPosition() + offset - std::exchange(mScroll, offset));
}
