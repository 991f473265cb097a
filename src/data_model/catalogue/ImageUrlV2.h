#pragma once

#include "data_model/catalogue/ImageUrl.h"

namespace Model {

// A picture whose links are made of parts: the address, the ending of the size, and the extension.
struct ImageUrlV2 : ImageUrl {
    Text url;
    std::optional<ImageSizes> versions;
    Text extension;  // without the point

    void Describe(Fields& f) override {
        DatabaseItem::Describe(f);
        f("url", url)("versions", versions)("extension", extension);
        f.Value("original", &ImageUrlV2::GetOriginal);
        f.Value("optimal", &ImageUrlV2::GetOptimal);
        f.Value("original_xl", &ImageUrlV2::GetOriginalXl);
        f.Value("original_m", &ImageUrlV2::GetOriginalM);
        f.Value("original_s", &ImageUrlV2::GetOriginalS);
        f.Value("landscape_m", &ImageUrlV2::GetLandscapeM);
    }

    std::string GetLink(Text ImageSizes::*size) const override {
        return versions ? GetVersion((*versions).*size) : "";
    }
    std::string GetVersion(const Text& suffix) const {
        if (url.value_or("").empty() || suffix.value_or("").empty()) return "";
        return *url + *suffix + "." + extension.value_or("");
    }
};

}  // namespace Model
