#pragma once

#include "scene/Component.h"
#include "screens/layout/IMobileRefreshEvent.h"

// Lays the level selector out anew in the frame after a layout refresh, and scales the border of its image.
class LevelSelectorLayout : public Component, public IMobileRefreshEvent {
public:
    void Describe(Fields& fields) override;

    void OnMobileRefresh() override { mRefreshed = false; }

protected:
    void OnFrame() override;

private:
    float mImPPUMMobile = 1;  // the image's factor of pixels per unit
    float mImPPUMTablet = 1;
    bool mRefreshed = true;
};
