#pragma once

#include "scene/CallGuarded.h"
#include "scene/SceneObject.h"

// How pointer and key events find those who handle them.
namespace Handlers {

// Whether a running component of the object handles this kind of event.
template <class Handler>
bool Has(const SceneObject& object) {
    for (Component* component : object.GetComponents()) {
        if (component->IsRunning() && dynamic_cast<Handler*>(component)) return true;
    }
    return false;
}

// The nearest such object, from `object` upwards.
template <class Handler>
SceneObject* Find(SceneObject* object) {
    while (object && !Has<Handler>(*object)) object = object->GetParent();
    return object;
}

// Calls every handler of this kind on the object that is still running when its turn comes.
template <class Handler, class... Args>
void Tell(const Ref<SceneObject>& object, void (Handler::*method)(Args...),
          const std::remove_cvref_t<Args>&... args) {
    if (!object) return;
    for (Component* component : object->GetComponents()) {
        auto* handler = dynamic_cast<Handler*>(component);
        if (!handler || !component->IsRunning()) continue;
        CallGuarded(*component, [&] { (handler->*method)(args...); });
    }
}

}  // namespace Handlers
