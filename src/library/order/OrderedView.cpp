/*
 * Holds the order chosen for a screen's books and shows it in a dropdown. A choice is stored,
 * shown on the button and reported to the listeners before the active screen is opened again.
 * Other code reads the choice through a static lookup by screen type, over a list that a view
 * joins when it is created.
 */
#include "library/order/OrderedView.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/translation/TextTranslation.h"
#include "screens/layout/Mobile.h"

REGISTER_COMPONENT(OrderedView);

namespace {

// Indexed by the value of `OrderBy`, so both must keep the same sequence: TitleAsc is 2 and finds
// "orderby_title_asc". An order without an entry here would make `at` throw in ShowChoice.
constexpr std::array orderByTranslations{"orderby_date_desc", "orderby_date_asc", "orderby_title_asc",
                                         "orderby_title_desc", "orderby_free_first"};

std::vector<Ref<OrderedView>> instances;

}  // namespace

void OrderedView::Describe(Fields& f) {
    Component::Describe(f);
    f("screenType", screenType)("orderedBy", orderedBy)("onOrdered", mOnOrdered);
    f("dropdownHolder", mDropdownHolder)("dropdownText", mDropdownText)("items", mItems)("marks", mMarks);
    f.Operation("SetOrderedBy", &OrderedView::SetOrderedBy);
    f.Operation("OnOpenDropdown", &OrderedView::OnOpenDropdown)
        .Operation("OnCloseDropdown", &OrderedView::OnCloseDropdown);
}

void OrderedView::OnCreate() {
    // Entries whose view is gone are dropped here and nowhere else. Until the next view is created
    // they stay in the list, which is why the lookup tests each one too.
    std::erase_if(instances, [](const auto& view) { return !view; });
    instances.emplace_back(this);
}

OrderedView::OrderBy OrderedView::GetOrderByScreenType(ScreenType type) {
    for (const auto& view : instances) {
        // If two views have the same type, the one created first decides.
        if (view && view->screenType == type) return view->orderedBy;
    }
    return defaultOrderBy;
}

void OrderedView::SetOrderedBy(OrderBy order) {
    orderedBy = order;
    ShowChoice();
    mOnOrdered();
    if (const auto* screen = PresenterNavigator::GetActivePresenterScreen())
        PresenterNavigator::OpenScreen(screen->GetName());
}

void OrderedView::ShowChoice() {
    if (mDropdownText)
        mDropdownText->SetTranslationId(orderByTranslations.at(static_cast<std::size_t>(orderedBy)));
    OnCloseDropdown();
}

void OrderedView::OnOpenDropdown() {
    for (std::size_t i = 0; i < mMarks.size(); ++i) {
        if (mMarks[i]) mMarks[i]->SetActive(static_cast<OrderBy>(i) == orderedBy);
    }
    ReOrderItemLists();
    if (mDropdownHolder) mDropdownHolder->SetActive(true);
}

void OrderedView::OnCloseDropdown() {
    if (mDropdownHolder) mDropdownHolder->SetActive(false);
}

// A dropdown begins with what its button says.
void OrderedView::ReOrderItemLists() {
    // Each item moves to the end in turn and the chosen one to the front. If the items have no
    // other siblings, order 2 of five gives 2, 0, 1, 3, 4. On phones none goes to the front, which
    // leaves 0 to 4.
    for (std::size_t i = 0; i < mItems.size(); ++i) {
        const bool isFirst = static_cast<OrderBy>(i) == orderedBy && !Mobile::IsMobile();
        if (mItems[i]) mItems[i]->SetSiblingIndex(isFirst ? 0 : mItems.size() - 1);
    }
}
