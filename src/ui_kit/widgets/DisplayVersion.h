#pragma once

#include "scene/Component.h"

// Shows the program's version in the `Text` of its object.
class DisplayVersion : public Component {
protected:
    void OnEnable() override;
};
