#pragma once

#include <optional>
#include <string_view>

enum class DeviceShape { Tablet, Phone };

// A screen of 16:9 or wider is a phone's; all others, upright ones too, are a tablet's.
DeviceShape GetDeviceShape();

// Of an attribute in a scene file: "phone.size" gives the phone and leaves "size".
std::optional<DeviceShape> TakeShapePrefix(std::string_view& name);
std::string_view GetShapePrefix(DeviceShape shape);
