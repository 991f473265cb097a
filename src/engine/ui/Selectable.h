#pragma once

#include <optional>

#include "scene/Component.h"
#include "ui/Keys.h"
#include "ui/PointerEvents.h"
#include "ui/TouchDip.h"

class CanvasGroup;
class Graphic;

// Something to touch, which answers by its look. Base class of the widgets.
class Selectable : public Component,
                   public IPointerDownHandler,
                   public IPointerUpHandler,
                   public IPointerEnterHandler,
                   public IPointerExitHandler,
                   public IKeyHandler,
                   public IFocusHandler {
public:
    enum class State { Normal, Pressed, Disabled };

    void Describe(Fields& fields) override;

    bool IsInteractable() const { return mIsInteractable; }
    virtual void SetInteractable(bool isInteractable) { mIsInteractable = isInteractable; }
    // Whether it is running and neither it nor a group above is switched off.
    bool CanInteract() const;
    State GetState() const;

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerEnter(const PointerEvent&) override { mIsEntered = true; }
    void OnPointerExit(const PointerEvent&) override { mIsEntered = false; }
    void OnKey(Key key) override;
    void OnFocus(bool) override {}

protected:
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

    // The enter key or the space bar was pressed while it has the focus.
    virtual void OnSubmit() {}
    // Changes the colour, picture and opacity; the dip is separate.
    virtual void ShowState(State state);
    void EndDip();  // at once
    bool IsPressed() const { return mIsPressed; }

private:
    SceneObject& GetLook() const;
    void ShowDip();

    bool mIsInteractable = true;
    Ref<SceneObject> mLook;  // what dips; its own object unless set
    float mPressedScale = 0.96f;
    Ref<CanvasGroup> mFaded;  // while it is switched off
    float mDisabledAlpha = 0.45f;
    Ref<Graphic> mGraphic;  // that takes these colours
    std::optional<Color> mNormalColor;
    std::optional<Color> mPressedColor;
    std::optional<Color> mDisabledColor;

    bool mIsPressed = false;
    bool mIsEntered = false;
    std::optional<State> mShownState;
    TouchDip mDip;
    Vec2 mRestScale;
};
