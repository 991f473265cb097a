/*
 * Compares the screen's orientation with the remembered one in each frame; OnStart remembers the
 * first, so that starting alone sends no event.
 */
#include "book_runtime/screen_fit/UINotchSafeOrientation.h"

#include "scene/ComponentType.h"

REGISTER_COMPONENT(UINotchSafeOrientation);

void UINotchSafeOrientation::OnCreate() {
    if (!Instance) Instance = this;
}

void UINotchSafeOrientation::OnStart() { orientation = UIScaler::FindOrientation(); }

void UINotchSafeOrientation::OnFrame() {
    if (UIScaler::FindOrientation() == orientation) return;
    orientation = UIScaler::FindOrientation();
    EventOrientationChanged();
}
