#pragma once

#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <utility>

// What a routine can wait for: `co_await NextFrame();`
struct NextFrame {};
struct EndOfFrame {};
struct Seconds {  // of game time
    float seconds = 0;
};
struct RealSeconds {
    float seconds = 0;
};
struct Until {  // asked once a frame, from the next one on
    std::function<bool()> condition;
};

using RoutineId = std::uint64_t;

// A coroutine hosted by a component: `StartRoutine(FadeOut(0.5f))`. Its parameters are values, since it
// outlives the call, and it is never a capturing lambda. A routine can wait for another one.
class Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    struct Wait {
        enum class Kind { None, Frame, EndOfFrame, Time, RealTime, Condition };
        Kind kind = Kind::None;
        std::int64_t firstFrame = 0;  // in which it can be over
        double until = 0;
        std::function<bool()> condition;
    };

    struct promise_type {
        Wait wait;
        std::unique_ptr<Routine> inner;  // the routine that this one waits for
        std::exception_ptr error;

        Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }

        std::suspend_always await_transform(NextFrame);
        std::suspend_always await_transform(EndOfFrame);
        std::suspend_always await_transform(Seconds time);
        std::suspend_always await_transform(RealSeconds time);
        std::suspend_always await_transform(Until until);
        std::suspend_always await_transform(Routine routine);
    };

    Routine(Routine&& other) noexcept : mHandle(std::exchange(other.mHandle, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(mHandle, other.mHandle);
        return *this;
    }
    ~Routine() {
        if (mHandle) mHandle.destroy();
    }

    // Goes on as far as it can at this moment of the frame; false once it has ended. Throws what escaped.
    bool Advance(bool isEndOfFrame);

private:
    explicit Routine(Handle handle) : mHandle(handle) {}
    Handle mHandle;
};
