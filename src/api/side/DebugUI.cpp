/*
 * Shows a text in the component that last started with a text beside it, if there is one, and logs
 * it.
 */
#include "api/side/DebugUI.h"

#include "base/Logging.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"

REGISTER_COMPONENT(DebugUI);

Ref<DebugUI> DebugUI::Instatnce;

void DebugUI::OnStart() {
    mField = GetObject().Get<Text>();
    if (mField) Instatnce = this;
}

void DebugUI::SetText(const std::string& text) {
    if (Instatnce && Instatnce->mField) Instatnce->mField->SetText(text);
    LogInfo(text);
}
