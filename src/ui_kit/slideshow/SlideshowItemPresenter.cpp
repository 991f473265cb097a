/*
 * On each refresh, hands the viewport found among the parents to the `SlideshowItem`, which
 * measures its distance from it, and updates `selected`, by which `Slideshow` chooses its first
 * panel.
 */
#include "ui_kit/slideshow/SlideshowItemPresenter.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/binding/Helpers.h"
#include "ui/RectTransform.h"
#include "ui_kit/slideshow/SlideshowItem.h"

REGISTER_COMPONENT(SlideshowItemPresenter);

void SlideshowItemPresenter::Describe(Fields& fields) {
    Presenter::Describe(fields);
    fields("idSource", idSource)("selectedSource", selectedSource)("selected", selected);
    fields("viewportName", viewportName)("target", target);
}

void SlideshowItemPresenter::UIRefreshDerived() {
    SceneObject* viewport = Helpers::FindParentWithName(viewportName, GetObject());
    if (target && viewport) target->SetViewport(&viewport->GetRect());
    // Without a bound field, `selected` keeps the value it was given in its own field.
    if (!selectedSource.fieldName.empty()) selected = GetPropertyValue<bool>(selectedSource);
}
