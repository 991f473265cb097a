#pragma once

#include <memory>

#include "base/Background.h"

// To free a large list takes longer than a frame may, so a worker does it.
inline void FreeAside(std::shared_ptr<const void> list) {
    static const Subscriber owner;
    if (!list) return;
    auto free = [list = std::move(list)]() mutable { list.reset(); };
    Background::Run(owner, std::move(free), [] {});
}
