#pragma once

#include "base/Color.h"
#include "scene/Component.h"

class Image;
class Toggle;

// A colour of the palette, to be chosen.
class ColorSelector : public Component {
public:
    using Callback = Event<ColorSelector*>;

    void Describe(Fields& fields) override;

    bool IsInteractable() const;
    void SetInteractable(bool isInteractable);
    Color GetColor() const { return mColor; }
    void SetColor(Color aColor);
    void Select();  // as if it was tapped
    void ShowChosen(bool isChosen);
    Callback EventColorSelected;

protected:
    void OnCreate() override;

private:
    void OnToggleClicked(bool aIsOn);

    Ref<Toggle> mToggle;
    Ref<Image> mImage;
    Color mColor;
};
