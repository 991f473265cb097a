#pragma once

#include "scene/Component.h"

class GoalController;
class Text;

// The window that asks before a new daily goal is sent. However it is left without a yes, the slider goes
// back.
class GoalConfirmController : public Component {
public:
    Ref<Text> confirmText;

    void Describe(Fields& f) override;

    void Setup(const std::string& childId, int aMinutes, GoalController& aGoalController);
    void OnConfirm();
    void OnCancel();

protected:
    void OnDisable() override { OnCancel(); }

private:
    std::string mChildId;
    int minutes = 0;
    Ref<GoalController> goalController;  // until the question is answered
};
