#pragma once

#include "scene/Component.h"

class Toggle;

// The first scene. It asks for consent until that is given, and is passed through from then on.
class PrivacyPolicyScene : public Component {
public:
    static constexpr const char* consentPreference = "AndroidPrivacyPolicyAccepted";

    void Describe(Fields& f) override;

    static bool IsAccepted();

    void OnSubmit();
    void OnExit();
    void OpenPolicyPage();

protected:
    void OnStart() override;

private:
    Ref<SceneObject> mPrivacyPolicyScreen;
    Ref<SceneObject> mErrorModal;
    Ref<Toggle> mToggleAcceptPolicy;
    Ref<Toggle> mToggleAcceptTerms;
};
