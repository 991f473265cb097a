/*
 * Works out the height of each row before the row has an item, by measuring its text in one sample
 * item. `PrepareRows` sees to it that the sample exists; `MakePlaces` then adds to each cell what
 * its text lacks. Without a text to measure in the sample, the rows keep the plain cell height.
 */
#include "screens/framework/lists/TextListPresenter.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/presenters/TextPresenter.h"
#include "text/Text.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(TextListPresenter);

namespace {

// Says how much higher than usual an item must be to show a text whole.
class TextRuler {
public:
    TextRuler(ListItemPresenter& item, Text& text, Vec2 itemSize)
        : mRoom(FindRoom(item, text, itemSize)), mLargest(text.GetStyle()), mSmallest(mLargest) {
        if (mLargest.isBestFit) mSmallest.size = mLargest.minSize;
        mSmallest.isBestFit = false;
    }

    // A text that fits in its smallest letters adds nothing. In a room 60 high, one that needs 90
    // in the smallest and 140 in the largest style adds 140 - 60 = 80, not 30, so it isn't shown
    // small in a cell that grows anyway.
    float GetGrowth(const std::string& words) const {
        if (TextLayout::Measure(words, mSmallest, mRoom.x).y <= mRoom.y) return 0;
        return TextLayout::Measure(words, mLargest, mRoom.x).y - mRoom.y;
    }

private:
    // What the item leaves for a text that wants more.
    static Vec2 FindRoom(ListItemPresenter& item, Text& text, Vec2 itemSize) {
        item.GetRect().SetAnchors({0, 1}, {0, 1});
        item.GetRect().SetSizeDelta(itemSize);
        const std::string shown = text.GetText();
        // So many line breaks make the text ask for far more height than a usual cell has. The
        // item may be in use, so its own words are put back after measuring.
        text.SetText(std::string(100, '\n'));
        const Vec2 room = text.GetRect().GetSize();
        text.SetText(shown);
        return room;
    }

    Vec2 mRoom;
    // Stays above `mSmallest`, which is initialised from it: members are initialised in the order
    // of their declaration.
    TextStyle mLargest;
    TextStyle mSmallest;
};

}  // namespace

void TextListPresenter::Describe(Fields& f) {
    LazyListPresenter::Describe(f);
    f("text", text);
}

int TextListPresenter::PrepareRows(const UIModel::Items& rows) {
    if (!rows.empty() && childPresenters.empty()) AddItem();  // to measure by
    return LazyListPresenter::PrepareRows(rows);
}

ListPlaces TextListPresenter::MakePlaces(float breadth) const {
    std::vector<Vec2> sizes(listItems.size(), {breadth, cellSize.y});
    const Ref<ListItemPresenter> item = childPresenters.empty() ? nullptr : childPresenters.front();
    const SceneObject* object = item ? item->GetObject().FindBelow(text) : nullptr;
    const auto* presenter = object ? object->Get<TextPresenter>() : nullptr;
    if (presenter && object->Get<Text>()) {
        const TextRuler ruler(*item, *object->Get<Text>(), {breadth, cellSize.y});
        for (std::size_t row = 0; row < sizes.size(); ++row) {
            // The sample item only tells which property is shown; the words come from the row's
            // own model.
            const std::string& property = presenter->textSource.fieldName;
            sizes[row].y += ruler.GetGrowth(listItems[row]->GetPropertyValue<std::string>(property));
        }
    }
    // Every row is as wide as the list, which leaves room for just one column.
    return ListPlaces::MakeMasonry(sizes, breadth);
}
