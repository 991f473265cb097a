/*
 * Plays a clip on one object by setting the fields of its tracks and making the calls whose time
 * has come. Start finds the fields, lets each track note the present value and shows the
 * beginning; Advance shows the new time first and then makes the calls up to it. What a field or
 * call sets off may restart or end this run, so mShowings tells a loop that it is out of date.
 */
#include "animation/ClipRun.h"

#include <algorithm>
#include <cmath>

#include "base/Clock.h"
#include "base/Guard.h"
#include "scene/NearestName.h"
#include "scene/SceneObject.h"
#include "ui/CanvasGroup.h"

namespace {

SceneObject& FindTarget(SceneObject& object, const std::string& name) {
    if (name.empty()) return object;
    if (SceneObject* target = object.FindNear(name)) return *target;
    // Nothing near has the name, so the names of the whole tree are gathered for the error.
    const SceneObject* top = &object;
    while (top->GetParent()) top = top->GetParent();
    std::vector<std::string> known;
    for (const Component* each : top->GetAllBelow<Component>()) known.push_back(each->GetName());
    FailUnknown("object", name, known);
}

Member FindField(SceneObject& object, const Clip::Track& track) {
    SceneObject& target = FindTarget(object, track.target);
    // Opacity needs a CanvasGroup to act on. As Check comes through here too, even checking a clip
    // can add one.
    if (track.field == "opacity" && !target.Get<CanvasGroup>()) target.Add<CanvasGroup>();
    return Member::FindField(target, track.field);
}

Member FindOperation(SceneObject& object, const Clip::Call& call) {
    return Member::FindOperation(FindTarget(object, call.target), call.operation);
}

// Calls may start or end clips, and destroy any object.
void MakeCalls(const Clip& clip, const Ref<SceneObject>& object, float from, float to) {
    for (const Clip::Call& call : clip.calls) {
        // Asked before each call, as the one before may have destroyed the object.
        if (!object) return;
        // Leaves out from and includes to, so a call at 0.25 is made in the step from 0.2 to 0.25
        // and not again in the next.
        if (call.time <= from || call.time > to) continue;
        const auto arguments = call.argument.IsNothing() ? Value::List{} : Value::List{call.argument};
        RunGuarded(object->GetPath() + ", clip " + clip.name,
                   [&] { FindOperation(*object, call).Call(arguments); });
    }
}

}  // namespace

ClipRun::ClipRun(std::shared_ptr<const Clip> clip, SceneObject& object)
    : mClip(std::move(clip)), mObject(&object) {}

void ClipRun::Check(const Clip& clip, SceneObject& object) {
    for (const Clip::Track& track : clip.tracks) {
        // Made only for its constructor, which throws when a key's value doesn't suit the field.
        ClipTrackRun(track, FindField(object, track));
    }
    for (const Clip::Call& call : clip.calls) FindOperation(object, call);
}

void ClipRun::FindFields() {
    const bool isAlive =
        std::all_of(mTracks.begin(), mTracks.end(), [](auto& track) { return bool(track.GetMember()); });
    // A track whose field wasn't found adds no run, so differing sizes mean that the search is
    // worth another try.
    if (isAlive && mTracks.size() == mClip->tracks.size()) return;
    mTracks.clear();
    for (const Clip::Track& track : mClip->tracks) {
        RunGuarded(mObject->GetPath() + ", clip " + mClip->name,
                   [&] { mTracks.emplace_back(track, FindField(*mObject, track)); });
    }
}

void ClipRun::Start(float time) {
    FindFields();
    for (ClipTrackRun& track : mTracks) track.Start();
    mFirstFrame = Clock::GetFrame();
    // With -1, calls at 0 still lie ahead. A start at 0.5 leaves out those up to and including
    // 0.5.
    mLastCall = time > 0 ? time : -1;
    Show(time);
}

void ClipRun::Advance(float seconds) {
    const bool isFirstFrame = mFirstFrame == Clock::GetFrame();  // its start is seen for a frame
    const float now = isFirstFrame ? mTime : mTime + seconds;
    if (!isFirstFrame) Show(now);
    // mLastCall moves on before the calls are made, so a call that starts this run again has its
    // own value kept.
    MakeCalls(std::exchange(mLastCall, now), now);
}

void ClipRun::MakeCalls(float from, float to) {
    const auto clip = mClip;
    const auto object = mObject;
    if (!clip->isLooping || clip->length <= 0) return ::MakeCalls(*clip, object, from, to);
    // A step may cross the end of a round, so it is tried against this round and the next. With a
    // length of 1, going from 0.9 to 1.2 covers 0.9 to 1.2 and then -0.1 to 0.2, which catches a
    // call at 0. That is enough for steps no longer than the clip.
    const float round = std::floor(std::max(from, 0.0f) / clip->length) * clip->length;
    ::MakeCalls(*clip, object, from - round, to - round);
    ::MakeCalls(*clip, object, from - round - clip->length, to - round - clip->length);
}

void ClipRun::Show(float time) {
    mTime = std::max(time, 0.0f);
    ShowTime();
}

void ClipRun::ShowEndOfDeactivated() {
    // Stops a ShowTime that is still under way, which would otherwise go on to set older values.
    ++mShowings;
    mTime = mClip->length;
    for (ClipTrackRun& track : mTracks) {
        if (!track.GetMember().IsActivationOf(*mObject)) track.Show(mTime);
    }
}

std::vector<Member> ClipRun::FindMembers() {
    FindFields();
    std::vector<Member> members;
    for (const ClipTrackRun& track : mTracks) members.push_back(track.GetMember());
    return members;
}

void ClipRun::ShowTime() {
    const int showing = ++mShowings;
    const float shown = mTime;
    // At exactly the length the last key is still shown, where fmod would give 0. With a length of
    // 1, 1.25 shows 0.25.
    const bool isInLaterRound = mClip->isLooping && mClip->length > 0 && shown > mClip->length;
    for (ClipTrackRun& track : mTracks) {
        track.Show(isInLaterRound ? std::fmod(shown, mClip->length) : shown);
        // Setting the field led to another showing or an interruption. Leave before touching the
        // loop again, since mTracks may have been rebuilt.
        if (mShowings != showing) return;
    }
}
