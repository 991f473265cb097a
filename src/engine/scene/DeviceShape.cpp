/*
 * Tells phone from tablet by the ratio of the screen's width to its height, and handles the
 * attribute prefixes of the two.
 */
#include "scene/DeviceShape.h"

#include "base/Numbers.h"
#include "device/Device.h"

DeviceShape GetDeviceShape() {
    constexpr int narrowestPhone = 178;  // 16:9 in hundredths
    const Vec2 size = Device::Get().screenSize;
    if (size.y <= 0) return DeviceShape::Tablet;
    const float ratio = size.x / size.y;
    // 1920 by 1080 gives 177.8, which rounds to 178 and so to a phone; cut off to 177 it would be
    // a tablet.
    return Numbers::Round(ratio * 100.0f) >= narrowestPhone ? DeviceShape::Phone : DeviceShape::Tablet;
}

std::optional<DeviceShape> TakeShapePrefix(std::string_view& name) {
    for (const DeviceShape shape : {DeviceShape::Phone, DeviceShape::Tablet}) {
        if (!name.starts_with(GetShapePrefix(shape))) continue;
        name.remove_prefix(GetShapePrefix(shape).size());
        return shape;
    }
    return {};
}

std::string_view GetShapePrefix(DeviceShape shape) {
    return shape == DeviceShape::Phone ? "phone." : "tablet.";
}
