/*
 * Sets a target when a question is shown and lets the bar and the figure glide towards it frame by
 * frame, from zero after each enabling.
 */
#include "assessments/answers/TestProgress.h"

#include <algorithm>

#include "base/Clock.h"
#include "draw/Image.h"
#include "scene/ComponentType.h"
#include "text/Text.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(TestProgress);

void TestProgress::Describe(Fields& f) {
    Component::Describe(f);
    f("progressFill", mProgressFill)("walker", mWalker)("progressText", mProgressText);
}

void TestProgress::Show(int itemIndex, int itemCount) {
    // The count divides, so it must not be 0. Index 2 of 10 gives 0.3.
    mReached = static_cast<float>(itemIndex + 1) / static_cast<float>(itemCount);
    mProgressText->SetText(std::to_string(itemIndex + 1) + " / " + std::to_string(itemCount));
}

void TestProgress::OnFrame() {
    constexpr float easing = 8;  // a second
    // A frame of 0.05 s closes 0.4 of the gap. The cap stops frames longer than 0.125 s from
    // overshooting.
    mShown += (mReached - mShown) * std::min(easing * Clock::GetDelta(), 1.0f);
    mProgressFill->SetFillAmount(mShown);
    mWalker->SetAnchors({mShown, 1}, {mShown, 1});
}
