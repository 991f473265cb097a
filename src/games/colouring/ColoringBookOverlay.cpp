/*
 * Connects the tool controls to a ColoringBook. OnCreate attaches the listeners, Load takes the
 * game, builds a swatch for each of its colours and picks the first colour and brush. From then on
 * the controls pass colour, brush and mode to the game; before Load, mGame is empty and the
 * handlers leave the game alone. The mode isn't kept here but read from the fill and erase toggles
 * whenever one of them changes.
 */
#include "games/colouring/ColoringBookOverlay.h"

#include "games/colouring/ColoringBook.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Button.h"
#include "ui/Toggle.h"
#include "ui/ToggleGroup.h"

REGISTER_COMPONENT(ColoringBookOverlay);

void ColoringBookOverlay::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("colorRoot", mColorRoot)("colorTemplate", mColorTemplate);
    fields("brush1", mToggleBrushes[0])("brush2", mToggleBrushes[1])("brush3", mToggleBrushes[2]);
    fields("fill", mToggleFill)("erase", mToggleErase)("reset", mButtonReset)("screenshot",
                                                                              mButtonScreenshot);
}

// Only what is switched on counts: of a group, the others are switched off first.
void ColoringBookOverlay::OnCreate() {
    for (int i = 0; i < std::ssize(mToggleBrushes); ++i) {
        const auto& toggle = mToggleBrushes[static_cast<std::size_t>(i)];
        if (!toggle) continue;
        // The index is captured by value, since the loop variable is gone by the time the toggle
        // is tapped.
        toggle->onValueChanged.Add(*this, [this, i](bool isOn) {
            if (isOn) OnToggleBrush(i);
        });
    }
    for (const auto& toggle : {mToggleFill, mToggleErase}) {
        if (toggle) toggle->onValueChanged.Add(*this, [this](bool) { OnToggleMode(); });
    }
    if (mButtonReset) mButtonReset->onClick.Add(this, &ColoringBookOverlay::OnResetClicked);
    if (mButtonScreenshot)
        mButtonScreenshot->onClick.Add(this, &ColoringBookOverlay::OnTakeScreenshotClicked);
}

void ColoringBookOverlay::SetActive(bool aIsActive) { GetObject().SetActive(aIsActive); }

void ColoringBookOverlay::Load(ColoringBook* aGame) {
    if (!aGame) return;
    SetActive(true);
    // Set before the next steps: CreateSwatches reads the colours from the game, and Select and
    // SetBrush reach it through the handlers.
    mGame = aGame;
    CreateSwatches();
    if (!mColorItems.empty()) mColorItems.front()->Select();
    SetBrush(0);
}

void ColoringBookOverlay::CreateSwatches() {
    // The list is emptied before the old swatches are destroyed, and it stays empty if the
    // template or the root is missing.
    for (const auto& item : std::exchange(mColorItems, {})) {
        if (item) item->GetObject().Destroy();
    }
    if (!mColorTemplate || !mColorRoot) return;
    for (const Color& color : mGame->GetColors()) {
        SceneObject& object = mColorTemplate->Copy(mColorRoot.Get());
        // Switched on explicitly, so the template itself can stay hidden.
        object.SetActive(true);
        auto* swatch = object.Get<ColorSelector>();
        // Joining the root's group makes the swatches exclude one another. Without a group on the
        // root, each would switch independently.
        if (auto* toggle = object.Get<Toggle>()) toggle->SetGroup(mColorRoot->Get<ToggleGroup>());
        // Swatches start locked; OnPlay unlocks them through EnableControls.
        swatch->SetInteractable(false);
        swatch->SetColor(color);
        swatch->EventColorSelected.Add(this, &ColoringBookOverlay::OnColoringBookColorSelected);
        mColorItems.emplace_back(swatch);
    }
}

void ColoringBookOverlay::EnableControls(bool aIsEnabled) {
    for (const auto& swatch : mColorItems) {
        if (swatch) swatch->SetInteractable(aIsEnabled);
    }
    const Ref<Selectable> controls[] = {mToggleFill,       mToggleErase, mToggleBrushes[0], mToggleBrushes[1],
                                        mToggleBrushes[2], mButtonReset, mButtonScreenshot};
    for (const auto& control : controls) {
        if (control) control->SetInteractable(aIsEnabled);
    }
}

void ColoringBookOverlay::OnColoringBookColorSelected(ColorSelector* aSwatch) {
    // Remembered so that OnToggleMode can hide the choice while erasing and show it again
    // afterwards.
    mChosenColor = aSwatch;
    if (mGame) mGame->SetColor(aSwatch->GetColor());
}

void ColoringBookOverlay::SetBrush(int aIndex) {
    for (int i = 0; i < std::ssize(mToggleBrushes); ++i) {
        const auto& toggle = mToggleBrushes[static_cast<std::size_t>(i)];
        if (toggle) toggle->SetOn(i == aIndex);
    }
    // SetOn reports changes only, so a brush that was already on would never reach the game
    // without this call. Where it did report, the same brush is just set twice.
    OnToggleBrush(aIndex);
}

void ColoringBookOverlay::OnToggleBrush(int aIndex) {
    if (!mGame || aIndex < 0 || aIndex >= mGame->GetBrushCount()) return;
    // Picking a brush ends filling: the toggle's listener runs OnToggleMode, which goes back to
    // erasing or painting. The eraser stays on, so it can be used with each brush.
    if (mToggleFill) mToggleFill->SetOn(false);
    mGame->SetBrush(aIndex);
}

void ColoringBookOverlay::OnToggleMode() {
    if (!mGame) return;
    // Reads both toggles instead of trusting the one that reported. If they share a group, a
    // switch from erasing to filling calls this twice, and both calls arrive at Fill because the
    // new toggle is on before the old one goes off.
    const bool isFilling = mToggleFill && mToggleFill->IsOn();
    const bool isErasing = mToggleErase && mToggleErase->IsOn();
    using Mode = ColoringBook::Mode;
    mGame->SetPaintMode(isFilling ? Mode::Fill : isErasing ? Mode::Erase : Mode::Paint);
    // Changes the look without an event, so the game's current colour is kept for when erasing
    // ends.
    if (mChosenColor) mChosenColor->ShowChosen(mGame->GetPaintMode() != Mode::Erase);
}

void ColoringBookOverlay::OnResetClicked() {
    if (mGame) mGame->ResetTextures();
}

// The picture isn't taken here; the game passes the request on through its event.
void ColoringBookOverlay::OnTakeScreenshotClicked() {
    if (mGame) mGame->TakeScreenshot();
}
