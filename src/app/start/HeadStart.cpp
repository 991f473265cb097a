/*
 * Has the stored books read ahead only after consent, but prepares the main scene in either case.
 */
#include "app/start/HeadStart.h"

#include "app/start/PrivacyPolicyScene.h"
#include "local_db/DatabaseTables.h"
#include "scene/Scene.h"

void TakeHeadStart() {
    if (PrivacyPolicyScene::IsAccepted()) DatabaseTables::Get().ReadBooksAhead();
    Scene::Prepare("app");
}
