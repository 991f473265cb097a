#pragma once

#include "scene/Component.h"

class Button;
class Toggle;

// Has the policy and the terms accepted before an account is made.
class PrivacyPolicy : public Component {
public:
    static Event<bool> EventFinished;

    void Describe(Fields& f) override;

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    void OnSubmit();

    Ref<Toggle> mToggleAcceptPolicy;
    Ref<Toggle> mToggleAcceptTerms;
    Ref<Button> mButtonSubmit;
    Ref<SceneObject> mModalError;
};
