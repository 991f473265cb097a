#pragma once

#include "ui/ScrollView.h"

// A scroll view that moves only by wheel, scroll bar or code.
class ScrollRectNoDrag : public ScrollView {
public:
    void OnBeginDrag(const PointerEvent&) override {}
    void OnDrag(const PointerEvent&) override {}
    void OnEndDrag(const PointerEvent&) override {}
};
