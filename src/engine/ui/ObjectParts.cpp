/*
 * Sorts an object's components by the roles that drawing and layout ask for, in one walk over
 * them.
 */
#include "ui/ObjectParts.h"

#include "scene/SceneObject.h"
#include "ui/Canvas.h"
#include "ui/CanvasGroup.h"
#include "ui/Graphic.h"
#include "ui/LayoutElement.h"
#include "ui/LayoutGroup.h"
#include "ui/RectMask.h"
#include "ui/SizeFitter.h"

ObjectParts::ObjectParts(const SceneObject& object) {
    // The first component of a type wins. A failed cast leaves the pointer null, so a later
    // component can still fill it.
    const auto take = [](Component& component, auto*& part) {
        if (!part) part = dynamic_cast<std::remove_reference_t<decltype(part)>>(&component);
    };
    for (Component* component : object.GetComponents()) {
        take(*component, canvas);
        // The canvas is taken before this test, so it is found even when disabled.
        if (!component->IsEnabled()) continue;
        take(*component, group);
        take(*component, mask);
        take(*component, layout);
        take(*component, fitter);
        take(*component, element);
        if (auto* graphic = dynamic_cast<Graphic*>(component)) graphics.push_back(graphic);
        // Not exclusive: a group or layout element is listed here as well as in its own field, so
        // its needs count among the contents.
        if (auto* content = dynamic_cast<ILayoutContent*>(component)) contents.push_back(content);
    }
}
