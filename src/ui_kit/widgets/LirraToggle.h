#pragma once

#include "ui/Toggle.h"

// A toggle that shows one of two children. Unless it can be switched off it acts as a radio button.
class LirraToggle : public Toggle {
public:
    Event<LirraToggle*, bool> EventValueChanged;  // before `onValueChanged`

    void Describe(Fields& f) override;

    void SetValue(bool value, bool sendsEvent) { Set(value, sendsEvent); }
    void SetInteractable(bool isInteractable) override;

protected:
    void OnStart() override;
    void OnSubmit() override;
    void Set(bool isOn, bool notifies) override;

private:
    void ShowValue();

    Ref<SceneObject> mRootNormal;  // shown while it is off
    Ref<SceneObject> mRootActive;
    bool mStartActive = false;
    bool mCanToggleOff = false;  // by a click
    float mDisabledAlpha = 0.5f;
};
