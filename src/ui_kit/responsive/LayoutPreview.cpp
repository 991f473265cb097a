// Aids for those who write screens.

#include "base/Logging.h"
#include "scene/ComponentType.h"
#include "screens/layout/IMobileRefreshEvent.h"
#include "screens/layout/MobileLayoutMain.h"

namespace {

// Shows its object in either layout, whatever the window's shape.
class MobileQuickView : public Component {
public:
    void Describe(Fields& fields) override {
        Component::Describe(fields);
        fields.Operation("ApplyTabletView", &MobileQuickView::ApplyTabletView)
            .Operation("ApplyMobileView", &MobileQuickView::ApplyMobileView);
    }

    void ApplyTabletView() { MobileLayoutMain::ApplyOverrides(GetObject(), DeviceShape::Tablet); }
    void ApplyMobileView() { MobileLayoutMain::ApplyOverrides(GetObject(), DeviceShape::Phone); }
};

// Tells in the log when its object is laid out.
class TestDebug : public Component, public IMobileRefreshEvent {
public:
    void OnMobileRefresh() override { LogInfo("Mobile Layout refreshed:" + GetName()); }
};

}  // namespace

REGISTER_COMPONENT(MobileQuickView);
REGISTER_COMPONENT(TestDebug);
