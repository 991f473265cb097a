/*
 * Copies the loader's ready flags to the signs by polling them every frame. A failed table has
 * answered too, so its sign also disappears.
 */
#include "app/start/SplashLoaderDisplay.h"

#include "app/start/LoaderManeger.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/CanvasGroup.h"

REGISTER_COMPONENT(SplashLoaderDisplay);
REGISTER_COMPONENT(SplashLoaderDisplayItem);

void SplashLoaderDisplayItem::SetShown(bool isShown) {
    // Only the transparency changes; the object stays active.
    if (auto* group = GetObject().Get<CanvasGroup>()) group->SetAlpha(isShown ? 1 : 0);
}

void SplashLoaderDisplay::Describe(Fields& f) {
    Component::Describe(f);
    f("loaderManeger", mLoaderManeger)("displayItems", mDisplayItems)("displayPanel", mDisplayPanel);
}

void SplashLoaderDisplay::CheckTables() {
    if (!mLoaderManeger) return;
    bool isAnyShown = false;
    // Pairs by index up to the shorter list: with three tables and two signs, the third table has
    // no sign and doesn't keep the panel open.
    for (std::size_t i = 0; i < std::min(mLoaderManeger->tables.size(), mDisplayItems.size()); ++i) {
        const bool isShown = !mLoaderManeger->tables[i].ready;
        mDisplayItems[i]->SetShown(isShown);
        isAnyShown |= isShown;
    }
    if (mDisplayPanel) mDisplayPanel->SetActive(isAnyShown);
}
