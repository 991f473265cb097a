#pragma once

#include "scene/Component.h"

// On phones, slides the topic bar of the search away while the results scroll down, and back when they scroll
// up.
class SearchMobileTopicVertAutoScroller : public Component {
public:
    void Describe(Fields& fields) override;

protected:
    void OnFrame() override;

private:
    float mTopOffsetMax = 194;
    Ref<RectTransform> mResultViewport;  // stretched, with its pivot at the top; reaches up behind the bar
    Ref<RectTransform> mResultContent;
    Ref<RectTransform> mResultSpacer;  // first in the content, as high as the bar
    Ref<RectTransform> mTopics;
    float mCurrentTargetOffeset = 0;     // of the bar
    float mCurrentAnchoredPosition = 0;  // of the content
};
