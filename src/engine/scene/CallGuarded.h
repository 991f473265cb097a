#pragma once

#include "base/Guard.h"
#include "scene/Component.h"

// Runs a step or callback of a component; an error that escapes from it is logged with the component's path.
template <class Call>
void CallGuarded(const Component& component, Call&& call) {
    try {
        call();
    } catch (...) {
        LogEscapedError(component.GetPath());
    }
}
