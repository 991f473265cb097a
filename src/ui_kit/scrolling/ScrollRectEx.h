#pragma once

#include "ui/ScrollView.h"

// A scroll view that tells when the user drags it.
class ScrollRectEx : public ScrollView {
public:
    void Describe(Fields& fields) override;

    Event<> Drag;

    void OnDrag(const PointerEvent& aPointer) override;
};
