#pragma once

#include "data_model/children/DashboardStat.h"
#include "scene/Component.h"

class Image;
class Text;

// Lets the report's charts grow to their values.
class DashboardStatAnim : public Component {
public:
    // Side by side in one bar.
    Ref<Image> imgBeforeSchool, imgInSchool, imgAfterSchool, imgWeekendSchool;
    float readTimeAnimLength = 0.5f;

    // Rings that all begin at the top: "above" lies over "on target", and that over "below".
    Ref<Image> imgRangeBelow, imgRangeOnTarget, imgRangeAbove;
    Ref<Text> txtRangeBelow, txtRangeOnTarget, txtRangeAbove;
    float readingRangeAnimStartAt = 0;
    float readingRangeAnimLength = 1;
    float readingRangeRadius = 110;

    Ref<Image> imgLirraScore, imgLevelProgress;  // either may be absent
    float progressCircleAnimLength = 0.5f;

    void Describe(Fields& f) override;

    void SetValues(const Model::DashboardStat* stat, float levelProgress);
    void StartAnim();  // from empty charts

protected:
    void OnFrame() override;

private:
    float GetShare(float length, float start = 0) const;
    void Show();
    void ShowReadTimes(float share);
    void ShowReadingRange(float share);
    void ShowCircles(float share);

    Model::DashboardStat mStat;
    float mLevelProgress = 0;
    float elapsed = 0;
};
