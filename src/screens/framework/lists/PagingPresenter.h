#pragma once

#include "screens/framework/binding/ListPresenter.h"

// Reveals the items of a plain list batch by batch. Until then they are inactive and not refreshed, so they
// ask for no pictures. Every refresh of the screen starts over with the first batch.
class PagingPresenter : public Presenter {
public:
    Ref<ListPresenter> listPresenter;  // the nearest one above, unless set
    int showItemsFirst;
    int loadMoreItemCount;

    void Describe(Fields& f) override;
    const PresenterPropertyProperty& GetSourceProperty() const override;
    void BeforeUIRefresh() override { InitItems(); }

    virtual void InitItems();
    bool HasHiddenItems() const;

protected:
    using Items = std::vector<Ref<ListItemPresenter>>;

    PagingPresenter(int first, int more) : showItemsFirst(first), loadMoreItemCount(more) {}
    void OnCreate() override;

    Items RevealBatch();  // those that it has revealed, not yet refreshed
    static void Refresh(ListItemPresenter& item);

private:
    Items UpdatePreventUIRefresh();

    int mVisibleCount = 0;
};
