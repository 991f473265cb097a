#pragma once

#include <span>
#include <string>
#include <typeinfo>

#include "base/FieldType.h"

// Names one value of a query's model. In scene files:
//   BookDetails.title     a property of the query's model
//   ShelfAll[1].title     of the row that the enclosing list item shows; [2] inside a list in a list
//   .title                the same for whatever the enclosing list item or `BindingContext` stands for
//   Login.state=2         with a state to compare with
//   ShelfAll, ShelfAll[1] no property
struct PresenterPropertyProperty {
    using Types = std::span<const std::type_info* const>;

    std::string queryMethodName;
    int listDepth = 0;
    std::string fieldName;
    int state = 0;
    Types acceptedTypes;  // of the property

    bool Parse(std::string_view text);  // false, and no change, when it isn't a binding
    std::string ToString() const;
};

// A presenter's field, with the types of property that it takes; none when it only names a query.
template <class... Accepted>
struct Binding : PresenterPropertyProperty {
    Binding() {
        static constexpr std::array<const std::type_info*, sizeof...(Accepted)> types{&typeid(Accepted)...};
        acceptedTypes = types;
    }
};

class BindingFieldType : public PlainType {
public:
    std::string GetName() const override { return "binding"; }
    Form GetForm() const override { return Form::Other; }
    void Copy(void* to, const void* from) const override;
    Value Get(const void* field) const override { return ToText(field); }
    bool Set(void* field, const Value& value) const override;
    std::string ToText(const void* field) const override;
};

template <class... Accepted>
struct field_types::Pick<Binding<Accepted...>> {
    using Type = BindingFieldType;
};
