#pragma once

#include "ui/ScrollView.h"

// A scroll view that can grow: dragging up first makes it taller, up to the top of its parent, before its
// content scrolls; dragging down at the top of the content makes it shorter again.
class ScrollingExpandable : public ScrollView {
public:
    void Describe(Fields& fields) override;

    bool CanResize() const { return mCanResize; }
    void SetCanResize(bool aCanResize) { mCanResize = aCanResize; }

    void OnDrag(const PointerEvent& aPointer) override;

protected:
    void OnStart() override;

private:
    void Resize(float aWay);

    float mInitialHeight = 0;
    float mMaxHeight = 0;
    float mPadding = 20;
    bool mCanResize = false;
};
