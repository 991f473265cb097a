/*
 * Lends out bytes of one atomic count, which each claim's deleter raises again.
 */
#include "base/MediaMemory.h"

#include <atomic>

namespace {

std::atomic<std::size_t> left = std::size_t(400) << 20;

}  // namespace

MediaMemory::Claim MediaMemory::Take(std::size_t bytes) {
    std::size_t before = left;
    // A failed exchange puts the present count into `before`, so the check runs anew.
    do {
        if (bytes > before) return nullptr;
    } while (!left.compare_exchange_weak(before, before - bytes));
    return Claim(&left, [bytes](const void*) { left += bytes; });
}

std::size_t MediaMemory::GetLeft() { return left; }
