#pragma once

#include "scene/Component.h"

class Animator;
enum class Key;

// A window that leaves with an animation: its animator's trigger "hide" leads to the state "hidden". Without
// an animator it is gone at once. What has the focus in it hears no key while it leaves.
class AnimatedScreen : public Component {
public:
    Event<> EventHide;      // when it begins to leave
    Event<> EventDisabled;  // when it is gone

    void Describe(Fields& f) override;

    virtual void Hide();
    // For a window that is opened again while it leaves: it stays, and its animator starts over.
    void CancelHide();
    bool IsHiding() const { return mIsHiding; }

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override { Reset(); }
    void OnDestroy() override { Reset(); }

    virtual void Reset();
    virtual void OnHideAnimationFinished();

    Ref<Animator> mAnimator;

private:
    void OnKey(Key key);

    bool mIsHiding = false;
};
