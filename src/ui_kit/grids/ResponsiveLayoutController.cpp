/*
 * Swaps the layout group on its object to suit the device's shape. Enabling and layout refreshes
 * both lead to the rebuild, which picks the group's type and its settings and starts a routine
 * that spans two frames. The settings live in this component because the group itself is destroyed
 * when the shape changes.
 */
#include "ui_kit/grids/ResponsiveLayoutController.h"

#include "base/MarginsForm.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/layout/Mobile.h"
#include "ui/LineLayout.h"

REGISTER_COMPONENT(ResponsiveLayoutController);

void ResponsiveLayoutController::GridLayoutWrapper::Describe(Fields& fields) {
    fields("padding", gridLayoutPadding)("cellSize", gridLayoutCellSize)("spacing", gridLayoutSpacing);
    fields("startCorner", gridLayoutStartCorner)("startAxis", gridLayoutStartAxis);
    fields("align", gridLayoutChildAlignment);
    fields("constraint", gridLayoutConstraint)("constraintCount", gridLayoutConstraintCount);
}

// Writes every setting, since the grid may have been added a moment ago and know none of them. A
// new setting must be added both here and to the described fields.
void ResponsiveLayoutController::GridLayoutWrapper::ApplyTo(GridLayout& grid) const {
    grid.SetPadding(gridLayoutPadding);
    grid.SetCellSize(gridLayoutCellSize);
    grid.SetSpacing(gridLayoutSpacing);
    grid.SetStartCorner(gridLayoutStartCorner);
    grid.SetStartAxis(gridLayoutStartAxis);
    grid.SetAlign(gridLayoutChildAlignment);
    grid.SetConstraint(gridLayoutConstraint);
    grid.SetConstraintCount(gridLayoutConstraintCount);
}

void ResponsiveLayoutController::HorizontalLayoutWrapper::Describe(Fields& fields) {
    fields("padding", horizontalLayoutPadding)("spacing", spacing)("align", horizontalLayoutChildAlignment);
    fields("controlsWidth", childControlWidth)("controlsHeight", childControlHeight);
    fields("usesScaleWidth", useChildScaleWidth)("usesScaleHeight", useChildScaleHeight);
    fields("expandsWidth", childForceExpandWidth)("expandsHeight", childForceExpandHeight);
}

void ResponsiveLayoutController::HorizontalLayoutWrapper::ApplyTo(HorizontalLayout& row) const {
    row.SetPadding(horizontalLayoutPadding);
    row.SetSpacing(spacing);
    row.SetAlign(horizontalLayoutChildAlignment);
    row.SetControllingHeight(childControlHeight);
    row.SetControllingWidth(childControlWidth);
    row.SetExpandingHeight(childForceExpandHeight);
    row.SetExpandingWidth(childForceExpandWidth);
    row.SetUsingScaleWidth(useChildScaleWidth);
    row.SetUsingScaleHeight(useChildScaleHeight);
}

// Takes the settings by value, so that the routine owns a copy across the wait and applies them as
// they were when it was started.
template <class Group, class Settings>
Routine ResponsiveLayoutController::ChangeGroup(Settings settings) {
    SceneObject& object = GetObject();
    // A group of the right type stays and is only given its settings again.
    if (auto* other = object.Get<LayoutGroup>(); other && !object.Get<Group>()) other->Destroy();
    // Keeps the removal of the old group and the adding of the new one in separate frames.
    co_await NextFrame();
    // Looked up only after the wait, so that a group which is there by now is reused rather than
    // joined by a second one.
    auto* present = object.Get<Group>();
    settings.ApplyTo(present ? *present : object.Add<Group>());
}

void ResponsiveLayoutController::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("context", mContext)("grid", mGridLayoutProperties)("row", mHorizontalLayoutProperties);
    fields.Operation("RebuildLayoutGroup", &ResponsiveLayoutController::RebuildLayoutGroup);
}

void ResponsiveLayoutController::RebuildLayoutGroup() {
    if (!IsRunning() || (mContext && !mContext->IsActive())) return;
    // Drops a change that is still waiting for its frame. Otherwise two refreshes with different
    // shapes in between could each set up their own group.
    StopRoutines();
    StartRoutine(Mobile::IsMobile() ? ChangeGroup<HorizontalLayout>(mHorizontalLayoutProperties)
                                    : ChangeGroup<GridLayout>(mGridLayoutProperties));
}
