#pragma once

#include "scene/Component.h"
#include "screens/framework/binding/Binding.h"

// Says which model the bindings on and below its object mean when they name only a property (".title").
class BindingContext : public Component {
public:
    Binding<> source;

    void Describe(Fields& f) override;

    // That of the nearest context or list item, from the object upwards.
    static const PresenterPropertyProperty* Find(const SceneObject& object);
};
