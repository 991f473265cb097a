/*
 * Follows the narration through the record's text timers and marks the words that are due.
 * SetHighlight picks a timer and stores its range, UpdateGeometry turns the range into bands, and
 * UpdateScrollTarget derives from them the position that ScrollToHighlight then approaches a step
 * at a time. mHighlightIndex is always one past the timer that was chosen last, so 0 means that
 * none has been.
 */
#include "base/Clock.h"
#include "book_runtime/player/Page.h"
#include "book_runtime/screen_fit/ScrollingExpandable.h"
#include "book_runtime/text/HighlightBands.h"
#include "book_runtime/text/MaskableHighlight.h"
#include "book_runtime/text/TextLayer.h"
#include "text/Text.h"
#include "ui/RectTransform.h"

namespace {

// The automatic scrolling is fastest from this far off on.
constexpr float farOff = 200;

}  // namespace

void TextLayer::OnPagePlay() {
    mHighlightIndex = 0;
    LoadHighlightSpacing();
    ClearHighlight();
    UpdateScrolling();
}

void TextLayer::OnPageStop() {
    StopScrolling();
    ClearHighlight();
}

float TextLayer::GetFirstHighlightTime() const {
    return mData->texttimers.empty() ? 0 : mData->texttimers.front()->time;
}
float TextLayer::GetLastHighlightTime() const {
    return mData->texttimers.empty() ? 0 : mData->texttimers.back()->time;
}

// While the clock runs, one step at a time, so that no word is left out.
void TextLayer::SetHighlight(float aTime, bool aJumping) {
    const auto& timers = mData->texttimers;
    const std::size_t old = mHighlightIndex;
    if (aJumping) {
        mHighlightIndex = 0;
        // Finds the last timer that is due: with times 0.5, 1.2 and 2.0, a jump to 1.5 gives index
        // 2 and marks the timer at 1.2.
        for (std::size_t i = 0; i < timers.size(); ++i) {
            if (timers[i]->time <= aTime) mHighlightIndex = i + 1;
        }
        if (mHighlightIndex == 0) return ClearHighlight();
    } else if (old < timers.size() && aTime > timers[old]->time) {
        ++mHighlightIndex;
    } else {
        return;
    }
    mHighlightStart = timers[mHighlightIndex - 1]->start;
    mHighlightEnd = timers[mHighlightIndex - 1]->end;
    // The bands have to be new before the scroll target is taken from them.
    UpdateGeometry();
    UpdateScrollTarget();
    EventHighlightChanged(this);
}

// Leaves mHighlightIndex as it is, so a running clock goes on with the next timer.
void TextLayer::ClearHighlight() {
    mHighlightStart = mHighlightEnd = 0;
    UpdateGeometry();
}

void TextLayer::SetHighlightEnabled(bool aIsEnabled) {
    mHighlightEnabled = aIsEnabled;
    mHighlight->SetEnabled(aIsEnabled);
    mArabicHighlight->SetEnabled(aIsEnabled);
}

void TextLayer::SetHighlightColor(Color aColor) {
    mHighlightColor = aColor;
    UpdateGeometry();
}

Color TextLayer::GetMarkColor() const {
    Xml::Variable* color = Xml::FindVariable(mData->variables, Xml::VariableType::HighlightColor);
    // A variable that is there but empty counts as none.
    return color && !color->value.empty() ? color->Get<Color>() : mDefaultHighlightColor;
}

void TextLayer::UpdateGeometry() {
    // A layout can be reported before the layer has its record.
    if (!mData) return;
    MaskableHighlight& mark = GetHighlight();
    std::vector<Rect> bands;
    if (!mIsArabic) {
        bands = FindHighlightBands(mTextComponent->GetLayout(), mHighlightStart, mHighlightEnd,
                                   mTextComponent->GetRect().GetLocalRect(), mHighlightSpacing);
    } else if (mArabicMeasures) {
        bands = FindHighlightBands(*mArabicMeasures, mHighlightStart, mHighlightEnd);
        const Rect picture = mark.GetRect().GetLocalRect();
        for (Rect& band : bands) {
            // Moves the bands from the picture's upper left corner to the pivot of the mark's
            // rectangle.
            band.x += picture.x;
            band.y += picture.Top();
        }
    }
    mark.SetColor(GetMarkColor());
    mark.SetBands(std::move(bands));
}

// Where the highlighted lines stand in the middle of the layer. A text that is aligned to the top or bottom
// goes only as far as there is text above and below them.
void TextLayer::UpdateScrollTarget() {
    const auto& bands = GetHighlight().GetBands();
    const RectTransform* content = mScrollRect->GetContent();
    if (bands.empty() || !content) return;
    const auto [lowest, highest] = std::minmax_element(
        bands.begin(), bands.end(), [](const Rect& a, const Rect& b) { return a.y < b.y; });
    float fromTop = -(lowest->y + highest->Top()) / 2;
    // The picture is shifted by this offset within the content, so the distance is corrected by
    // it.
    if (mArabicMeasures) fromTop -= mArabicMeasures->GetOffsetToTextTop();

    const float height = GetRect().GetHeight();
    const float hidden = std::max(GetTextHeight() - height, 0.0f);
    const float pivot = content->GetPivot().y;
    float way = fromTop - height / 2;
    // A text that fits has nothing hidden and so stays at 0, whatever its alignment.
    if (pivot != 0.5f || hidden == 0) way = std::clamp(way, 0.0f, hidden);
    // Counts from where the pivot rests: with 300 hidden and a way of 200, the target is 200 for a
    // pivot at the top and -100 for one at the bottom.
    mScrollTargetPosition = way - hidden * (1 - pivot);
}

void TextLayer::ScrollToHighlight() {
    const bool isAllowed = mHighlightEnabled || (GetPage() && GetPage()->CanAutoScroll());
    RectTransform* content = mScrollRect->GetContent();
    // While the reader is dragging, the text does not pull away from the finger.
    if (!isAllowed || mHighlightEnd == 0 || mIsInteracing || !content) return;
    const float position = content->GetAnchoredPosition().y;
    const float way = mScrollTargetPosition - position;
    if (way == 0) return;
    // With the default speeds, a target 100 units away gives 137.5 units in a second, and one 200
    // or more away gives 250.
    const float speed = std::lerp(mMinScrollSpeed, mMaxScrollSpeed, std::min(std::abs(way) / farOff, 1.0f));
    // Cut to the way that is left, so the text does not swing past its target.
    const float step = std::min(speed * Clock::GetDelta(), std::abs(way));
    mScrollRect->StopMovement();
    content->SetAnchoredPosition({0, position + std::copysign(step, way)});
}
