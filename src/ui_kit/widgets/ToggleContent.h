#pragma once

#include "ui/RectTransform.h"

class Button;

// Shows and hides a block of content, such as the rest of a long text, by two buttons.
class ToggleContent : public Component {
public:
    void Describe(Fields& fields) override;

    void OnShow() { Show(true); }
    void OnHide() { Show(false); }
    void SetLayoutTransform(RectTransform* rect) { mLayoutTransform = rect; }

protected:
    void OnStart() override;
    void OnEnable() override { Show(mStartVisible); }
    void OnDisable() override;

private:
    void Show(bool isShown);
    Routine ERebuildLayout();

    Ref<RectTransform> mLayoutTransform;  // laid out anew after each change
    Ref<SceneObject> mContent;
    Ref<Button> mButtonShow;
    Ref<Button> mButtonHide;
    bool mStartVisible = false;
    bool mResetOnDisable = false;
    bool mToggleButtons = true;  // only the button that applies is seen
};
