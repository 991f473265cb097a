#pragma once

#include "scene/Component.h"
#include "ui/PointerEvents.h"

// A panel that comes when the mouse touches the top edge of the window, and goes when it leaves this object.
class ExitPanel : public Component, public IPointerExitHandler {
public:
    void Describe(Fields& fields) override;

    void ExitApp();

    void OnPointerExit(const PointerEvent& aPointer) override;

protected:
    void OnCreate() override { Show(false); }
    void OnFrame() override;

private:
    void Show(bool aIsShown);

    Ref<SceneObject> panel;
    bool displayed = false;  // whether it comes at all
};
