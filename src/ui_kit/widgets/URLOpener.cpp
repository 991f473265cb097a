/*
 * Looks up the text id in the translations and hands the result to the system as a mailto address,
 * so each language can have its own.
 */
#include "ui_kit/widgets/URLOpener.h"

#include "device/Application.h"
#include "scene/ComponentType.h"
#include "screens/framework/translation/TranslationManager.h"

REGISTER_COMPONENT(URLOpener);

void URLOpener::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Operation("OpenEmail", &URLOpener::OpenEmail);
}

void URLOpener::OpenEmail(const std::string& aTextId) {
    Application::OpenAddress("mailto:" + TranslationManager::GetTranslation(aTextId));
}
