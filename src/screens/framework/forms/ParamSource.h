#pragma once

#include "base/FieldType.h"
#include "screens/framework/QueryParams.h"

// Parameters for one query; empty when a source has nothing to give.
struct SourceParams {
    std::string query;
    QueryParams params;
};

class IParamSource {
public:
    virtual ~IParamSource() = default;
    virtual SourceParams GetParams() const = 0;
};

// Asked when a button gathers the values of a form.
class IPresenterParamSource : public IParamSource {};

// Asked by every load of its screen.
class IPermanentParamSource : public IParamSource {};

// Where a source's value goes. In scene files: "Query.parameter".
struct PresenterParamProperty {
    std::string queryMethodName;
    std::string paramName;

    bool IsSet() const { return !queryMethodName.empty() && !paramName.empty(); }

    // What a source answers; logged. Empty unless both names are set. Passwords, codes and tokens are known
    // by the parameter's name and logged as "***".
    SourceParams Give(Value value) const;
    SourceParams Give(Value value, std::string_view loggedAs) const;
};

template <>
struct ValueForm<PresenterParamProperty> {
    static constexpr const char* name = "Query.parameter";
    static Value ToValue(const PresenterParamProperty& param);
    static bool FromValue(const Value& value, PresenterParamProperty& param);
};
