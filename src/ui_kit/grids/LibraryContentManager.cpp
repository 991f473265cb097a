/*
 * Saves the rectangle on hiding and writes it back on showing. Nothing is saved before the first
 * hiding, so the first showing leaves the rectangle alone.
 */
#include "ui_kit/grids/LibraryContentManager.h"

#include "scene/ComponentType.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(LibraryContentManager);

void LibraryContentManager::OnDisable() {
    const RectTransform& rect = GetRect();
    mRtWrapper = {rect.GetAnchorMin(), rect.GetAnchorMax(), rect.GetPivot(),    rect.GetAnchoredPosition(),
                  rect.GetScale(),     rect.GetRotation(),  rect.GetSizeDelta()};
}

void LibraryContentManager::ApplyWrappedRectTransform() {
    if (!mRtWrapper) return;
    RectTransform& rect = GetRect();
    // Position and size delta are relative to the anchors and pivot, so all of them are restored
    // together. The saved copy stays until the next hiding replaces it.
    rect.SetAnchors(mRtWrapper->anchorMin, mRtWrapper->anchorMax);
    rect.SetPivot(mRtWrapper->pivot);
    rect.SetAnchoredPosition(mRtWrapper->anchoredPosition);
    rect.SetScale(mRtWrapper->localScale);
    rect.SetRotation(mRtWrapper->localRotation);
    rect.SetSizeDelta(mRtWrapper->sizeDelta);
}
