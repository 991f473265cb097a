#pragma once

#include "scene/SceneObject.h"

namespace Helpers {

// The nearest ancestor of that name. It is how the item of a list, made from a template, refers to its
// screen.
inline SceneObject* FindParentWithName(std::string_view name, const SceneObject& object) {
    SceneObject* above = name.empty() ? nullptr : object.GetParent();
    while (above && above->GetName() != name) above = above->GetParent();
    return above;
}

}  // namespace Helpers
