#pragma once

#include "scene/Component.h"

// Lifts the panel that it is on while the on-screen keyboard is up, so that the focused field stands at the
// panel's former top. At rest, the panel's y is 0.
class KeyboardPositioner : public Component {
public:
    static inline Ref<SceneObject> currentSelected;  // the field for which a panel was lifted last

    void Describe(Fields& fields) override;

    static SceneObject* GetCurrentSelected();  // that has the focus
    void OnShowTouchKeyboard();
    void OnHideTouchKeyboard();

protected:
    void OnFrame() override;
    void OnDisable() override;

private:
    void ReturnToRest();

    float mDefaultPaddingTop = 45;
    bool mIsActive = false;  // lifted
};
