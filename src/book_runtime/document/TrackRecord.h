#pragma once

#include <string>
#include <string_view>

#include "base/Guid.h"
#include "book_runtime/document/ListOf.h"

class Fields;

namespace Xml {

enum class TrackType {
    Activation,
    Animation,
    Audio,
    Interaction,
    Video,
    EnableHighlight,
    ImageAnimation,
    DisableHighlight,
};

// A timeline of a page: the spans of time in which its target is switched on.
struct Track {
    struct Key {
        std::string guid = CreateGuid();
        float start = 0;
        float length = 0;
        std::string value;  // the guid of the animation to show
        bool loop = false;

        void Describe(Fields& fields);
        void Copy(const Key& source) { *this = source; }
    };

    std::string guid = CreateGuid();
    int type = 0;
    std::string target;
    ListOf<Key> keys;
    int LastIndex = 0;  // only while the program runs

    void Describe(Fields& fields);
    void Copy(const Track& source);

    bool CanAdjustLength() const;
    // How far a key can be moved or stretched without touching the others.
    float ClampKeyStart(std::string_view key, float value) const;
    float ClampKeyLength(std::string_view key, float start, float length) const;
    float ClampKeyEnd(std::string_view key, float start, float length) const;

private:
    float FindNextStart(std::string_view key, float start) const;
};

}  // namespace Xml
