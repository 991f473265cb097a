/*
 * Pairs a form value with the query and parameter that it is for, and logs it on the way. The
 * shorter Give makes the log text from the value and hands both to the longer one, which masks it
 * by the parameter's name. ValueForm turns the pair into "Query.parameter" and back.
 */
#include "screens/framework/forms/ParamSource.h"

#include <algorithm>

#include "base/Logging.h"

namespace {

// The log leaves the device with feedback and crash reports.
bool IsSecret(std::string name) {
    // std::tolower needs an unsigned char, as a negative char is undefined there.
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    // Codes match by the whole name, the others by a part: "newPassword" is masked, "countryCode"
    // isn't.
    return name == "code" || name == "accesscode" || name.find("password") != std::string::npos ||
           name.find("token") != std::string::npos;
}

std::string ToLogText(const Value& value) {
    const Value::List* list = value.ToList();
    if (!list) return value.ToText().value_or("");
    std::string text;
    // Nested lists come out flat: {1, {2, 3}} reads "1,2,3".
    for (const Value& item : *list) text += (text.empty() ? "" : ",") + ToLogText(item);
    return text;
}

}  // namespace

SourceParams PresenterParamProperty::Give(Value value) const {
    // Made before the value is moved away.
    const std::string text = ToLogText(value);
    return Give(std::move(value), text);
}

SourceParams PresenterParamProperty::Give(Value value, std::string_view loggedAs) const {
    if (!IsSet()) return {};
    LogInfo("Added Param: " + queryMethodName + " - " + paramName + " : " +
            std::string(IsSecret(paramName) ? "***" : loggedAs));
    return {queryMethodName, {{paramName, std::move(value)}}};
}

Value ValueForm<PresenterParamProperty>::ToValue(const PresenterParamProperty& param) {
    return param.IsSet() ? param.queryMethodName + "." + param.paramName : "";
}

bool ValueForm<PresenterParamProperty>::FromValue(const Value& value, PresenterParamProperty& param) {
    const std::string text = value.ToText().value_or("");
    const std::size_t dot = text.find('.');
    PresenterParamProperty read;
    // Split at the first dot: "Books.filter.id" gives "Books" and "filter.id".
    if (dot != std::string::npos) read = {text.substr(0, dot), text.substr(dot + 1)};
    // Empty text is valid and clears the target. "Books" or ".id" is refused, and param keeps its
    // old value.
    if (!text.empty() && !read.IsSet()) return false;
    param = std::move(read);
    return true;
}
