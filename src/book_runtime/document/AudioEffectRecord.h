#pragma once

#include <string>

#include "base/Guid.h"

class Fields;

namespace Xml {

// A sound of a page.
struct AudioEffect {
    std::string guid = CreateGuid();
    std::string name = "Audio Effect";
    std::string resource;
    bool autoplay = false;
    bool loop = false;
    bool interruptable = true;  // a new play request restarts it while it sounds
    float volume = 1;
    float pitch = 1;

    void Describe(Fields& fields);
    void Copy(const AudioEffect& source) { *this = source; }
};

}  // namespace Xml
