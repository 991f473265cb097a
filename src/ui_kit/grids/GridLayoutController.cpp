/*
 * Adds up the height that the grid's items would take in a single column, compares it with the
 * container's height, and then tells listeners that the column count is set.
 */
#include "ui_kit/grids/GridLayoutController.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/GridLayout.h"
#include "ui/LayoutElement.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(GridLayoutController);

namespace {

// Inactive children and those that ignore the layout take no room, so they must not be counted.
bool TakesACell(const SceneObject* child) {
    const auto* element = child->Get<LayoutElement>();
    return child->IsActive() && !(element && element->IsIgnoringLayout());
}

}  // namespace

void GridLayoutController::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("layout", mLayout)("container", mContainer)("onUpdated", EventUpdated);
}

void GridLayoutController::OnEnable() {
    if (!mLayout) return;
    if (!mContainer) mContainer = &mLayout->GetRect();
    const auto count =
        static_cast<float>(std::ranges::count_if(mLayout->GetObject().GetChildren(), TakesACell));
    // An empty grid keeps its column count, and listeners are not told.
    if (count == 0) return;

    const Margins& padding = mLayout->GetPadding();
    // Five cells of 100 with gaps of 10 and paddings of 20 need 500 + 40 + 40 = 580. A container
    // of 600 gives one column; one of exactly 580 gives two.
    const float stacked = mLayout->GetCellSize().y * count + mLayout->GetSpacing().y * (count - 1) +
                          padding.top + padding.bottom;
    mLayout->SetConstraintCount(stacked < mContainer->GetHeight() ? 1 : 2);
    EventUpdated();
}
