/*
 * Keeps the first handler across scenes and destroys later ones; the culture is set at creation,
 * before the start loads the splash.
 */
#include "api/side/RegionHandler.h"

#include "base/Culture.h"
#include "scene/ComponentType.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(RegionHandler);

Ref<RegionHandler> RegionHandler::Instance;

void RegionHandler::OnCreate() {
    if (Instance) return GetObject().Destroy();
    Instance = this;
    GetObject().SetPersistent();
    Culture::Set("en-GB");
}

void RegionHandler::OnStart() { Scene::Load("splash"); }
