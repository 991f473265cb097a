#include "screens/framework/binding/ListPresenter.h"

#include "base/Clock.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/binding/BindingContext.h"

REGISTER_COMPONENT(ListItemPresenter);
REGISTER_COMPONENT(ListPresenter);

void ListItemPresenter::Describe(Fields& f) {
    Presenter::Describe(f);
    f("field", field).Value("row", &ListItemPresenter::GetRow);
}

void ListPresenter::Describe(Fields& f) {
    Presenter::Describe(f);
    f("field", field)("listItemTemplate", listItemTemplate)("EventUIRefreshed", EventUIRefreshed);
    f.Operation("InvokeEventUIRefreshed", &ListPresenter::InvokeEventUIRefreshed);
}

void ListPresenter::ResolveBindings() {
    Presenter::ResolveBindings();
    if (field.queryMethodName.empty()) {
        if (const auto* context = BindingContext::Find(GetObject())) {
            field.queryMethodName = context->queryMethodName;
            field.listDepth = context->listDepth + 1;
        }
    }
    field.listDepth = std::max(field.listDepth, 1);
}

void ListPresenter::UIRefreshDerived() { CallLater("InvokeEventUIRefreshed", Clock::GetDelta()); }

void ListPresenter::Build() {
    if (!listItemTemplate) return;
    const UIModel::Items* rows =
        PresenterSourceManager::GetSourceList(field.queryMethodName, GetIndexPath(field.listDepth - 1));
    listItems = rows ? *rows : UIModel::Items();
    std::erase_if(childPresenters, [](const auto& item) { return !item; });

    const int count = std::max(PrepareRows(listItems), 0);
    while (std::ssize(childPresenters) > count) {
        childPresenters.back()->GetObject().Destroy();
        childPresenters.pop_back();
    }
    for (int i = 0; i < count; ++i) {
        BindItem(i < std::ssize(childPresenters) ? *childPresenters[static_cast<std::size_t>(i)] : AddItem(),
                 GetRowOfItem(i));
    }
}

ListItemPresenter& ListPresenter::AddItem() {
    SceneObject& object = SceneObject::Copy(listItemTemplate, &GetObject());
    auto* item = object.Get<ListItemPresenter>();
    if (!item) item = &object.Add<ListItemPresenter>();
    if (item->field.queryMethodName.empty()) item->field = field;
    for (Presenter* presenter : object.GetAllBelow<Presenter>()) {
        presenter->ResolveBindings();
        presenter->screen = screen;
        presenter->Tab = Tab;
        if (presenter->hasQuery(field.queryMethodName, field.listDepth, false))
            presenter->parentPresenter = this;
    }
    childPresenters.emplace_back(item);
    return *item;
}

std::vector<Presenter*> ListPresenter::BindItem(ListItemPresenter& item, int row) {
    const IndexPath own = GetIndexPath(field.listDepth - 1);
    std::vector<int> path(own.begin(), own.end());
    path.push_back(row);
    std::vector<Presenter*> bound;
    for (Presenter* presenter : item.GetObject().GetAllBelow<Presenter>()) {
        if (presenter->SetItemPath(field.queryMethodName, path)) bound.push_back(presenter);
    }
    return bound;
}
