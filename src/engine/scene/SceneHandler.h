#pragma once

#include <string>

#include "base/Ref.h"
#include "base/Value.h"

class Component;

// "When `source` raises `event`, call `operation` of `target`", as scene files say it. Copies of the object
// have it too, with the target in the copy where it was in the original.
struct SceneHandler {
    Ref<Component> source;
    std::string event;
    Ref<Subscriber> target;  // an object or a component
    std::string operation;
    Value argument;  // nothing: the event's own are passed on
};
