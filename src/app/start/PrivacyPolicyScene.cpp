/*
 * Holds the start until the user has agreed to both the policy and the terms. With consent stored,
 * the next scene is loaded at once; otherwise the policy screen appears, and only a complete
 * submission leads on. The stored number is the only link between runs, and the static check lets
 * other code ask for it without this scene.
 */
#include "app/start/PrivacyPolicyScene.h"

#include "api/engine/ServiceSettings.h"
#include "base/Preferences.h"
#include "device/Application.h"
#include "scene/ComponentType.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "ui/Toggle.h"

REGISTER_COMPONENT(PrivacyPolicyScene);

namespace {
constexpr const char* nextScene = "regionhandler";
}

void PrivacyPolicyScene::Describe(Fields& f) {
    Component::Describe(f);
    f("privacyPolicyScreen", mPrivacyPolicyScreen)("errorModal", mErrorModal);
    f("toggleAcceptPolicy", mToggleAcceptPolicy)("toggleAcceptTerms", mToggleAcceptTerms);
    f.Operation("OnSubmit", &PrivacyPolicyScene::OnSubmit).Operation("OnExit", &PrivacyPolicyScene::OnExit);
    f.Operation("OpenPolicyPage", &PrivacyPolicyScene::OpenPolicyPage);
}

// Only 1 means consent; any other number shows the screen again.
bool PrivacyPolicyScene::IsAccepted() { return Preferences::GetNumber(consentPreference) == 1; }

void PrivacyPolicyScene::OnStart() {
    if (IsAccepted()) return Scene::Load(nextScene);
    mPrivacyPolicyScreen->SetActive(true);
}

void PrivacyPolicyScene::OnSubmit() {
    // One toggle that is off is enough to show the error, and nothing is stored.
    if (!mToggleAcceptPolicy->IsOn() || !mToggleAcceptTerms->IsOn()) return mErrorModal->SetActive(true);
    // Stored before leaving, so that the next start passes straight through.
    Preferences::Set(consentPreference, 1);
    Scene::Load(nextScene);
}

void PrivacyPolicyScene::OnExit() { Application::Quit(); }

void PrivacyPolicyScene::OpenPolicyPage() { Application::OpenAddress(ServiceSettings::Get().policyAddress); }
