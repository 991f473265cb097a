#pragma once

#include <string>

#include "scene/Component.h"

class ScrollView;
class StringPresenter;

// Puts a scroll view back to its start, each time it is enabled and on request.
class ScrollRectReset : public Component {
public:
    void Describe(Fields& fields) override;

    void ResetMe();

protected:
    void OnEnable() override;

private:
    Ref<StringPresenter> mSubject;  // what the view shows: while that is the same, it keeps its place
    std::string mShown;
    Ref<ScrollView> mScrollRect;  // its own when not set
    float mDefautHorizontalPos = 0;
    float mDefaultVerticalPos = 1;
};
