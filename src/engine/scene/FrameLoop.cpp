#include "scene/FrameLoop.h"

#include <array>
#include <vector>

#include "base/Clock.h"
#include "base/Guard.h"

namespace {

using Works = std::array<std::vector<std::function<void()>>, static_cast<std::size_t>(FrameStep::Free) + 1>;

Works& GetWorks() {
    static Works works;
    return works;
}

}  // namespace

void FrameLoop::Add(FrameStep step, std::function<void()> work) {
    GetWorks()[static_cast<std::size_t>(step)].push_back(std::move(work));
}

void FrameLoop::RunFrame(float seconds) {
    Clock::Advance(seconds);
    for (const auto& step : GetWorks()) {
        for (const auto& work : step) RunGuarded("frame", work);
    }
}
