/*
 * Each life-cycle method passes its moment to ExecuteOn, and the one that equals mTrigger raises
 * OnTriggered, at once or through a timer that OnFrame watches.
 */
#include "ui_kit/widgets/TriggerEvent.h"

#include "base/Clock.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(TriggerEvent);

void TriggerEvent::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("trigger", mTrigger)("delay", mDelay)("onTriggered", OnTriggered);
    fields.Operation("Execute", &TriggerEvent::Execute).Operation("InvokeEvent", &TriggerEvent::InvokeEvent);
}

void TriggerEvent::ExecuteOn(Trigger aMoment) {
    if (mTrigger == aMoment) Execute();
}

void TriggerEvent::Execute() {
    if (mIsTimerActive) return;
    if (mDelay <= 0) return InvokeEvent();
    mIsTimerActive = true;
    // With a delay of 2 at time 10, the first frame later than 12 raises the event.
    mTimer = Clock::GetTime() + mDelay;
}

void TriggerEvent::OnFrame() {
    if (!mIsTimerActive) return ExecuteOn(Trigger::Frame);
    if (mTimer >= Clock::GetTime()) return;
    mIsTimerActive = false;
    InvokeEvent();
}
