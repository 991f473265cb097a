/*
 * Keeps the calls that components asked for in one unsorted list and makes each through
 * CallGuarded once game time reaches its due time. Calls whose component is gone are dropped. An
 * operation may add or cancel calls while RunDue works, so no iterator is held across one.
 */
#include "scene/DelayedCalls.h"

#include <algorithm>
#include <string>
#include <tuple>
#include <vector>

#include "base/Clock.h"
#include "scene/CallGuarded.h"

namespace {

struct DelayedCall {
    double due = 0;
    std::uint64_t order = 0;
    Ref<Component> component;
    std::string operation;
    Value argument;
};

std::vector<DelayedCall> calls;
std::uint64_t nextOrder = 0;

template <class Condition>
void RemoveIf(const Condition& condition) {
    std::erase_if(calls, condition);
}

}  // namespace

void DelayedCalls::Add(Component& component, std::string_view operation, float seconds, Value argument) {
    if (!component.HasOperation(operation)) {
        throw std::invalid_argument("no operation " + std::string(operation) + " in " + component.GetPath());
    }
    calls.push_back(
        {Clock::GetTime() + seconds, nextOrder++, &component, std::string(operation), std::move(argument)});
}

void DelayedCalls::Cancel(const Component& component, std::string_view operation) {
    RemoveIf([&](auto& call) { return call.component == &component && call.operation == operation; });
}

void DelayedCalls::CancelAll(const Component& component) {
    RemoveIf([&](auto& call) { return call.component == &component; });
}

bool DelayedCalls::IsPending(const Component& component, std::string_view operation) {
    return std::any_of(calls.begin(), calls.end(), [&](auto& call) {
        return call.component == &component && call.operation == operation;
    });
}

void DelayedCalls::RunDue() {
    RemoveIf([](auto& call) { return !call.component; });
    // Calls added from here on get this number or a higher one and are left for the next run.
    // Without that, an operation that asks for itself again with no delay would keep the loop
    // going forever.
    const std::uint64_t firstNew = nextOrder;
    while (true) {
        // Looked for anew each time, since a call may cancel others.
        auto next = calls.end();
        for (auto call = calls.begin(); call != calls.end(); ++call) {
            const bool isDue = call->due <= Clock::GetTime() && call->order < firstNew;
            // Equal times keep the order of asking: of two calls due at 2.0 with orders 4 and 5, 4
            // goes first.
            if (isDue && (next == calls.end() ||
                          std::tie(call->due, call->order) < std::tie(next->due, next->order))) {
                next = call;
            }
        }
        if (next == calls.end()) return;
        // Taken out of the list first, since the operation may add calls and so move the list's
        // storage.
        const DelayedCall call = std::move(*next);
        calls.erase(next);
        if (!call.component) continue;
        CallGuarded(*call.component, [&] {
            call.component->Call(call.operation,
                                 call.argument.IsNothing() ? Value::List{} : Value::List{call.argument});
        });
    }
}
