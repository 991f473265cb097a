/*
 * Climbs from the object until it meets `above`, an inactive object or the root.
 */
#include "scene/ActiveBelow.h"

#include "scene/SceneObject.h"

bool IsActiveBelow(const SceneObject& object, const SceneObject& above) {
    const SceneObject* each = &object;
    while (each && each != &above && each->IsActive()) each = each->GetParent();
    return each == &above;
}
