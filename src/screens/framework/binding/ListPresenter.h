#pragma once

#include "scene/Template.h"
#include "screens/framework/binding/Presenter.h"

// Marks the root of a list's item. The list adds one where its template has none.
class ListItemPresenter : public Presenter {
public:
    Binding<> field;  // the list's own unless set

    void Describe(Fields& f) override;
    const PresenterPropertyProperty& GetSourceProperty() const override { return field; }

    int GetRow() const { return listIndexes.empty() ? -1 : listIndexes.back(); }
};

// Shows the rows of a model as copies of a template, below its own object. The copies are kept between
// refreshes.
class ListPresenter : public Presenter {
public:
    // "Query[depth of the rows]". "Query" alone is depth 1; left empty, it is the rows of the enclosing item
    // or `BindingContext`.
    Binding<> field;
    Template listItemTemplate;
    Event<> EventUIRefreshed;  // in the frame after each refresh

    std::vector<Ref<ListItemPresenter>> childPresenters;
    UIModel::Items listItems;  // the rows, as the last build has read them

    void Describe(Fields& f) override;
    const PresenterPropertyProperty& GetSourceProperty() const override { return field; }
    void ResolveBindings() override;
    void UIRefreshDerived() override;

    // Makes the items match the rows, and gives each its path. Lists inside them are the screen's to build.
    void Build();
    // A further item, not yet bound to a row.
    ListItemPresenter& AddItem();

protected:
    // How many items the list wants for these rows.
    virtual int PrepareRows(const UIModel::Items& rows) { return static_cast<int>(rows.size()); }
    // The row that an item shows after a build.
    virtual int GetRowOfItem(int item) const { return item; }
    // Gives the item's presenters the path of that row, and returns those that depend on it, unrefreshed.
    std::vector<Presenter*> BindItem(ListItemPresenter& item, int row);

    virtual void InvokeEventUIRefreshed() { EventUIRefreshed(); }
};
