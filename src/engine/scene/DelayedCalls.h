#pragma once

#include <string_view>

#include "base/Value.h"

class Component;

// Operations that components asked to be called later, on game time.
namespace DelayedCalls {

void Add(Component& component, std::string_view operation, float seconds, Value argument);
void Cancel(const Component& component, std::string_view operation);
void CancelAll(const Component& component);
bool IsPending(const Component& component, std::string_view operation);

// Makes the calls that are due, the earliest first. What they add waits for the next frame.
void RunDue();

}  // namespace DelayedCalls
