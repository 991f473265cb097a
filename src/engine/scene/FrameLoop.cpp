/*
 * Moves the clock on, then runs the registered works in the order of FrameStep, whatever order
 * they were registered in; a step without work is passed over.
 */
#include "scene/FrameLoop.h"

#include <map>
#include <stdexcept>

#include "base/Clock.h"
#include "base/Guard.h"

namespace {

auto& GetWorks() {
    static std::map<FrameStep, void (*)()> works;
    return works;
}

}  // namespace

FrameLoop::Registration::Registration(FrameStep step, void (*work)()) {
    if (!GetWorks().emplace(step, work).second) throw std::logic_error("two works for one step of the frame");
}

void FrameLoop::RunFrame(float seconds) {
    Clock::Advance(seconds);
    for (const auto& [step, work] : GetWorks()) RunGuarded("frame", work);
}
