#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/FieldType.h"

class XmlElement;

// A state of an `Animator`:
//   <state name="hiding" on="hide" from="shown" clip="hide" next="hidden"/>
struct AnimatorState {
    struct Condition {
        std::string name;  // of a bool or trigger
        bool isWanted = true;
    };

    std::string name;
    std::string clip;               // none: the state is over at once
    std::string next;               // what follows when the clip is over
    std::vector<Condition> on;      // enters the state when all come to hold: on="tap !end"
    std::vector<std::string> from;  // ... in one of these states; in any when there are none

    static AnimatorState Read(const XmlElement& element);
    bool CanFollow(const std::string& state) const;
};

// Shared by an animator and its copies.
using AnimatorStates = std::vector<AnimatorState>;

template <>
struct ValueForm<std::shared_ptr<const AnimatorStates>> {
    static constexpr const char* name = "states";
    static Value ToValue(const std::shared_ptr<const AnimatorStates>& states) { return states; }
    static bool FromValue(const Value& value, std::shared_ptr<const AnimatorStates>& states) {
        states = value.ToShared<const AnimatorStates>();
        return states != nullptr;
    }
};
