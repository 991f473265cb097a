#pragma once

#include <vector>

#include "screens/framework/binding/Binding.h"

class Presenter;

// One step of a condition.
struct CompoundItem {
    enum class CompoundType { And, AndNot, Or, OrNot };

    CompoundType type = CompoundType::And;
    Binding<bool> source;

    // Reads the operand, in the presenter's row, only when that decides the result.
    bool Process(bool value, const Presenter& presenter) const;
};

// Bound flags, folded from left to right without precedence: "Profile.child and not .active or .isFirst".
// An empty one holds.
struct Condition {
    std::vector<CompoundItem> compoundItems;

    bool Holds(const Presenter& presenter) const;
};

template <>
struct ValueForm<Condition> {
    static constexpr const char* name = "condition";
    static Value ToValue(const Condition& condition);
    static bool FromValue(const Value& value, Condition& condition);
};

// A colour and when it is taken: ".deadlineLate and not .hasReadSign: coral".
struct SwitchBoolItem {
    Condition condition;
    Color color;
};

template <>
struct ValueForm<SwitchBoolItem> {
    static constexpr const char* name = "condition: colour";
    static Value ToValue(const SwitchBoolItem& item);
    static bool FromValue(const Value& value, SwitchBoolItem& item);
};
