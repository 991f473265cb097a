/*
 * Supplies the gap that a lifted panel leaves above its focused field, either one fixed value or
 * one for each device shape. It is asked for at each lift, so a changed shape counts from the next
 * one.
 */
#include "ui_kit/responsive/KeyboardPositionerPadding.h"

#include "scene/ComponentType.h"
#include "screens/layout/Mobile.h"

REGISTER_COMPONENT(KeyboardPositionerPadding);
REGISTER_COMPONENT(KeyboardPositionerPaddingMobile);

void KeyboardPositionerPadding::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("paddingTop", mPaddingTop);
}

void KeyboardPositionerPaddingMobile::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("paddingTopMobile", mPaddingTopMobile)("paddingTopTablet", mPaddingTopTablet);
}

float KeyboardPositionerPaddingMobile::GetPaddingTopGenerated() const {
    return Mobile::IsMobile() ? mPaddingTopMobile : mPaddingTopTablet;
}
