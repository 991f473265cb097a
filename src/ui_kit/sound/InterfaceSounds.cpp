/*
 * Plays interface sounds through the one registered instance; a type is turned into a clip, and
 * then takes the same path as a clip given directly.
 */
#include "ui_kit/sound/InterfaceSounds.h"

#include "media/AudioSource.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(InterfaceSounds);

void InterfaceSounds::Describe(Fields& f) {
    Component::Describe(f);
    f("clips", mClips)("soundsEnabled", SoundsEnabled);
}

void InterfaceSounds::OnCreate() {
    // The component created last takes over.
    Instance = this;
    mSource = GetObject().Get<AudioSource>();
}

void InterfaceSounds::PlayEffect(InterfaceEffectType type) {
    if (!Instance || Instance->mClips.empty()) return;
    const auto index = static_cast<std::size_t>(type);
    // With 10 clips, BookClose (9) has its own and TextInput (10) gets clip 0.
    PlayEffect(Instance->mClips[index < Instance->mClips.size() ? index : 0]);
}

void InterfaceSounds::PlayEffect(const std::shared_ptr<AudioClip>& clip) {
    if (clip && Instance && Instance->SoundsEnabled && Instance->mSource) Instance->mSource->PlayOnce(clip);
}
