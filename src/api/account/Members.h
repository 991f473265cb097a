#pragma once

#include "base/Json.h"

// The members of a JSON object, one after the other: Members()("code", code)("accept_tos", true)
class Members {
public:
    template <class T>
    Members& operator()(const char* name, const T& value) {
        mMembers[name].text = Json::Write(value);
        return *this;
    }

    std::string ToText() const { return Json::Write(mMembers); }

    // With those of a written record in front.
    std::string AddTo(const std::string& record) const { return Json::Join(record, ToText()); }

private:
    OrderedMap<std::string, JsonText> mMembers;
};
