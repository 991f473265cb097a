/*
 * Adds a colour list that can be folded out to the base overlay of the colouring game. A press on
 * the select button opens or closes the list; choosing a colour closes it, tints the
 * current-colour image and, if the eraser is on, goes back to the brush. The overrides call the
 * base first and then add their own part. The widgets are optional, and what belongs to a missing
 * one is skipped.
 */
#include "draw/Image.h"
#include "games/colouring/ColoringBook.h"
#include "games/colouring/ColoringBookOverlay.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Button.h"
#include "ui/Layout.h"
#include "ui/RectTransform.h"
#include "ui/Toggle.h"

REGISTER_COMPONENT(ColoringBookOverlayExtended);

void ColoringBookOverlayExtended::Describe(Fields& fields) {
    ColoringBookOverlay::Describe(fields);
    fields("selectColor", mButtonSelectColor)("selectColorOutline", mSelectColorOutline)(
        "currentColor", mImageCurrentColor)("colorList", mColorListPanel)("mostColorListHeight",
                                                                          mMostColorListHeight);
}

void ColoringBookOverlayExtended::OnCreate() {
    ColoringBookOverlay::OnCreate();
    if (mButtonSelectColor)
        mButtonSelectColor->onClick.Add(this, &ColoringBookOverlayExtended::ShowColorList);
}

void ColoringBookOverlayExtended::ShowColorList() {
    if (!mColorListPanel) return;
    mColorListPanel->SetActive(!mColorListPanel->IsActive());
    // The panel is as high as its content prefers, up to the limit: with a limit of 400, a need of
    // 250 gives 250 and a need of 900 gives 400.
    const float needed = Layout::GetNeed(GetColorRoot()->GetRect(), Axis::Y).preferred;
    mColorListPanel->GetRect().SetHeight(std::min(needed, mMostColorListHeight));
}

void ColoringBookOverlayExtended::OnColoringBookColorSelected(ColorSelector* aSwatch) {
    ColoringBookOverlay::OnColoringBookColorSelected(aSwatch);
    if (mColorListPanel) mColorListPanel->SetActive(false);
    if (mImageCurrentColor) mImageCurrentColor->SetColor(aSwatch->GetColor());
    if (!mGame || !mToggleErase || !mToggleErase->IsOn()) return;
    mToggleErase->SetOn(false);
    SetBrush(mGame->GetBrushIndex());  // a colour is chosen to paint with
}

void ColoringBookOverlayExtended::OnToggleMode() {
    ColoringBookOverlay::OnToggleMode();
    if (!mGame || !mSelectColorOutline) return;
    // Read after the base has handled the toggle, so the outline follows the mode that now holds.
    mSelectColorOutline->SetActive(mGame->GetPaintMode() != ColoringBook::Mode::Erase);
}
