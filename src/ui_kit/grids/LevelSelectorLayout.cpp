/*
 * Does its work once per refresh: a refresh only lowers a flag, and the next frame raises it again
 * and does the layout. Several refreshes before that frame therefore cost one rebuild.
 */
#include "ui_kit/grids/LevelSelectorLayout.h"

#include "draw/Image.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/layout/Mobile.h"
#include "ui/Layout.h"

REGISTER_COMPONENT(LevelSelectorLayout);

void LevelSelectorLayout::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("imPPUMMobile", mImPPUMMobile)("imPPUMTablet", mImPPUMTablet);
}

void LevelSelectorLayout::OnFrame() {
    if (std::exchange(mRefreshed, true)) return;
    Layout::Rebuild(GetRect());
    if (auto* image = GetObject().Get<Image>()) {
        image->SetPixelsPerUnitFactor(Mobile::IsMobile() ? mImPPUMMobile : mImPPUMTablet);
    }
}
