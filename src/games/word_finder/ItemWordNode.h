#pragma once

#include "scene/Component.h"
#include "ui/PointerEvents.h"

class Image;

// A cell of the word finder, over a letter.
class ItemWordNode : public Component,
                     public IPointerDownHandler,
                     public IPointerEnterHandler,
                     public IPointerUpHandler,
                     public IBeginDragHandler,
                     public IDragHandler,
                     public IEndDragHandler {
public:
    using Callback = Event<int>;  // with the index of the cell

    void Describe(Fields& fields) override;

    void Setup(int aIndex) { mIndex = aIndex; }
    void SetVisible(bool aValid);

    Callback EventPointerDown;
    Callback EventPointerEnter;  // while the pointer presses
    Callback EventPointerUp;     // of the cell where the press began

    void OnPointerDown(const PointerEvent&) override { EventPointerDown(mIndex); }
    void OnPointerEnter(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override { EventPointerUp(mIndex); }
    // The drag would go to the layer below, and end the press.
    void OnBeginDrag(const PointerEvent&) override {}
    void OnDrag(const PointerEvent&) override {}
    void OnEndDrag(const PointerEvent&) override {}

private:
    int mIndex = 0;
    Ref<Image> mImageBackground;
};
