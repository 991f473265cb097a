#pragma once

#include "scene/Component.h"

// One item of the animated tab bar. Its animator has the states "TabOpen" and "TabClose".
class TabAnimItem : public Component {
public:
    void Describe(Fields& fields) override;

    bool opened = false;  // set and cleared by the first key of their clips
};
