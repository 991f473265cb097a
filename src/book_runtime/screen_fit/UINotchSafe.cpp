/*
 * Shifts a rectangle sideways by the safe area's inset at one edge of the screen. Changes of size,
 * safe area and orientation all call Shift, which starts from the x saved in OnStart, so that
 * repeated shifts do not add up.
 */
#include "book_runtime/screen_fit/UINotchSafe.h"

#include "base/Logging.h"
#include "book_runtime/screen_fit/UINotchSafeOrientation.h"
#include "book_runtime/screen_fit/UIScaler.h"
#include "device/Device.h"
#include "scene/ComponentType.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(UINotchSafe);

void UINotchSafe::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("leftSide", leftSide);
}

void UINotchSafe::OnStart() {
    if (!originalX) originalX = GetRect().GetAnchoredPosition().x;
    if (UIScaler::Instance) {
        UIScaler::Instance->EventSizeChanged.Add(this, &UINotchSafe::Shift);
        UIScaler::Instance->EventSafeAreaChanged.Add(this, &UINotchSafe::Shift);
    }
    if (UINotchSafeOrientation::Instance) {
        UINotchSafeOrientation::Instance->EventOrientationChanged.Add(this, &UINotchSafe::Shift);
    }
    Shift();
}

void UINotchSafe::Shift() {
    // The factor is a divisor below, and stays 0 until a screen with a size was measured.
    if (!UIScaler::Instance || UIScaler::Instance->GetScaleFactor() <= 0) return;
    const bool isUpright = UIScaler::FindOrientation() == UIScaler::Orientation::Portrait;
    LogInfo(isUpright ? "Portrait" : "LandscapeLeft");
    const Margins& edges = Device::Get().safeArea;
    // The inset is in pixels: 88 at a factor of 2 move the object by 44 units, to the right from
    // the left edge and to the left from the right one.
    const float way = (leftSide ? edges.left : -edges.right) / UIScaler::Instance->GetScaleFactor();
    GetRect().SetAnchoredPosition({*originalX + way, GetRect().GetAnchoredPosition().y});
}
