#pragma once

#include <string>

#include "scene/Component.h"

class ScrollView;
class StringPresenter;

// Puts a scroll view back to its start, on request and each time it is enabled; with a `subject` only if that
// has another value than the last time.
class ScrollRectReset : public Component {
public:
    void Describe(Fields& fields) override;

    void ResetMe();

protected:
    void OnEnable() override;

private:
    Ref<StringPresenter> mSubject;  // the id of what the view shows
    std::string mShown;
    Ref<ScrollView> mScrollRect;  // its own when not set
    float mDefautHorizontalPos = 0;
    float mDefaultVerticalPos = 1;
};
