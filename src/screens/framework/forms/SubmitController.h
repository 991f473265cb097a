#pragma once

#include "scene/Component.h"
#include "screens/framework/NameCheck.h"

// Beside a `Button` or a `HoldClickableButton`: opens a screen with the parameters that it gathers.
class SubmitController : public Component, public INameHolder {
public:
    std::string screen;
    int activeTabIndex = -1;                     // -1 keeps the screen's current tab
    std::vector<Ref<SceneObject>> paramSources;  // its own object unless set
    Event<> beforeSend;

    void Describe(Fields& f) override;
    void TellNames(NameCheck& check) const override { check.Screen(screen, activeTabIndex); }

    void Submit();

protected:
    void OnCreate() override;
};
