#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "base/Ref.h"

// Work off the main loop, answered on it at the start of a later frame, in any order.
namespace Background {

// `answer` runs exactly once, also when `work` failed (the error is logged), unless `owner` is gone by then.
void Run(const Subscriber& owner, std::function<void()> work, std::function<void()> answer);

// For work with a result: `answer` gets nothing when it failed.
template <class Result>
void Run(const Subscriber& owner, std::function<Result()> work,
         std::function<void(std::optional<Result>)> answer) {
    auto result = std::make_shared<std::optional<Result>>();
    Run(
        owner, [result, work = std::move(work)] { *result = work(); },
        [result, answer = std::move(answer)] { answer(std::move(*result)); });
}

// Runs `call` on the main loop at the start of its next frame. May be called from any thread.
void RunOnMainLoop(std::function<void()> call);

// First step of a frame.
void DeliverAnswers();

// Whether some work has not been answered yet.
bool IsBusy();

// Waits until all work begun so far can be answered.
void Wait();

// At the end of the program: lets running work finish and drops the rest, unanswered.
void Stop();

}  // namespace Background
