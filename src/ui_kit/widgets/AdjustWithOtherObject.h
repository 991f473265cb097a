#pragma once

#include "scene/Component.h"

// Keeps the size delta of its object equal to that of another.
class AdjustWithOtherObject : public Component {
public:
    void Describe(Fields& fields) override;

protected:
    void OnFrame() override;

private:
    Ref<RectTransform> referenceObject;
};
