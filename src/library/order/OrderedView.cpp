#include "library/order/OrderedView.h"

namespace {

std::vector<Ref<OrderedView>> instances;

}  // namespace

OrderedView::OrderBy OrderedView::GetOrderByScreenType(ScreenType type) {
    for (const auto& view : instances) {
        if (view && view->screenType == type) return view->orderedBy;
    }
    return defaultOrderBy;
}

void OrderedView::OnCreate() {
    std::erase_if(instances, [](const auto& view) { return !view; });
    instances.emplace_back(this);
}
