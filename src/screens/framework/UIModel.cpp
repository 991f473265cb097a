#include "screens/framework/UIModel.h"

#include <algorithm>

const ModelType& UIModel::GetType() const { return ModelType::Of<UIModel>(); }

bool UIModel::ShowsSameAs(const UIModel& other) const {
    const ModelType& type = GetType();
    return &type == &other.GetType() &&
           std::ranges::all_of(type.GetProperties(),
                               [&](const ModelType::Property& property) {
                                   return property.type->isSame(property.Find(*this), property.Find(other));
                               }) &&
           std::ranges::equal(items, other.items,
                              [](const auto& row, const auto& same) { return row->ShowsSameAs(*same); });
}
