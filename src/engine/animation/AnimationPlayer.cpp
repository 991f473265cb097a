/*
 * Plays an object's named clips, one at a time, and advances them once a frame. Scene files add
 * clips through the "clip" element; Play finds the run for a clip and enters the player in the
 * shared list `playing`. AdvanceAll walks that list in the frame's Clips step. A player counts as
 * playing just as long as mRun is set, so ending a clip means clearing mRun, and the list drops
 * the player at the next step.
 */
#include "animation/AnimationPlayer.h"

#include <algorithm>

#include "animation/ClipRun.h"
#include "base/Clock.h"
#include "base/Logging.h"
#include "scene/CallGuarded.h"
#include "scene/ComponentType.h"
#include "scene/FrameLoop.h"
#include "scene/SceneFile.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(AnimationPlayer);

namespace {

// Stopped or destroyed players may linger here until AdvanceAll next removes them.
std::vector<Ref<AnimationPlayer>> playing;

const SceneFile::Registration clipElement(
    "clip",
    [](SceneObject& object, const XmlElement& element) {
        // Several clip elements on one object share a single player.
        AnimationPlayer* player = object.Get<AnimationPlayer>();
        if (!player) player = &object.Add<AnimationPlayer>();
        player->AddClip(Clip::Read(element));
    },
    [](SceneObject& object, const XmlElement& element) {
        ClipRun::Check(*object.Get<AnimationPlayer>()->FindClip(element.GetAttribute("name")), object);
    });

}  // namespace

void AnimationPlayer::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("clips", mClips)("speed", mSpeed)
        .Value("isPlaying", &AnimationPlayer::IsPlaying)
        .Operation("Play", &AnimationPlayer::Play)
        .Operation("Stop", &AnimationPlayer::Stop);
}

void AnimationPlayer::AddClip(std::shared_ptr<const Clip> clip) {
    const auto known =
        std::find_if(mClips.begin(), mClips.end(), [&](auto& each) { return each->name == clip->name; });
    if (known != mClips.end()) {
        *known = std::move(clip);
    } else {
        mClips.push_back(std::move(clip));
    }
}

std::shared_ptr<const Clip> AnimationPlayer::FindClip(std::string_view name) const {
    const auto found =
        std::find_if(mClips.begin(), mClips.end(), [&](auto& each) { return each->name == name; });
    return found == mClips.end() ? nullptr : *found;
}

void AnimationPlayer::Play(const std::string& name) {
    // Whatever played is dropped without returning to its first keyframe, even if the new name
    // turns out to be unknown.
    mRun = nullptr;
    const auto clip = FindClip(name);
    if (!clip) return LogWarning(GetPath() + ": no clip " + name);

    const auto run = mRuns.Find(clip, GetObject());
    // On an object that doesn't run, no frame step would advance the clip, so it starts at its
    // full length, and mRun stays empty.
    if (!IsRunning()) return run->Start(clip->length);

    mRun = run;
    // A second entry would advance the player twice a frame, doubling its speed.
    if (std::find(playing.begin(), playing.end(), this) == playing.end()) playing.emplace_back(this);
    run->Start();
}

void AnimationPlayer::Stop() {
    // mRun is cleared before the keyframe is shown, so code that this sets off already finds the
    // player stopped.
    if (const auto run = std::exchange(mRun, nullptr)) run->Show(0);
}

bool AnimationPlayer::IsPlayingClip(const std::string& clip) const {
    return mRun && mRun->GetClip().name == clip;
}

float AnimationPlayer::GetTime() const { return mRun ? mRun->GetTime() : 0; }

void AnimationPlayer::SetTime(float seconds) {
    if (mRun) mRun->Show(seconds);
}

void AnimationPlayer::OnDisable() {
    if (const auto run = std::exchange(mRun, nullptr)) run->ShowEndOfDeactivated();
}

void AnimationPlayer::Advance(float seconds) {
    // Held here because advancing may lead to Play or Stop, which replace mRun. The comparison
    // below then keeps a newly started run from being cleared.
    const auto run = mRun;
    run->Advance(seconds * mSpeed);
    if (mRun == run && mSpeed != 0 && run->HasEnded()) mRun = nullptr;
}

void AnimationPlayer::AdvanceAll() {
    std::erase_if(playing, [](auto& player) { return !player || !player->IsPlaying(); });
    // Playing a clip during the loop may add to `playing`, which would upset a walk over the list
    // itself. Players added meanwhile first advance in the next frame.
    const auto snapshot = playing;
    for (const auto& player : snapshot) {
        if (player && player->IsPlaying()) CallGuarded(*player, [&] { player->Advance(Clock::GetDelta()); });
    }
}

const FrameLoop::Registration AnimationPlayer::frameStep(FrameStep::Clips, AdvanceAll);
