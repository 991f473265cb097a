#pragma once

#include "screens/framework/binding/ListPresenter.h"
#include "screens/framework/lists/ListPlaces.h"
#include "ui/LayoutContent.h"

class ScrollView;

// A list of any length with a bounded number of items, which are handed to the rows around the viewport as it
// scrolls. It gives its items their place and size, and itself its length. Its items can't hold lists.
class RecyclingListPresenter : public ListPresenter, public ILayoutContent {
public:
    int maxItems = 30;            // more than are usually seen at once; a larger view gets more items
    Ref<ScrollView> scrollRect;   // the nearest one above, unless set
    Ref<RectTransform> viewport;  // that of the scroll view, unless set
    Ref<RectTransform> content;   // across which the items are spread; the list's own rectangle unless set

    void Describe(Fields& f) override;

    // Works out the places anew. The list does so itself when it is built or resized.
    void Regenerate();
    void ScrollToTop();
    float GetLength() const { return mPlaces.length; }

    LayoutNeed GetNeededWidth() override { return IsLine() ? GetNeededLength() : LayoutNeed(); }
    LayoutNeed GetNeededHeight(float) override { return IsLine() ? LayoutNeed() : GetNeededLength(); }

protected:
    virtual ListPlaces MakePlaces(float breadth) const = 0;
    virtual bool IsLine() const { return false; }      // scrolls sideways
    virtual bool IsLeftward() const { return false; }  // a line whose first row stands at the right end
    // Of this kind, the list that generated its places last. Any other starts at its top when it does.
    virtual Ref<RecyclingListPresenter>& GetLastGenerated() const = 0;

    int PrepareRows(const UIModel::Items& rows) override;
    int GetRowOfItem(int item) const override;
    void BeforeUIRefresh() override { PlaceItems(); }

    void OnCreate() override;
    void OnFrame() override;
    void OnFieldsSet() override { mGeneratedBreadth.reset(); }

private:
    LayoutNeed GetNeededLength() const { return {.minimum = mPlaces.length, .preferred = mPlaces.length}; }
    float GetBreadth() const;
    std::pair<float, float> GetStretchInView() const;  // its start and end along the list
    float GetViewLength() const;
    int FindFirstRow() const;
    void Recycle();
    void PlaceItems();
    void Place(ListItemPresenter& item, int row) const;

    ListPlaces mPlaces;
    std::optional<float> mGeneratedBreadth;
    float mViewLength = 0;  // for which there are items enough
    int mItemCount = 0;
    int mFirstRow = 0;  // of those that have an item
};
