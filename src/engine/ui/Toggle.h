#pragma once

#include "ui/Selectable.h"

class RectTransform;
class ToggleGroup;

// On or off, changed by a tap.
class Toggle : public Selectable, public IPointerClickHandler {
public:
    void Describe(Fields& fields) override;

    Event<bool> onValueChanged;
    Event<> onChosenAgain;  // a tap on the one of its group that is on, and stays so

    bool IsOn() const { return mIsOn; }
    void SetOn(bool isOn) { Set(isOn, true); }
    // In a group, the others go off without notice, too.
    void SetOnSilently(bool isOn) { Set(isOn, false); }

    void SetGroup(ToggleGroup* group);

    void OnPointerClick(const PointerEvent&) override { OnSubmit(); }
    // The space bar switches it; the enter key is left to the form around it.
    void OnKey(Key key) override {
        if (key != Key::Enter) Selectable::OnKey(key);
    }

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnSubmit() override;

    // The one way in which the value changes.
    virtual void Set(bool isOn, bool notifies);
    // `progress` runs from 0, off, to 1, on.
    virtual void ShowProgress(float progress);

private:
    bool mIsOn = false;
    Ref<ToggleGroup> mGroup;
    Ref<SceneObject> mMark;      // seen while it is on
    Ref<RectTransform> mHandle;  // slides from the left edge to the right one
    float mProgress = 0;
    bool mIsNew = false;  // on the screen, where a tab fills its toggles only once it is open
};
