/*
 * Insets a rectangle by the safe area's margins, at the start and again whenever they change.
 */
#include "ui_kit/responsive/SafeAreaAdjuster.h"

#include "book_runtime/screen_fit/UIScaler.h"
#include "scene/ComponentType.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(SafeAreaAdjuster);

void SafeAreaAdjuster::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("transform", mTransform)("left", mLeft)("right", mRight)("bottom", mBottom)("top", mTop);
}

void SafeAreaAdjuster::OnStart() {
    if (UIScaler::Instance) UIScaler::Instance->EventSafeAreaChanged.Add(this, &SafeAreaAdjuster::Refresh);
    if (!mTransform) mTransform = &GetRect();
    // Must be read before the first refresh. Each refresh starts from these values, so margins
    // don't add up: an authored left offset of 10 with a margin of 44 gives 54 every time.
    mOffsetMin = mTransform->GetOffsetMin();
    mOffsetMax = mTransform->GetOffsetMax();
    Refresh();
}

void SafeAreaAdjuster::Refresh() {
    if (!UIScaler::Instance || !mTransform) return;
    const Margins& unsafe = UIScaler::Instance->GetSafeAreaMargins();
    mTransform->SetOffsets(mOffsetMin + Vec2{mLeft ? unsafe.left : 0, mBottom ? unsafe.bottom : 0},
                           mOffsetMax - Vec2{mRight ? unsafe.right : 0, mTop ? unsafe.top : 0});
}
