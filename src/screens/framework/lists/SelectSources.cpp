/*
 * Turns a bound filter into query parameters. The two controllers read the binding when they are
 * asked, the permanent sources give what the last refresh left them, and `SelectSourcePresenter`
 * holds on to its first list. Filters and categories are shared pointers, so a tick written here
 * shows wherever they are held.
 */
#include "screens/framework/lists/SelectSources.h"

#include "scene/ComponentType.h"
#include "screens/framework/lists/SelectListPresenter.h"
#include "screens/framework/presenters/ValuePresenters.h"

REGISTER_COMPONENT(SelectSourceController);
REGISTER_COMPONENT(SelectListController);
REGISTER_COMPONENT(SelectPermanentParamSource);
REGISTER_COMPONENT(StringPermanentParamSource);
REGISTER_COMPONENT(SelectSourcePresenter);

void SelectParamPresenter::Describe(Fields& f) {
    Presenter::Describe(f);
    f("categoriesProperty", categoriesProperty)("param", param);
}

SourceParams SelectParamPresenter::Give(const Filter& filter) const {
    // The text is made at the time of the call, so ticks have to be written into the filter before
    // it.
    return filter ? param.Give(filter, filter->ToString()) : SourceParams();
}

void SelectListController::Describe(Fields& f) {
    SelectParamPresenter::Describe(f);
    f("listPresenter", listPresenter)("categoryIdPresenter", categoryIdPresenter);
}

SourceParams SelectListController::GetParams() const {
    const auto filter = GetPropertyValue<Filter>();
    if (!param.IsSet() || !filter || !listPresenter) return Give(filter);
    const auto categoryId = categoryIdPresenter ? categoryIdPresenter->GetValue() : "";
    const auto states = listPresenter->GetToggleStates();
    for (const auto& category : filter->categories) {
        // Without an id every category is updated. With one, an item of the same id in another
        // category keeps its tick.
        if (!categoryId.empty() && category->id != categoryId) continue;
        for (SelectSourceItem& item : category->items) {
            // An item that has no active toggle in the list keeps the tick it had.
            if (const auto state = states.find(item.id); state != states.end()) item.selected = state->second;
        }
    }
    return Give(filter);
}

void StringPermanentParamSource::UIRefreshDerived() {
    const auto filter = GetPropertyValue<Filter>();
    // An empty search term is still given as a text; only a missing filter gives nothing.
    mText = filter ? std::optional(filter->searchTerm) : std::nullopt;
}

void SelectSourcePresenter::Describe(Fields& f) {
    Presenter::Describe(f);
    f("categoriesSource", categoriesSource);
}

void SelectSourcePresenter::UIRefreshDerived() {
    const auto filter = GetPropertyValue<SelectParamPresenter::Filter>();
    // Copies the list but not the categories it points to: later filters don't replace it, while
    // ticks set in those shared categories do show in it.
    if (filter && !mCategories)
        mCategories = std::make_shared<SelectSourceCategories::List>(filter->categories);
}

SourceParams SelectSourcePresenter::GetParams(const PresenterParamProperty& param) const {
    return param.Give(mCategories);
}
