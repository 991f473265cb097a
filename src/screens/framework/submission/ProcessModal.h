#pragma once

#include "scene/Component.h"

class Animator;

// The overlay that covers a form while it is submitted. With an animator, the trigger "close" plays a clip
// that ends by calling `OnClosed`. Whoever a link leads to another screen is free there.
class ProcessModal : public Component {
public:
    void Describe(Fields& f) override;

    void Open();
    void Close();
    void Reset();
    void OnClosed();

protected:
    void OnCreate() override;
    void OnDisable() override { Reset(); }

private:
    void OnFullScreenOpening();

    Ref<Animator> mAnimator;
    bool mIsClosing = false;
};
