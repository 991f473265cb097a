#pragma once

#include <optional>

#include "scene/Component.h"

// Moves its object sideways, out of the part of the screen that belongs to a notch.
class UINotchSafe : public Component {
public:
    void Describe(Fields& fields) override;

protected:
    void OnStart() override;

private:
    void Shift();

    bool leftSide = true;  // the edge of the screen at which the object stands
    std::optional<float> originalX;
};
