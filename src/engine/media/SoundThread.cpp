/*
 * A single detached thread runs the queued calls in the order they came. A call stays at the head
 * of the queue until it has returned, so an empty queue means that none waits or runs, which is
 * what `IsIdle` asks. One condition variable wakes both the worker and those who wait for it.
 */
#include "media/SoundThread.h"

#include <chrono>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "base/Guard.h"

namespace {

struct Calls {
    std::mutex mutex;
    std::condition_variable change;
    std::deque<std::function<void()>> pending;  // the first of them runs

    [[noreturn]] void Work() {
        std::unique_lock lock(mutex);
        while (true) {
            change.wait(lock, [&] { return !pending.empty(); });
            // Stays valid without the lock: adding to a deque's end moves no element, and only
            // this thread removes any.
            const auto& call = pending.front();
            lock.unlock();
            RunGuarded("sound devices", call);
            lock.lock();
            pending.pop_front();
            change.notify_all();
        }
    }
};

// Outlives the program's end, which waits for no call.
Calls& GetCalls() {
    static Calls* const calls = [] {
        auto* made = new Calls;
        std::thread([made] { made->Work(); }).detach();
        return made;
    }();
    return *calls;
}

}  // namespace

void SoundThread::Run(std::function<void()> call) {
    std::lock_guard lock(GetCalls().mutex);
    GetCalls().pending.push_back(std::move(call));
    GetCalls().change.notify_all();
}

bool SoundThread::IsIdle(double seconds) {
    std::unique_lock lock(GetCalls().mutex);
    return GetCalls().change.wait_for(lock, std::chrono::duration<double>(seconds),
                                      [] { return GetCalls().pending.empty(); });
}
