#pragma once

#include "scene/Component.h"

// Opens and closes by two states of its animator, whose clips end by calling `SetOpened` and `SetClosed`.
class AnimatedOpening : public Component {
public:
    void Describe(Fields& fields) override;

    void Open();
    void Close();
    bool IsOpened() const { return mOpened; }
    void SetOpened() { mOpened = true; }
    void SetClosed() { mOpened = false; }

protected:
    AnimatedOpening(const char* openState, const char* closeState)
        : mOpenState(openState), mCloseState(closeState) {}

    void OnDisable() override { SetClosed(); }  // the animator returns to its first state

private:
    void Play(const char* state);

    const char* mOpenState;
    const char* mCloseState;
    bool mOpened = false;
};

// The panel that slides in on phones, with tabs, levels or sort orders.
class TabMobilePanel : public AnimatedOpening {
public:
    TabMobilePanel() : AnimatedOpening("PanelOpen", "PanelClose") {}
};

// The button that opens it.
class TabMobileHamburger : public AnimatedOpening {
public:
    TabMobileHamburger() : AnimatedOpening("HamburgerOpen", "HamburgerClose") {}
};
