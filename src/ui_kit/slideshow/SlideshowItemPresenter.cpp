#include "ui_kit/slideshow/SlideshowItemPresenter.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"
#include "ui_kit/slideshow/SlideshowItem.h"

REGISTER_COMPONENT(SlideshowItemPresenter);

void SlideshowItemPresenter::Describe(Fields& fields) {
    Presenter::Describe(fields);
    fields("idSource", idSource)("selectedSource", selectedSource)("selected", selected);
    fields("viewportName", viewportName)("target", target);
}

void SlideshowItemPresenter::UIRefreshDerived() {
    SceneObject* viewport = GetObject().GetParent();
    while (viewport && viewport->GetName() != viewportName) viewport = viewport->GetParent();
    if (target && viewport && !viewportName.empty()) target->SetViewport(&viewport->GetRect());
    if (!selectedSource.fieldName.empty()) selected = GetPropertyValue<bool>(selectedSource);
}
