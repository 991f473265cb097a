#pragma once

namespace Model {

// The changed value, where there is one.
template <class Value>
void TakeChange(Value& value, const Value& change) {
    if (change) value = change;
}

}  // namespace Model
