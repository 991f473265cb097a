#pragma once

#include "scene/Component.h"

// The ripple on a tab that was chosen. Its animator's state "TabClickCircle" ends by calling `OnEndAnim`.
class TabClickCircle : public Component {
public:
    void Describe(Fields& fields) override;

    void OnEndAnim();

protected:
    void OnStart() override;

private:
    Vec2 mInitialPosition;
    Vec2 mInitialScale{1, 1};
};
