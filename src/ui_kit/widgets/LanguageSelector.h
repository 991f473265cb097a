#pragma once

#include "scene/Component.h"

class Graphic;
class Toggle;

// The look of one language's `Toggle`, which joins the group of the parent object.
class LanguageSelector : public Component {
public:
    void Describe(Fields& fields) override;

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void ShowState(bool aIsOn);

    Ref<SceneObject> labelNormal;
    Ref<SceneObject> labelSelected;
    Ref<Graphic> mGraphic;  // takes these colours
    Color normalColor;
    Color selectedColor;
    Ref<Toggle> thisToggle;  // none without both labels
};
