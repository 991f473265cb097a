/*
 * Names the kinds of interface sound and declares the component that plays them. Callers use the
 * static `PlayEffect`, which finds the component through `Instance`, so they need no reference to
 * it.
 */
#pragma once

#include "scene/Component.h"

class AudioClip;
class AudioSource;

// The numeric value is the index into `mClips`, so inserting or moving an entry shifts the clips
// of those after it.
enum class InterfaceEffectType {
    ButtonNormal,
    ButtonSubmit,
    ButtonNext,
    ButtonBack,
    ButtonConfirm,
    ScreenShow,
    ScreenHide,
    Error,
    BookOpen,
    BookClose,
    TextInput,
    ButtonSkip,
    ButtonPopup,
    ButtonProfile,
    Favourite,
    ButtonPlay,
    ButtonForward,
    ButtonSwitch,
    ButtonDelete,
    ButtonMore,
    ButtonPause,
    ButtonOpen,
};

// The names stand in the order of the enumerators; a new kind needs its name at the same place.
template <>
struct EnumNames<InterfaceEffectType> {
    static constexpr std::array names{
        "ButtonNormal", "ButtonSubmit",  "ButtonNext",  "ButtonBack", "ButtonConfirm", "ScreenShow",
        "ScreenHide",   "Error",         "BookOpen",    "BookClose",  "TextInput",     "ButtonSkip",
        "ButtonPopup",  "ButtonProfile", "Favourite",   "ButtonPlay", "ButtonForward", "ButtonSwitch",
        "ButtonDelete", "ButtonMore",    "ButtonPause", "ButtonOpen"};
};

// The sounds of buttons and screens. Without an instance they are silent.
class InterfaceSounds : public Component {
public:
    static inline Ref<InterfaceSounds> Instance;

    // Checked for each sound as it is asked for, so a change does not stop one that already plays.
    bool SoundsEnabled = true;

    void Describe(Fields& f) override;

    static void PlayEffect(InterfaceEffectType type);
    static void PlayEffect(const std::shared_ptr<AudioClip>& clip);

protected:
    void OnCreate() override;

private:
    Ref<AudioSource> mSource;
    std::vector<std::shared_ptr<AudioClip>> mClips;  // by type; the first serves for those beyond the end
};
