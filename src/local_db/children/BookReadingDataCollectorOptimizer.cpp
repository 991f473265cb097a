/*
 * Thins out the stored readings whenever the focus goes, but no more often than the cooldown
 * allows. The time also counts from the creation of the component, so a loss of focus soon after
 * the start changes nothing.
 */
#include "base/Clock.h"
#include "device/Application.h"
#include "local_db/LocalData.h"
#include "local_db/children/BookReadingDataCollector.h"
#include "scene/ComponentType.h"

// When the program loses the focus, drops the readings from the disk that the server counts by now.
class BookReadingDataCollectorOptimizer : public Component {
public:
    float cooldownTimeInSec = 60;

    void Describe(Fields& f) override {
        Component::Describe(f);
        f("cooldownTimeInSec", cooldownTimeInSec);
    }

protected:
    void OnCreate() override {
        mLastTime = Clock::GetRealTime();
        Application::EventFocus().Add(this, &BookReadingDataCollectorOptimizer::OnFocus);
    }

private:
    void OnFocus(bool hasFocus) {
        // With the default of 60, a loss 45 seconds after the last run returns here, and the
        // readings wait for a later one.
        if (hasFocus || Clock::GetRealTime() - mLastTime < cooldownTimeInSec) return;
        mLastTime = Clock::GetRealTime();
        BookReadingDataCollector& collector = LocalData::bookReadingDataCollector();
        collector.Optimize();
        collector.SaveToDisk();
    }

    double mLastTime = 0;
};

REGISTER_COMPONENT(BookReadingDataCollectorOptimizer);
