#include "screens/framework/binding/BindingContext.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/binding/ListPresenter.h"

REGISTER_COMPONENT(BindingContext);

void BindingContext::Describe(Fields& f) {
    Component::Describe(f);
    f("source", source);
}

const PresenterPropertyProperty* BindingContext::Find(const SceneObject& object) {
    for (const SceneObject* each = &object; each; each = each->GetParent()) {
        if (const auto* item = each->Get<ListItemPresenter>()) return &item->field;
        if (const auto* context = each->Get<BindingContext>()) return &context->source;
    }
    return nullptr;
}
