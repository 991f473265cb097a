#pragma once

#include "data_model/DatabaseItem.h"

namespace Model {

// One text for each size that a picture comes in.
struct ImageSizes {
    Text original;
    Text optimal;  // for the screen; what is mostly loaded
    Text original_xl;
    Text original_m;
    Text original_s;
    Text landscape_m;

    void Describe(Fields& f) {
        f("original", original)("optimal", optimal)("original_xl", original_xl);
        f("original_m", original_m)("original_s", original_s)("landscape_m", landscape_m);
    }
};

// The links of one picture. A size that it lacks has an empty link.
struct ImageUrl : DatabaseItem {
    ImageSizes links;

    void Describe(Fields& f) override {
        DatabaseItem::Describe(f);
        links.Describe(f);
    }

    std::string GetOriginal() const { return GetLink(&ImageSizes::original); }
    std::string GetOptimal() const { return GetLink(&ImageSizes::optimal); }
    std::string GetOriginalXl() const { return GetLink(&ImageSizes::original_xl); }
    std::string GetOriginalM() const { return GetLink(&ImageSizes::original_m); }
    std::string GetOriginalS() const { return GetLink(&ImageSizes::original_s); }
    std::string GetLandscapeM() const { return GetLink(&ImageSizes::landscape_m); }

    virtual std::string GetLink(Text ImageSizes::*size) const { return (links.*size).value_or(""); }
};

}  // namespace Model
