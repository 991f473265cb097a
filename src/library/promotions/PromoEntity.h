#pragma once

#include <set>

#include "base/DateTime.h"
#include "base/Fields.h"

// An announcement of the server, shown in a window.
struct PromoEntity {
    std::string title;
    std::string description;
    std::string imageUrl;
    std::vector<std::string> buttonText;  // one for each of `checkOn`, like the links
    std::vector<std::string> buttonLink;
    DateTime start;
    DateTime end;
    std::string condition;                        // see `ParseCondition`
    std::vector<std::string> checkOn{"Library"};  // the screens over which it may appear

    std::set<std::string> checkedForUsers;  // who has seen it in this run
    std::size_t currentCheck = 0;           // where in `checkOn` it is being shown

    void Describe(Fields& f) {
        f("title", title)("description", description)("imageUrl", imageUrl);
        f("buttonText", buttonText)("buttonLink", buttonLink);
        f("start", start)("end", end)("condition", condition)("checkOn", checkOn);
    }
};

using PromoList = std::vector<std::shared_ptr<PromoEntity>>;

// From {"promos": […]}, without the entries that can't be read. None when the whole can't.
std::optional<PromoList> ReadPromoList(std::string_view json);
