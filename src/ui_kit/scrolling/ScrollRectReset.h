#pragma once

#include "scene/Component.h"

class ScrollView;

// Puts a scroll view back to its start, each time it is enabled and on request.
class ScrollRectReset : public Component {
public:
    void Describe(Fields& fields) override;

    void ResetMe();

protected:
    void OnEnable() override { ResetMe(); }

private:
    Ref<ScrollView> mScrollRect;  // its own when not set
    float mDefautHorizontalPos = 0;
    float mDefaultVerticalPos = 1;
};
