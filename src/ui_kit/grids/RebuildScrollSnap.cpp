#include "scene/ComponentType.h"
#include "screens/layout/IMobileRefreshEvent.h"
#include "ui/ScrollSnap.h"

namespace {

// Puts a scroll-snap list back to its first panel at each layout refresh.
class RebuildScrollSnap : public Component, public IMobileRefreshEvent {
public:
    void Describe(Fields& fields) override {
        Component::Describe(fields);
        fields("thisSlideshow", mThisSlideshow);
    }

    void OnMobileRefresh() override {
        if (mThisSlideshow) mThisSlideshow->Reset();
    }

private:
    Ref<ScrollSnap> mThisSlideshow;
};

}  // namespace

REGISTER_COMPONENT(RebuildScrollSnap);
