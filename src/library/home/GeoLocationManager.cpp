#include <limits>

#include "base/Clock.h"
#include "base/Logging.h"
#include "data_model/providers/IDatabaseRemote.h"
#include "local_db/LocalData.h"
#include "scene/Component.h"
#include "scene/ComponentType.h"

namespace {

// A device can travel: asks at the start, and then once a day, which books are allowed where it is.
class GeoLocationManager : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("checkTime", mCheckTime)("geoApiCallDuration", mRefreshTime);
    }

private:
    void OnFrame() override {
        mSinceCheck += Clock::GetDelta();
        if (mSinceCheck < mCheckTime) return;
        mSinceCheck = 0;
        if (mIsReloading || Clock::GetRealTime() <= mLatestRefresh + mRefreshTime) return;

        mIsReloading = true;
        mLatestRefresh = Clock::GetRealTime();
        LogInfo("Reload Whitelist table");
        const auto onAnswered = [self = Ref<GeoLocationManager>(this)](TableState) {
            if (self) self->mIsReloading = false;
        };
        LocalData::whitelistTable().RefreshTable(onAnswered, true);
    }

    float mCheckTime = 60;  // seconds, like all here
    float mRefreshTime = 86400;
    float mSinceCheck = std::numeric_limits<float>::max();
    double mLatestRefresh = std::numeric_limits<double>::lowest();
    bool mIsReloading = false;
};

REGISTER_COMPONENT(GeoLocationManager);

}  // namespace
