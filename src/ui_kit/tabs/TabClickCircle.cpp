/*
 * Puts the ripple at its starting place and size, plays its animation, and destroys the whole
 * object when `OnEndAnim` is called.
 */
#include "ui_kit/tabs/TabClickCircle.h"

#include "animation/Animator.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(TabClickCircle);

void TabClickCircle::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("initialPosition", mInitialPosition)("initialScale", mInitialScale);
    // Described as an operation so that the animation can call it by name.
    fields.Operation("OnEndAnim", &TabClickCircle::OnEndAnim);
}

void TabClickCircle::OnStart() {
    GetRect().SetAnchoredPosition(mInitialPosition);
    GetRect().SetScale(mInitialScale);
    if (auto* animator = GetObject().Get<Animator>()) animator->Play("TabClickCircle");
}

void TabClickCircle::OnEndAnim() { GetObject().Destroy(); }
