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
    // The same subject in all its sizes, and perhaps in other shapes: one that is in the cache stands in when
    // `url` can't be loaded.
    std::vector<std::shared_ptr<const Model::ImageUrl>> alternatives;

    DynamicImage() = default;
    // `useM` allows the medium size; `useOnlyXL` asks for the largest on every device.
    explicit DynamicImage(std::shared_ptr<const Model::ImageUrl> links, bool useM = false,
                          bool useOnlyXL = false);

    static bool IsHighRes();
    static std::string GetImageUrlValue(const Model::ImageUrl& links, Res size);

    // Whether that is the address of the same subject in any size.
    bool Offers(const std::string& address) const;

    bool operator==(const DynamicImage& other) const { return url == other.url; }
};
