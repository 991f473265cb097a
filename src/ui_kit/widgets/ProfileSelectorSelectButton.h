#pragma once

#include "scene/Component.h"
#include "ui/PointerEvents.h"

// Shows the pressed look of a profile card while a finger is on it.
class ProfileSelectorSelectButton : public Component, public IPointerDownHandler, public IPointerUpHandler {
public:
    void Describe(Fields& fields) override;

    void OnPointerDown(const PointerEvent&) override { ShowPressed(true); }
    void OnPointerUp(const PointerEvent&) override { ShowPressed(false); }

protected:
    void OnDisable() override { ShowPressed(false); }  // hidden, it hears of no release

private:
    void ShowPressed(bool isPressed);

    Ref<SceneObject> mSelectImage;
};
