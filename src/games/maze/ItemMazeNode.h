#pragma once

#include <vector>

#include "scene/Component.h"

// A place in the maze where the figure can stand or turn.
class ItemMazeNode : public Component {
public:
    void Describe(Fields& fields) override;

    int mRow = 0;
    int mCol = 0;
    std::vector<int> mConnections;  // the nodes next to it
};
