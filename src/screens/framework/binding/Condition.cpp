#include "screens/framework/binding/Condition.h"

#include "base/Words.h"
#include "screens/framework/binding/Presenter.h"

namespace {

using enum CompoundItem::CompoundType;

bool IsOr(const CompoundItem& item) { return item.type == Or || item.type == OrNot; }
bool IsNegated(const CompoundItem& item) { return item.type == AndNot || item.type == OrNot; }

}  // namespace

bool CompoundItem::Process(bool value, const Presenter& presenter) const {
    if (source.fieldName.empty() || value == IsOr(*this)) return value;
    const auto model = presenter.GetModel(source);
    return (model && model->GetPropertyValue<bool>(source.fieldName)) != IsNegated(*this);
}

bool Condition::Holds(const Presenter& presenter) const {
    bool value = true;
    for (const CompoundItem& item : compoundItems) value = item.Process(value, presenter);
    return value;
}

Value ValueForm<Condition>::ToValue(const Condition& condition) {
    std::string text;
    for (const CompoundItem& item : condition.compoundItems) {
        if (!text.empty()) text += IsOr(item) ? " or " : " and ";
        text += (IsNegated(item) ? "not " : "") + item.source.ToString();
    }
    return text;
}

bool ValueForm<Condition>::FromValue(const Value& value, Condition& condition) {
    const std::string text = value.ToText().value_or("");
    const std::vector<std::string_view> words = SplitWords(text);
    auto word = words.begin();
    const auto take = [&](std::string_view wanted) {
        const bool isThere = word != words.end() && *word == wanted;
        if (isThere) ++word;
        return isThere;
    };

    Condition read;
    while (word != words.end()) {
        const bool isFirst = read.compoundItems.empty();
        const bool isOr = !isFirst && take("or");
        if (!isFirst && !isOr && !take("and")) return false;
        const bool isNegated = take("not");
        CompoundItem& item = read.compoundItems.emplace_back();
        item.type = isOr ? (isNegated ? OrNot : Or) : (isNegated ? AndNot : And);
        if (word == words.end() || !item.source.Parse(*word++) || item.source.fieldName.empty()) return false;
    }
    condition = std::move(read);
    return true;
}

Value ValueForm<SwitchBoolItem>::ToValue(const SwitchBoolItem& item) {
    return *ValueForm<Condition>::ToValue(item.condition).ToText() + ": " +
           Value(item.color).ToText().value_or("");
}

bool ValueForm<SwitchBoolItem>::FromValue(const Value& value, SwitchBoolItem& item) {
    const std::string text = value.ToText().value_or("");
    const std::vector<std::string_view> parts = SplitList(text, ':');
    if (parts.size() != 2) return false;
    const std::optional<Color> color = Value(parts[1]).ToColor();
    if (!color || !ValueForm<Condition>::FromValue(parts[0], item.condition)) return false;
    item.color = *color;
    return true;
}
