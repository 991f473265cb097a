#pragma once

#include <string>
#include <string_view>

#include "base/Color.h"
#include "book_runtime/document/ListOf.h"
#include "book_runtime/document/VariableType.h"

class Fields;

namespace Xml {

// A named parameter of a page, layer or resource. Its value is a text, which consumers read as what they
// need.
struct Variable {
    std::string name;
    std::string value;

    Variable() = default;
    explicit Variable(VariableType type) : name(GetStoredName(type)) {}
    Variable(std::string_view aName, std::string_view aValue) : name(aName), value(aValue) {}

    void Describe(Fields& fields);
    void Copy(const Variable& source);

    // For text, bool, int, float and Color. A text that doesn't read as `T` gives false, 0, "" or transparent
    // black.
    template <class T>
    T Get();
    template <class T>
    void Set(const T& newValue);
};

template <>
std::string Variable::Get<std::string>();
template <>
bool Variable::Get<bool>();
template <>
int Variable::Get<int>();
template <>
float Variable::Get<float>();
template <>
Color Variable::Get<Color>();
template <>
void Variable::Set<std::string>(const std::string& newValue);
template <>
void Variable::Set<bool>(const bool& newValue);
template <>
void Variable::Set<int>(const int& newValue);
template <>
void Variable::Set<float>(const float& newValue);
template <>
void Variable::Set<Color>(const Color& newValue);

using VariableList = ListOf<Variable>;

Variable* FindVariable(const VariableList& list, std::string_view name);
// By the stored name of the kind, else by its older one.
Variable* FindVariable(const VariableList& list, VariableType type);
Variable& FindOrAddVariable(VariableList& list, std::string_view name);
Variable& FindOrAddVariable(VariableList& list, VariableType type);

}  // namespace Xml
