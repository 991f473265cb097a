/*
 * Declares a component that plays an interface sound, by type or from its own clip, when a chosen
 * trigger occurs or when told to.
 */
#pragma once

#include "ui/PointerEvents.h"
#include "ui_kit/sound/InterfaceSounds.h"

// Gives the control, screen or picture of its object a sound.
class PlayInterfaceSound : public Component, public IPointerDownHandler {
public:
    // Public so that the `EnumNames` specialisation below can name it; both lists keep the same
    // order.
    enum class Trigger {
        Manual,
        OnPointerDown,  // on a button: its click
        OnEnable,
        OnDisable,
        OnValueChanged,
        OnEndEdit,
        OnAnimScreenHide,
    };

    void Describe(Fields& f) override;

    void Play();  // after the delay
    void PlayInstant();

    void OnPointerDown(const PointerEvent&) override;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    // Defined in the source file, where its uses are.
    template <class Control, class... Args>
    void PlayOn(Event<Args...> Control::*event);

    InterfaceEffectType mType = InterfaceEffectType::ButtonNormal;
    // When set, it is played and `mType` is ignored.
    std::shared_ptr<AudioClip> mClipOverride;
    Trigger mTrigger = Trigger::OnPointerDown;
    // Zero or less plays at once.
    float mDelay = 0;
};

template <>
struct EnumNames<PlayInterfaceSound::Trigger> {
    static constexpr std::array names{"Manual",         "OnPointerDown", "OnEnable",        "OnDisable",
                                      "OnValueChanged", "OnEndEdit",     "OnAnimScreenHide"};
};
