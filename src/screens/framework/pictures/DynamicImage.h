#pragma once

#include <memory>
#include <string>
#include <vector>

namespace Model {
struct ImageUrl;
}

// A picture in a screen model: of the sizes that the server offers, the one that suits this device.
struct DynamicImage {
    enum class Res { original_s, original_m, original_xl, optimal };

    static constexpr int minHighResWidth = 1440;

    std::string url;  // empty when there is no picture
    // The same subject in other shapes and sizes: one that is in the cache stands in when `url` can't be
    // loaded.
    std::vector<std::shared_ptr<const Model::ImageUrl>> alternatives;

    DynamicImage() = default;
    // `useM` allows the medium size; `useOnlyXL` asks for the largest on every device.
    explicit DynamicImage(const Model::ImageUrl* links, bool useM = false, bool useOnlyXL = false) {
        SetUrl(links, useM, useOnlyXL);
    }
    // From a record's optional member, or from a shared record.
    template <class Links>
    requires requires(const Links& links) { static_cast<const Model::ImageUrl*>(links.operator->()); }
    explicit DynamicImage(const Links& links, bool useM = false, bool useOnlyXL = false)
        : DynamicImage(links ? &*links : nullptr, useM, useOnlyXL) {}

    void SetUrl(const Model::ImageUrl* links, bool useM, bool useOnlyXL);

    static bool IsHighRes();
    static std::string GetImageUrlValue(const Model::ImageUrl& links, Res size);

    bool operator==(const DynamicImage& other) const { return url == other.url; }
};
