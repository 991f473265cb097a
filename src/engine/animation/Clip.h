#pragma once

#include <memory>
#include <string>
#include <vector>

#include "animation/Easing.h"
#include "base/FieldType.h"

class XmlElement;

// Keyframes and calls over time, as data:
//   <clip name="hide" length="0.25" loop="true">
//       <track target="Panel" field="opacity" keys="0:1 0.25:0" ease="Out"/>
//       <call time="0.25" target="Panel" operation="SetActive" argument="false"/>
//   </clip>
// Targets are names of objects near the one that has the clip; without one, that object itself is meant.
struct Clip {
    struct Key {
        float time = 0;
        Value value;
        Easing easing = Easing::Linear;  // on the way to the next key
    };
    struct Track {
        std::string target;
        std::string field;
        std::vector<Key> keys;  // by time, the first at 0; without a value it is what the clip finds
    };
    struct Call {
        float time = 0;
        std::string target;
        std::string operation;
        Value argument;
    };

    // Throws what is wrong.
    static std::shared_ptr<const Clip> Read(const XmlElement& element);

    std::string name;
    float length = 0;  // seconds; that of the last key or call when the file says none
    bool isLooping = false;
    std::vector<Track> tracks;
    std::vector<Call> calls;  // by time
};

template <>
struct ValueForm<std::shared_ptr<const Clip>> {
    static constexpr const char* name = "clip";
    static Value ToValue(const std::shared_ptr<const Clip>& clip) { return clip; }
    static bool FromValue(const Value& value, std::shared_ptr<const Clip>& clip) {
        clip = value.ToShared<const Clip>();
        return clip != nullptr;
    }
};
