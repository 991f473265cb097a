/*
 * Chooses one address from the sizes that a picture is offered in. The constructor goes through an
 * order of sizes that depends on screen width, memory and the caller's flags, and takes the first
 * address that isn't empty. It keeps the links too, so that Offers can later recognise the same
 * subject in another size.
 */
#include "screens/framework/pictures/DynamicImage.h"

#include <algorithm>
#include <array>
#include <span>

#include "data_model/catalogue/ImageUrl.h"
#include "device/Device.h"
#include "screens/framework/pictures/MemoryOptimizer.h"

namespace {

using enum DynamicImage::Res;

constexpr DynamicImage::Res high[] = {original_xl, optimal};
constexpr DynamicImage::Res highM[] = {original_m, original_xl, optimal};
constexpr DynamicImage::Res low[] = {original_s, original_xl, optimal};
constexpr DynamicImage::Res lowM[] = {original_s, original_m, original_xl, optimal};

std::span<const DynamicImage::Res> GetSizesToTry(bool useM, bool useOnlyXL) {
    using Order = std::span<const DynamicImage::Res>;
    // Asking for the largest wins over `useM`. Otherwise a screen 1440 wide with enough memory and
    // `useM` starts at medium, and one 1080 wide at small.
    if (useOnlyXL) return high;
    if (DynamicImage::IsHighRes() && MemoryOptimizer::CanUseHighMemory()) return useM ? Order(highM) : high;
    return useM ? Order(lowM) : low;
}

}  // namespace

DynamicImage::DynamicImage(std::shared_ptr<const Model::ImageUrl> links, bool useM, bool useOnlyXL) {
    if (!links) return;
    for (const Res size : GetSizesToTry(useM, useOnlyXL)) {
        url = GetImageUrlValue(*links, size);
        if (!url.empty()) break;
    }
    // Kept even if every size was empty and `url` stays so.
    alternatives.push_back(std::move(links));
}

bool DynamicImage::Offers(const std::string& address) const {
    constexpr std::array sizes{original_s, original_m, original_xl, optimal};
    // Sizes that aren't offered can be empty as well, so an empty address would match them.
    return !address.empty() && std::ranges::any_of(alternatives, [&](const auto& links) {
        return links && std::ranges::any_of(
                            sizes, [&](Res size) { return GetImageUrlValue(*links, size) == address; });
    });
}

bool DynamicImage::IsHighRes() { return Device::Get().screenSize.x >= minHighResWidth; }

std::string DynamicImage::GetImageUrlValue(const Model::ImageUrl& links, Res size) {
    switch (size) {
        case original_s:
            return links.GetOriginalS();
        case original_m:
            return links.GetOriginalM();
        case original_xl:
            return links.GetOriginalXl();
        default:
            return links.GetOptimal();
    }
}
