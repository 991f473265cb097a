/*
 * The first instance to be created registers itself as the shared one and makes itself persistent,
 * while a later one destroys itself at once.
 */
#include "api/side/TranslationDataManager.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(TranslationDataManager);

Ref<TranslationDataManager> TranslationDataManager::Instance;

void TranslationDataManager::Describe(Fields& f) {
    Component::Describe(f);
    f("translationsFolder", translationsFolder);
}

void TranslationDataManager::OnCreate() {
    if (Instance) return GetObject().Destroy();
    Instance = this;
    GetObject().SetPersistent();
}
