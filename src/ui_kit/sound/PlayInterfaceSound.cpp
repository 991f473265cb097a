/*
 * Connects one trigger to one sound. Control events are subscribed to on creation, while enabling,
 * disabling and pointer presses arrive as overrides that compare the trigger themselves. Each way
 * leads to `Play`, which may wait, and then to `PlayInstant`.
 */
#include "ui_kit/sound/PlayInterfaceSound.h"

#include "media/AudioClip.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/layout/AnimatedScreen.h"
#include "ui/Button.h"
#include "ui/Dropdown.h"
#include "ui/TextInput.h"
#include "ui/Toggle.h"

REGISTER_COMPONENT(PlayInterfaceSound);

void PlayInterfaceSound::Describe(Fields& f) {
    Component::Describe(f);
    f("type", mType)("clipOverride", mClipOverride)("trigger", mTrigger)("delay", mDelay);
    f.Operation("Play", &PlayInterfaceSound::Play).Operation("PlayInstant", &PlayInterfaceSound::PlayInstant);
}

// The control type follows from the event passed in. An object without that control is passed
// over, and the event's arguments are dropped.
template <class Control, class... Args>
void PlayInterfaceSound::PlayOn(Event<Args...> Control::*event) {
    if (auto* control = GetObject().Get<Control>()) (control->*event).Add(*this, [this](Args...) { Play(); });
}

void PlayInterfaceSound::OnCreate() {
    if (mTrigger == Trigger::OnPointerDown) PlayOn(&Button::onClick);
    if (mTrigger == Trigger::OnEndEdit) PlayOn(&TextInput::onEndEdit);
    if (mTrigger == Trigger::OnAnimScreenHide) PlayOn(&AnimatedScreen::EventHide);
    // Whichever of these controls the object has is connected, so one trigger serves them all.
    if (mTrigger == Trigger::OnValueChanged) {
        PlayOn(&Toggle::onValueChanged);
        PlayOn(&Dropdown::onValueChanged);
        PlayOn(&TextInput::onValueChanged);
    }
}

void PlayInterfaceSound::OnEnable() {
    if (mTrigger == Trigger::OnEnable) Play();
}

void PlayInterfaceSound::OnDisable() {
    if (mTrigger == Trigger::OnDisable) Play();
}

void PlayInterfaceSound::OnPointerDown(const PointerEvent&) {
    // A button already sounds by its click, so this is left to objects without one.
    if (mTrigger == Trigger::OnPointerDown && !GetObject().Get<Button>()) Play();
}

void PlayInterfaceSound::Play() {
    if (mDelay <= 0) return PlayInstant();
    // Triggers within the delay give one sound, counted from the last: with a delay of 0.3,
    // triggers at 0 and 0.2 play once at 0.5.
    CancelCalls("PlayInstant");
    CallLater("PlayInstant", mDelay);
}

void PlayInterfaceSound::PlayInstant() {
    if (mClipOverride) return InterfaceSounds::PlayEffect(mClipOverride);
    InterfaceSounds::PlayEffect(mType);
}
