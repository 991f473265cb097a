#pragma once

#include "scene/DeviceShape.h"

namespace Mobile {

// Whether the phone layout applies, by the window as it is at this moment.
inline bool IsMobile() { return GetDeviceShape() == DeviceShape::Phone; }

}  // namespace Mobile
