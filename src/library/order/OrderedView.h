#pragma once

#include "scene/Component.h"

class TextTranslation;

// The control that chooses in which order a screen lists its books. The choice lives here and nowhere else.
class OrderedView : public Component {
public:
    enum class ScreenType { Library, Search };
    enum class OrderBy { PublishedDateDesc, PublishedDateAsc, TitleAsc, TitleDesc, FreeFirst };

    static constexpr OrderBy defaultOrderBy = OrderBy::PublishedDateDesc;

    ScreenType screenType = ScreenType::Library;
    OrderBy orderedBy = defaultOrderBy;

    void Describe(Fields& f) override;

    static OrderBy GetOrderByScreenType(ScreenType type);

    void SetOrderedBy(OrderBy order);  // and loads the screen anew
    void OnOpenDropdown();
    void OnCloseDropdown();

protected:
    void OnCreate() override;
    void OnEnable() override { ShowChoice(); }

private:
    void ShowChoice();
    void ReOrderItemLists();

    Ref<SceneObject> mDropdownHolder;  // a dropdown on tablets, a panel on phones
    Ref<TextTranslation> mDropdownText;
    std::vector<Ref<SceneObject>> mItems;  // the entries of the list, by `OrderBy`
    std::vector<Ref<SceneObject>> mMarks;  // the same; only that of the chosen order is seen
    Event<> mOnOrdered;                    // before the screen is loaded
};

template <>
struct EnumNames<OrderedView::ScreenType> {
    static constexpr std::array names{"Library", "Search"};
};

template <>
struct EnumNames<OrderedView::OrderBy> {
    static constexpr std::array names{"PublishedDateDesc", "PublishedDateAsc", "TitleAsc", "TitleDesc",
                                      "FreeFirst"};
};
