#pragma once

#include "scene/Component.h"
#include "screens/layout/Mobile.h"

// A difference between phone and tablet that is more than the value of a field. Those need no component:
// a scene file says `phone.size="…"`.
class MobileOverride : public Component {
public:
    void ApplyByScreenSize() { Mobile::IsMobile() ? ApplyMobileView() : ApplyTabletView(); }
    void ApplyTabletView() { ApplyTabletViewDerived(); }
    void ApplyMobileView() { ApplyMobileViewDerived(); }

protected:
    virtual void ApplyTabletViewDerived() = 0;
    virtual void ApplyMobileViewDerived() = 0;
};
