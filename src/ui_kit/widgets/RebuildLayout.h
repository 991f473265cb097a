#pragma once

#include "scene/Component.h"
#include "screens/layout/IMobileRefreshEvent.h"

// Lays a rectangle out anew at the end of this frame and of the next.
class RebuildLayout : public Component, public IMobileRefreshEvent {
public:
    void Describe(Fields& fields) override;

    void Rebuild();
    void OnMobileRefresh() override;

protected:
    void OnEnable() override;

private:
    Routine RebuildTwice();

    Ref<RectTransform> mTransform;  // its own unless set
    bool mOnEnable = false;
    bool mOnMobileRefresh = false;
};
