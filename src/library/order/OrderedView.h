#pragma once

#include "scene/Component.h"

// The control that chooses in which order a screen lists its books. The choice lives here and nowhere else.
class OrderedView : public Component {
public:
    enum class ScreenType { Library, Search };
    enum class OrderBy { PublishedDateDesc, PublishedDateAsc, TitleAsc, TitleDesc, FreeFirst };

    static constexpr OrderBy defaultOrderBy = OrderBy::PublishedDateDesc;

    ScreenType screenType = ScreenType::Library;
    OrderBy orderedBy = defaultOrderBy;

    static OrderBy GetOrderByScreenType(ScreenType type);

protected:
    void OnCreate() override;
};
