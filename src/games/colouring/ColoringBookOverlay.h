#pragma once

#include <array>
#include <vector>

#include "games/colouring/ColorSelector.h"

class Button;
class ColoringBook;
class ToggleGroup;

// The tools of a page to colour: a swatch for each colour, three brushes, one that fills, an eraser, a button
// that undoes everything, and one that keeps a picture of it.
class ColoringBookOverlay : public Component {
public:
    void Describe(Fields& fields) override;

    void SetActive(bool aIsActive);
    ColoringBook* GetGame() const { return mGame.Get(); }
    virtual void Load(ColoringBook* aGame);  // begins with the first colour and brush
    virtual void OnPlay() { EnableControls(true); }
    virtual void OnPause() { EnableControls(false); }
    virtual void OnStop() { EnableControls(false); }
    virtual void EnableControls(bool aIsEnabled);

    virtual void OnColoringBookColorSelected(ColorSelector* aSwatch);
    virtual void SetBrush(int aIndex);
    virtual void OnToggleBrush(int aIndex);
    virtual void OnToggleMode();
    virtual void OnResetClicked();
    virtual void OnTakeScreenshotClicked();

protected:
    void OnCreate() override;

    Ref<ColoringBook> mGame;
    Ref<Toggle> mToggleFill;
    Ref<Toggle> mToggleErase;

    const Ref<SceneObject>& GetColorRoot() const { return mColorRoot; }

private:
    void CreateSwatches();

    Ref<SceneObject> mColorRoot;
    Ref<SceneObject> mColorTemplate;
    std::vector<Ref<ColorSelector>> mColorItems;
    Ref<ColorSelector> mChosenColor;
    std::array<Ref<Toggle>, 3> mToggleBrushes;
    Ref<Button> mButtonReset;
    Ref<Button> mButtonScreenshot;
};

// The same with its colours on a panel of their own, which a button opens.
class ColoringBookOverlayExtended : public ColoringBookOverlay {
public:
    void Describe(Fields& fields) override;

    void OnColoringBookColorSelected(ColorSelector* aSwatch) override;
    void OnToggleMode() override;
    void ShowColorList();  // or closes it

protected:
    void OnCreate() override;

private:
    Ref<Button> mButtonSelectColor;
    Ref<SceneObject> mSelectColorOutline;  // seen while the colour counts
    Ref<Image> mImageCurrentColor;
    Ref<SceneObject> mColorListPanel;
    float mMostColorListHeight = 624;  // more colours than that holds are scrolled
};
