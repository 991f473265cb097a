/*
 * Deactivates its object in the frame of a press unless the pointer is inside.
 */
#include "ui_kit/widgets/ObjectHider.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Pointer.h"

REGISTER_COMPONENT(ObjectHider);

void ObjectHider::OnFrame() {
    if (!mIsInside && Pointer::IsPressedNow()) GetObject().SetActive(false);
}
