#pragma once

#include <cstdint>

#include "device/Device.h"

// Whether the device can afford the large sizes of pictures.
namespace MemoryOptimizer {

constexpr int minMemSizeForHighPerformance = 3500;  // megabytes

inline std::int64_t PhysicalMemSize() { return Device::Get().memoryMegabytes; }

constexpr bool Is64bitPlatform() { return sizeof(void*) == 8; }

inline bool CanUseHighMemory() {
    return PhysicalMemSize() > minMemSizeForHighPerformance && Is64bitPlatform();
}

}  // namespace MemoryOptimizer
