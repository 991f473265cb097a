#include "ui_kit/grids/ResponsiveLayoutController.h"

#include "base/MarginsForm.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/layout/Mobile.h"
#include "ui/LineLayout.h"

REGISTER_COMPONENT(ResponsiveLayoutController);

namespace {

template <class Wanted>
void RemoveOtherGroup(SceneObject& object) {
    if (auto* group = object.Get<LayoutGroup>(); group && !dynamic_cast<Wanted*>(group)) group->Destroy();
}

template <class Group>
Group& FindOrAdd(SceneObject& object) {
    auto* present = object.Get<Group>();
    return present ? *present : object.Add<Group>();
}

}  // namespace

void ResponsiveLayoutController::GridLayoutWrapper::Describe(Fields& fields) {
    fields("padding", gridLayoutPadding)("cellSize", gridLayoutCellSize)("spacing", gridLayoutSpacing);
    fields("startCorner", gridLayoutStartCorner)("startAxis", gridLayoutStartAxis);
    fields("align", gridLayoutChildAlignment);
    fields("constraint", gridLayoutConstraint)("constraintCount", gridLayoutConstraintCount);
}

void ResponsiveLayoutController::HorizontalLayoutWrapper::Describe(Fields& fields) {
    fields("padding", horizontalLayoutPadding)("spacing", spacing)("align", horizontalLayoutChildAlignment);
    fields("controlsWidth", childControlWidth)("controlsHeight", childControlHeight);
    fields("usesScaleWidth", useChildScaleWidth)("usesScaleHeight", useChildScaleHeight);
    fields("expandsWidth", childForceExpandWidth)("expandsHeight", childForceExpandHeight);
}

void ResponsiveLayoutController::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("context", mContext)("grid", mGridLayoutProperties)("row", mHorizontalLayoutProperties);
    fields.Operation("RebuildLayoutGroup", &ResponsiveLayoutController::RebuildLayoutGroup);
}

void ResponsiveLayoutController::RebuildLayoutGroup() {
    if (!IsRunning() || (mContext && !mContext->IsActive())) return;
    StopRoutines();
    StartRoutine(Mobile::IsMobile() ? AddHorizontalLayoutGroup() : AddGridLayoutGroup());
}

Routine ResponsiveLayoutController::AddGridLayoutGroup() {
    RemoveOtherGroup<GridLayout>(GetObject());
    co_await NextFrame();
    auto& grid = FindOrAdd<GridLayout>(GetObject());
    const GridLayoutWrapper& settings = mGridLayoutProperties;
    grid.SetPadding(settings.gridLayoutPadding);
    grid.SetCellSize(settings.gridLayoutCellSize);
    grid.SetSpacing(settings.gridLayoutSpacing);
    grid.SetStartCorner(settings.gridLayoutStartCorner);
    grid.SetStartAxis(settings.gridLayoutStartAxis);
    grid.SetAlign(settings.gridLayoutChildAlignment);
    grid.SetConstraint(settings.gridLayoutConstraint);
    grid.SetConstraintCount(settings.gridLayoutConstraintCount);
}

Routine ResponsiveLayoutController::AddHorizontalLayoutGroup() {
    RemoveOtherGroup<HorizontalLayout>(GetObject());
    co_await NextFrame();
    auto& row = FindOrAdd<HorizontalLayout>(GetObject());
    const HorizontalLayoutWrapper& settings = mHorizontalLayoutProperties;
    row.SetPadding(settings.horizontalLayoutPadding);
    row.SetSpacing(settings.spacing);
    row.SetAlign(settings.horizontalLayoutChildAlignment);
    row.SetControllingHeight(settings.childControlHeight);
    row.SetControllingWidth(settings.childControlWidth);
    row.SetExpandingHeight(settings.childForceExpandHeight);
    row.SetExpandingWidth(settings.childForceExpandWidth);
    row.SetUsingScaleWidth(settings.useChildScaleWidth);
    row.SetUsingScaleHeight(settings.useChildScaleHeight);
}
