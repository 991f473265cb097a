#pragma once

#include <vector>

#include "animation/Animator.h"
#include "scene/SceneObject.h"

// Most of what stands around a book is left to the scene file, which may do without it.
namespace Parts {

using Objects = std::vector<Ref<SceneObject>>;

inline void Show(const Ref<SceneObject>& object, bool isShown) {
    if (object) object->SetActive(isShown);
}
template <std::derived_from<Component> T>
void Show(const Ref<T>& component, bool isShown) {
    if (component) component->GetObject().SetActive(isShown);
}
inline bool IsShown(const Ref<SceneObject>& object) { return object && object->IsActive(); }

// Decorations come with their animator's first state, and leave by its trigger "exit".
inline void Show(const Objects& decorations, bool areShown) {
    for (const auto& decoration : decorations) {
        if (auto* animator = decoration ? decoration->Get<Animator>() : nullptr)
            animator->ResetTrigger("exit");
        Show(decoration, areShown);
    }
}
inline void Dismiss(const Objects& decorations) {
    for (const auto& decoration : decorations) {
        if (auto* animator = IsShown(decoration) ? decoration->Get<Animator>() : nullptr)
            animator->SetTrigger("exit");
    }
}

template <std::derived_from<Component> T>
void DestroyAll(std::vector<Ref<T>>& items) {
    for (const auto& item : std::exchange(items, {})) {
        if (item) item->GetObject().Destroy();
    }
}

}  // namespace Parts
