/*
 * Lets coroutines wait for frames, times, conditions or each other. A co_await stores in the
 * promise what is waited for and suspends. The host then calls Advance at two moments, in the
 * ordinary part of a frame and at its end, and the coroutine is resumed once its wait is over.
 */
#include "scene/Routine.h"

#include "base/Clock.h"

namespace {

using Wait = Routine::Wait;

// Set while the waits for the end of this frame are being served: the next such wait is for the next frame.
bool isServingEndOfFrame = false;

// In frame 10, NextFrame gives 11 as the first frame. EndOfFrame gives 10 in the ordinary part,
// but 11 while the end of frame 10 is being served, or a loop of such waits would not leave that
// frame.
Wait From(Wait::Kind kind, double until = 0, std::function<bool()> condition = {}) {
    const bool isThisFrame = kind == Wait::Kind::EndOfFrame && !isServingEndOfFrame;
    return {kind, Clock::GetFrame() + (isThisFrame ? 0 : 1), until, std::move(condition)};
}

bool IsOver(const Wait& wait, bool isEndOfFrame) {
    // No wait is the state before the first run, which may begin at either moment.
    if (wait.kind == Wait::Kind::None) return true;
    // Waits for the end of a frame are looked at there and nowhere else, the others in the
    // ordinary part.
    if (isEndOfFrame != (wait.kind == Wait::Kind::EndOfFrame)) return false;
    // Checked ahead of the time, so even Seconds{0} lasts until the next frame, and a condition
    // isn't asked in the frame of its co_await.
    if (Clock::GetFrame() < wait.firstFrame) return false;
    switch (wait.kind) {
        case Wait::Kind::Time:
            return Clock::GetTime() >= wait.until;
        case Wait::Kind::RealTime:
            return Clock::GetRealTime() >= wait.until;
        case Wait::Kind::Condition:
            return wait.condition();
        default:
            return true;
    }
}

}  // namespace

std::suspend_always Routine::promise_type::await_transform(NextFrame) {
    wait = From(Wait::Kind::Frame);
    return {};
}
std::suspend_always Routine::promise_type::await_transform(EndOfFrame) {
    wait = From(Wait::Kind::EndOfFrame);
    return {};
}
std::suspend_always Routine::promise_type::await_transform(Seconds time) {
    wait = From(Wait::Kind::Time, Clock::GetTime() + time.seconds);
    return {};
}
std::suspend_always Routine::promise_type::await_transform(RealSeconds time) {
    wait = From(Wait::Kind::RealTime, Clock::GetRealTime() + time.seconds);
    return {};
}
std::suspend_always Routine::promise_type::await_transform(Until until) {
    wait = From(Wait::Kind::Condition, 0, std::move(until.condition));
    return {};
}
std::suspend_always Routine::promise_type::await_transform(Routine routine) {
    // While there is an inner routine, Advance asks that one and ignores this wait.
    wait = {};
    inner = std::make_unique<Routine>(std::move(routine));
    return {};
}

// Loops so that a routine goes on in the same call in which its inner one ends, and a new inner
// one starts at once.
bool Routine::Advance(bool isEndOfFrame) {
    auto& promise = mHandle.promise();
    while (true) {
        if (promise.inner) {
            if (promise.inner->Advance(isEndOfFrame)) return true;
            promise.inner.reset();
        } else if (!IsOver(promise.wait, isEndOfFrame)) {
            return true;
        }
        promise.wait = {};
        isServingEndOfFrame = isEndOfFrame;
        mHandle.resume();
        isServingEndOfFrame = false;
        if (mHandle.done()) {
            // The promise has caught what escaped the coroutine; it is thrown again here to the
            // caller. For an inner routine that is the outer one's Advance, which passes it on.
            if (promise.error) std::rethrow_exception(promise.error);
            return false;
        }
        if (!promise.inner) return true;
    }
}
