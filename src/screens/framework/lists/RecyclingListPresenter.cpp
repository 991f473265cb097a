/*
 * Keeps a pool of items on the rows around the viewport. `PrepareRows` sets the size of the pool
 * and calls `Regenerate`, which works out places, length and first row; from then on `OnFrame`
 * follows the viewport and `Recycle` rebinds the items whose row has changed. Positions are
 * distances from the start of the list, whichever way it runs, until `Place` turns them into
 * coordinates.
 */
#include "screens/framework/lists/RecyclingListPresenter.h"

#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterScreen.h"
#include "ui/Layout.h"
#include "ui/RectTransform.h"
#include "ui/ScrollView.h"

void RecyclingListPresenter::Describe(Fields& f) {
    ListPresenter::Describe(f);
    f("maxItems", maxItems)("scrollRect", scrollRect)("viewport", viewport)("content", content);
    f.Value("length", &RecyclingListPresenter::GetLength);
    f.Operation("Regenerate", &RecyclingListPresenter::Regenerate);
    f.Operation("ScrollToTop", &RecyclingListPresenter::ScrollToTop);
}

void RecyclingListPresenter::OnCreate() {
    if (!scrollRect) scrollRect = GetObject().GetAbove<ScrollView>();
    if (!viewport && scrollRect) viewport = scrollRect->GetViewport();
}

int RecyclingListPresenter::PrepareRows(const UIModel::Items& rows) {
    mItemCount = std::clamp(maxItems, 0, int(rows.size()));
    mViewLength = 0;
    Regenerate();
    return mItemCount;
}

// Each row has always the same item, so that a move of the window rebinds only the rows that enter it.
int RecyclingListPresenter::GetRowOfItem(int item) const {
    // With 5 items and first row 7, item 0 gets 7 + (0 - 2 + 5) % 5 = 10 and item 2 gets row 7, so
    // rows 7 to 11 have one item each. Adding the count keeps the remainder from going negative.
    // The count must not be 0.
    return mFirstRow + (item - mFirstRow % mItemCount + mItemCount) % mItemCount;
}

void RecyclingListPresenter::Regenerate() {
    mGeneratedBreadth = GetBreadth();
    mPlaces = MakePlaces(*mGeneratedBreadth);
    mViewLength = GetViewLength();
    // Only ever raises the count here; `PrepareRows` starts it afresh. `OnFrame` adds the items
    // that are then lacking.
    mItemCount = std::max(mItemCount, mPlaces.CountMostWithin(mViewLength));
    IsLine() ? GetRect().SetWidth(mPlaces.length) : GetRect().SetHeight(mPlaces.length);
    Layout::SetDirty(GetRect());
    const bool isOther = !mPlaces.places.empty() && std::exchange(GetLastGenerated(), this) != this;
    // Comes before `FindFirstRow`, which reads where the viewport stands after the scroll.
    if (isOther && !(screen && screen->IsRenewing())) ScrollToTop();
    mFirstRow = FindFirstRow();
    PlaceItems();
}

void RecyclingListPresenter::ScrollToTop() {
    if (!scrollRect) return;
    IsLine() ? scrollRect->SetHorizontalPosition(0) : scrollRect->SetVerticalPosition(1);
}

void RecyclingListPresenter::OnFrame() {
    if (mItemCount == 0) return;
    // An empty `mGeneratedBreadth`, as `OnFieldsSet` leaves it, differs from every breadth and so
    // leads here too. A view that has become shorter needs nothing, as the items still suffice.
    if (mGeneratedBreadth != GetBreadth() || mViewLength < GetViewLength()) Regenerate();
    while (std::ssize(childPresenters) < mItemCount) AddItem();
    mFirstRow = FindFirstRow();
    Recycle();
}

float RecyclingListPresenter::GetBreadth() const {
    const Vec2 size = (content ? *content : GetRect()).GetSize();
    return IsLine() ? size.y : size.x;
}

// By where the viewport really is: rows differ in height, and a banner may stand above the list.
int RecyclingListPresenter::FindFirstRow() const {
    const auto [start, end] = GetStretchInView();
    return mPlaces.FindWindow(start, end, mItemCount);
}

std::pair<float, float> RecyclingListPresenter::GetStretchInView() const {
    if (!viewport) return {};
    const Rect own = GetRect().GetLocalRect();
    const auto toAlong = [&](Vec2 corner) {
        const Vec2 point = GetRect().ToLocal(corner);
        if (!IsLine()) return own.Top() - point.y;
        return IsLeftward() ? own.Right() - point.x : point.x - own.x;
    };
    const auto corners = viewport->GetCorners();
    const float one = toAlong(corners[0]);
    const float other = toAlong(corners[2]);
    // Which corner comes first depends on the direction of the list, so the two are put in order.
    return std::minmax(one, other);
}

float RecyclingListPresenter::GetViewLength() const {
    const auto [start, end] = GetStretchInView();
    return end - start;
}

void RecyclingListPresenter::Recycle() {
    for (int i = 0; i < std::min(mItemCount, int(childPresenters.size())); ++i) {
        const Ref<ListItemPresenter> item = childPresenters[std::size_t(i)];
        const int row = GetRowOfItem(i);
        if (!item || item->GetRow() == row) continue;
        Place(*item, row);
        for (Presenter* presenter : BindItem(*item, row)) presenter->UIRefresh();
    }
}

void RecyclingListPresenter::PlaceItems() {
    for (const auto& item : childPresenters) {
        if (item) Place(*item, item->GetRow());
    }
}

void RecyclingListPresenter::Place(ListItemPresenter& item, int row) const {
    if (row < 0 || row >= std::ssize(mPlaces.places)) return;
    const auto& [along, across, size] = mPlaces.places[std::size_t(row)];
    // In a leftward line of length 1000, a first row 100 wide stands at 1000 - 0 - 100 = 900.
    const float left = !IsLine() ? across : IsLeftward() ? mPlaces.length - along - size.x : along;
    const float top = IsLine() ? across : along;
    RectTransform& rect = item.GetRect();
    rect.SetAnchors({0, 1}, {0, 1});
    rect.SetSizeDelta(size);
    // The position is that of the pivot, with y pointing up from the top left corner: at pivot
    // 0.5, an item of 100 by 40 with left 20 and top 60 goes to (70, -80).
    rect.SetAnchoredPosition({left + size.x * rect.GetPivot().x, -top - size.y * (1 - rect.GetPivot().y)});
}
