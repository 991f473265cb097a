#include "screens/framework/lists/FlexListPresenter.h"

#include "scene/ComponentType.h"

REGISTER_COMPONENT(FlexListPresenter);

void FlexListPresenter::Describe(Fields& f) {
    RecyclingListPresenter::Describe(f);
    f("defaultWidth", defaultWidth)("defaultHeight", defaultHeight);
}

ListPlaces FlexListPresenter::MakePlaces(float breadth) const {
    std::vector<Vec2> sizes;
    sizes.reserve(listItems.size());
    for (const auto& row : listItems) {
        const auto width = row->GetPropertyValue<float>("customCoverWidth");
        const auto height = row->GetPropertyValue<float>("customCoverHeight");
        sizes.push_back({width == 0 ? defaultWidth : width, height == 0 ? defaultHeight : height});
    }
    return ListPlaces::MakeMasonry(sizes, breadth);
}

Ref<RecyclingListPresenter>& FlexListPresenter::GetLastGenerated() const {
    static Ref<RecyclingListPresenter> last;
    return last;
}
