#pragma once

#include "scene/Component.h"

// Each time it is enabled, writes how many children the account has into the text on its object.
class TextChildCount : public Component {
protected:
    void OnEnable() override;
};
