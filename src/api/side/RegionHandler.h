#pragma once

#include "scene/Component.h"

// Sets the culture of the program and goes on to the splash; lives as long as the program.
class RegionHandler : public Component {
public:
    static Ref<RegionHandler> Instance;

protected:
    void OnCreate() override;
    void OnStart() override;
};
