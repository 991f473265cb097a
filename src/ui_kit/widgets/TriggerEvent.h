#pragma once

#include "base/Event.h"
#include "scene/Component.h"

// Raises an event of the scene at a moment in its object's life, or some time after it.
class TriggerEvent : public Component {
public:
    enum class Trigger { Create, Start, Enable, Disable, Frame };

    void Describe(Fields& fields) override;

    void Execute();  // does nothing while a delay runs
    void InvokeEvent() { OnTriggered(); }

    Event<> OnTriggered;

protected:
    void OnCreate() override { ExecuteOn(Trigger::Create); }
    void OnStart() override { ExecuteOn(Trigger::Start); }
    void OnEnable() override { ExecuteOn(Trigger::Enable); }
    void OnDisable() override { ExecuteOn(Trigger::Disable); }
    void OnFrame() override;

private:
    void ExecuteOn(Trigger aMoment);

    Trigger mTrigger = Trigger::Create;
    float mDelay = 0;
    bool mIsTimerActive = false;
    double mTimer = 0;
};

template <>
struct EnumNames<TriggerEvent::Trigger> {
    static constexpr std::array names{"Create", "Start", "Enable", "Disable", "Frame"};
};
