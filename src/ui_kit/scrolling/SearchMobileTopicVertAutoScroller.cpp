/*
 * Moves the topic bar by as much as the results have scrolled since the last frame, between 0 and
 * its full offset, so it answers a change of direction at once, however far down the list is.
 */
#include "ui_kit/scrolling/SearchMobileTopicVertAutoScroller.h"

#include "scene/ComponentType.h"
#include "screens/layout/Mobile.h"
#include "ui/AnchoredPosition.h"

REGISTER_COMPONENT(SearchMobileTopicVertAutoScroller);

void SearchMobileTopicVertAutoScroller::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("topOffsetMax", mTopOffsetMax)("topics", mTopics);
    fields("resultViewport", mResultViewport)("resultContent", mResultContent)("resultSpacer", mResultSpacer);
}

void SearchMobileTopicVertAutoScroller::OnFrame() {
    const float scrolled = mResultContent ? mResultContent->GetAnchoredPosition().y : 0;
    // With a maximum of 194 and the bar fully away at 500 scrolled, going back to 400 leaves it at
    // 94, and going on to 300 brings it to 0.
    const float followed = mCurrentTargetOffeset + (scrolled - mCurrentAnchoredPosition);
    const bool slides = Mobile::IsMobile() && scrolled > 0 && followed > 0;
    mCurrentTargetOffeset = slides ? std::min(followed, mTopOffsetMax) : 0;
    mCurrentAnchoredPosition = scrolled;

    // Raised by the offset and made higher by the same, the viewport keeps its lower edge where it
    // was; the spacer pushes the first result below the bar.
    if (mResultViewport) SetAnchoredY(*mResultViewport, mTopOffsetMax);
    for (const auto& rect : {mResultViewport, mResultSpacer}) {
        if (rect) rect->SetSizeDelta({rect->GetSizeDelta().x, mTopOffsetMax});
    }
    if (mTopics) SetAnchoredY(*mTopics, mCurrentTargetOffeset);
}
