#pragma once

#include "scene/Component.h"

class GridLayout;

// Each time it is enabled, gives a grid one column when all its items fit into one, else two.
class GridLayoutController : public Component {
public:
    void Describe(Fields& fields) override;

    Event<> EventUpdated;

protected:
    void OnEnable() override;

private:
    Ref<GridLayout> mLayout;
    Ref<RectTransform> mContainer;  // whose height there is; the grid's own when not set
};
