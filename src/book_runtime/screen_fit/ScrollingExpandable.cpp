/*
 * Spends a drag either on the view's own height or on scrolling, not on both. OnStart measures the
 * starting height and the upper limit once, and OnDrag compares the present height with these two
 * before it chooses between Resize and the base class.
 */
#include "book_runtime/screen_fit/ScrollingExpandable.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(ScrollingExpandable);

void ScrollingExpandable::Describe(Fields& fields) {
    ScrollView::Describe(fields);
    fields("padding", mPadding)("canResize", mCanResize);
}

void ScrollingExpandable::OnStart() {
    ScrollView::OnStart();
    const SceneObject* parent = GetObject().GetParent();
    const float parentHeight = parent ? parent->GetRect().GetHeight() : 0;
    mInitialHeight = GetRect().GetHeight();
    // The height at which the top edge comes near the parent's while the bottom edge stays.
    const float top = GetRect().GetLocalPosition().y + parentHeight * 0.5f;
    // In a parent 1000 high, a view 200 high at y = -300 has its middle 200 above the parent's
    // bottom, so the limit is 100 + 800 - 20 = 880.
    mMaxHeight = mInitialHeight * 0.5f + (parentHeight - top) - mPadding;
}

void ScrollingExpandable::OnDrag(const PointerEvent& aPointer) {
    const float way = aPointer.delta.y / GetRect().GetScreenScale().y;
    const float height = GetRect().GetHeight();
    if (way == 0) return;
    const bool isContentHidden = GetContent() && GetContent()->GetHeight() > height;
    const bool isGrowing = way > 0 && isContentHidden && height < mMaxHeight;
    const bool isShrinking = way < 0 && height > mInitialHeight && GetVerticalPosition() >= 1;
    if (mCanResize && (isGrowing || isShrinking)) {
        Resize(way);
    } else {
        ScrollView::OnDrag(aPointer);
    }
}

void ScrollingExpandable::Resize(float aWay) {
    RectTransform& rect = GetRect();
    const Vec2 position = rect.GetLocalPosition();
    rect.SetHeight(rect.GetHeight() + aWay);
    // Half the growth keeps the bottom edge in place when the pivot is in the middle: 10 units
    // more height move it up by 5.
    rect.SetLocalPosition({position.x, position.y + aWay / 2});
}
