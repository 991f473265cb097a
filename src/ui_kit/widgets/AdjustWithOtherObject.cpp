/*
 * Polls the referenced rectangle each frame and copies its size delta onto its own, which stays as
 * it is while no reference is set.
 */
#include "ui_kit/widgets/AdjustWithOtherObject.h"

#include "scene/ComponentType.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(AdjustWithOtherObject);

void AdjustWithOtherObject::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("referenceObject", referenceObject);
}

void AdjustWithOtherObject::OnFrame() {
    if (referenceObject) GetRect().SetSizeDelta(referenceObject->GetSizeDelta());
}
