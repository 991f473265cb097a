#pragma once

#include "base/Event.h"
#include "scene/Component.h"

class Slider;
class Text;

// The slider on which a grown-up sets a child's daily minutes of reading. Letting go asks for confirmation.
class GoalController : public Component {
public:
    Ref<Text> dailyGoalText;
    Ref<Slider> dailyGoalSlider;
    Event<> onGoalSaved;  // the child's record has the new goal

    void Describe(Fields& f) override;

    void OnDailyGoalSliderChange();
    void OnDailyGoalSliderDragEnd(float sliderValue);
    void ResetSliderValue();
    void OnGoalAnswered(const std::string& childId);  // by the server, while another child may be shown

private:
    void ShowMinutes(float minutes);

    std::string mChildId;  // whose goal is shown
};
