/*
 * Draws the report's charts at a share of their final size that grows with time. SetValues keeps a
 * copy of the figures, StartAnim sets the clock back to zero, and OnFrame moves it on until the
 * longest of the animations is over. Each of these ends in Show, which works out every chart anew
 * from the elapsed time and the kept figures, so values may change in the middle of an animation
 * without a restart.
 */
#include "dashboard/statistics/DashboardStatAnim.h"

#include <numbers>

#include "base/Clock.h"
#include "base/Numbers.h"
#include "draw/Image.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(DashboardStatAnim);

namespace {

// A share of the full circle: 0.05 is 18 degrees, and a segment must be longer than that to show
// its number.
constexpr float smallestNumberedSegment = 0.05f;

void AnchorSetMinMaxX(Image& image, float min, float max) {
    RectTransform& rect = image.GetRect();
    rect.SetAnchors({min, rect.GetAnchorMin().y}, {max, rect.GetAnchorMax().y});
}

// Clockwise from the top.
void SetTextPosOnCircle(Text& text, float radius, float percent) {
    // Here percent runs from 0 to 1, not to 100. With the sine as x and the cosine as y, 0 lies at
    // the top and 0.25 at (radius, 0).
    const float angle = percent * 2 * std::numbers::pi_v<float>;
    text.GetRect().SetLocalPosition({std::sin(angle) * radius, std::cos(angle) * radius});
}

}  // namespace

void DashboardStatAnim::Describe(Fields& f) {
    Component::Describe(f);
    f("imgBeforeSchool", imgBeforeSchool)("imgInSchool", imgInSchool)("imgAfterSchool", imgAfterSchool);
    f("imgWeekendSchool", imgWeekendSchool)("readTimeAnimLength", readTimeAnimLength);
    f("imgRangeBelow", imgRangeBelow)("imgRangeOnTarget", imgRangeOnTarget)("imgRangeAbove", imgRangeAbove);
    f("txtRangeBelow", txtRangeBelow)("txtRangeOnTarget", txtRangeOnTarget)("txtRangeAbove", txtRangeAbove);
    f("readingRangeAnimStartAt", readingRangeAnimStartAt)("readingRangeAnimLength", readingRangeAnimLength);
    f("readingRangeRadius", readingRangeRadius)("imgLirraScore", imgLirraScore);
    f("imgLevelProgress", imgLevelProgress)("progressCircleAnimLength", progressCircleAnimLength);
}

void DashboardStatAnim::StartAnim() {
    elapsed = 0;
    Show();
}

void DashboardStatAnim::SetValues(const Model::DashboardStat* stat, float levelProgress) {
    mStat = stat ? *stat : Model::DashboardStat();
    // The progress is not a number for a level without books, and must not reach the ring's fill
    // as such.
    mLevelProgress = Numbers::FiniteOrZero(levelProgress);
    txtRangeAbove->SetText(std::to_string(Numbers::Round(mStat.readingRangeAbove)));
    txtRangeOnTarget->SetText(std::to_string(Numbers::Round(mStat.readingRangeOnTarget)));
    txtRangeBelow->SetText(std::to_string(Numbers::Round(mStat.readingRangeBelow)));
    Show();
}

void DashboardStatAnim::OnFrame() {
    const float end = std::max(
        {readTimeAnimLength, readingRangeAnimStartAt + readingRangeAnimLength, progressCircleAnimLength});
    // Tested before the time is added, so the last drawn frame lies past the end and shows the
    // full values.
    if (elapsed > end) return;
    elapsed += Clock::GetDelta();
    Show();
}

float DashboardStatAnim::GetShare(float length, float start) const {
    // A length of zero shows the final values at once and avoids the division. With a start of 0.5
    // and a length of 1, an elapsed time of 0.75 gives 0.25.
    return length > 0 ? std::clamp((elapsed - start) / length, 0.0f, 1.0f) : 1;
}

void DashboardStatAnim::Show() {
    ShowReadTimes(GetShare(readTimeAnimLength));
    ShowReadingRange(GetShare(readingRangeAnimLength, readingRangeAnimStartAt));
    ShowCircles(GetShare(progressCircleAnimLength));
}

void DashboardStatAnim::ShowReadTimes(float share) {
    const float total = mStat.readTimeBeforeSchool + mStat.readTimeInSchool + mStat.readTimeAfterSchool +
                        mStat.readTimeWeekend;
    float end = 0;
    const auto append = [&](Image& bar, float time) {
        const float start = end;
        // Each bar starts where the last one ended. Times of 10, 30, 0 and 60 at half the
        // animation end at 0.05, 0.2, 0.2 and 0.5 of the width.
        if (total > 0) end += time / total * share;
        AnchorSetMinMaxX(bar, start, end);
    };
    append(*imgBeforeSchool, mStat.readTimeBeforeSchool);
    append(*imgInSchool, mStat.readTimeInSchool);
    append(*imgAfterSchool, mStat.readTimeAfterSchool);
    append(*imgWeekendSchool, mStat.readTimeWeekend);
}

void DashboardStatAnim::ShowReadingRange(float share) {
    const float total = mStat.readingRangeAbove + mStat.readingRangeOnTarget + mStat.readingRangeBelow;
    float end = 0;
    const auto append = [&](Image& ring, Text& number, float books) {
        const float length = total > 0 ? books * share / total : 0;
        end += length;
        ring.SetFillAmount(end);
        number.SetAlpha(share);
        number.GetObject().SetActive(length > smallestNumberedSegment);
        SetTextPosOnCircle(number, readingRangeRadius, end - length / 2);
    };
    // The topmost ring must come first, as each is filled from the top to the running sum and
    // shows only past the end of those above it. With 2, 3 and 5 books the fills are 0.2, 0.5 and
    // 1, and the numbers sit at 0.1, 0.35 and 0.75.
    append(*imgRangeAbove, *txtRangeAbove, mStat.readingRangeAbove);
    append(*imgRangeOnTarget, *txtRangeOnTarget, mStat.readingRangeOnTarget);
    append(*imgRangeBelow, *txtRangeBelow, mStat.readingRangeBelow);
}

void DashboardStatAnim::ShowCircles(float share) {
    if (imgLirraScore) imgLirraScore->SetFillAmount(share * mStat.lirraScore);
    if (imgLevelProgress) imgLevelProgress->SetFillAmount(share * mLevelProgress);
}
