/*
 * Runs a state machine on an object, where each state may play one of the clips of the object's
 * AnimationPlayer. Bools and triggers are only noted when set; Advance weighs them once a frame
 * and enters a state whose conditions have come to hold, or else the `next` one when the clip is
 * over. Each change goes through Enter, which leaves the old state, starts the clip and tells the
 * StateBehaviours. Values that clips overwrite are kept on first use and put back by ReturnToStart
 * when the animator is disabled or reset.
 */
#include "animation/Animator.h"

#include <algorithm>

#include "animation/AnimationPlayer.h"
#include "animation/StateBehaviour.h"
#include "base/Clock.h"
#include "base/Logging.h"
#include "scene/CallGuarded.h"
#include "scene/ComponentType.h"
#include "scene/NearestName.h"
#include "scene/SceneFile.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(Animator);

namespace {

std::vector<Ref<Animator>> animators;  // those that run

// The second function checks names once the elements are read, as a state may refer to a state or
// clip that follows it.
const SceneFile::Registration animatorElement(
    "animator",
    [](SceneObject& object, const XmlElement& element) {
        Animator* animator = object.Get<Animator>();
        if (!animator) animator = &object.Add<Animator>();
        for (const XmlElement& state : element.GetChildren()) animator->AddState(AnimatorState::Read(state));
    },
    [](SceneObject& object, const XmlElement&) { object.Get<Animator>()->Check(); });

}  // namespace

void Animator::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("states", mStates)("speed", mSpeed)
        .Value("state", &Animator::GetState)
        .Value("time", &Animator::GetTime)
        .Operation("SetTrigger", &Animator::SetTrigger)
        .Operation("ResetTrigger", &Animator::ResetTrigger)
        .Operation("Play", &Animator::Play)
        .Operation("Reset", &Animator::Reset);
}

void Animator::AddState(AnimatorState state) {
    // The list is copied, changed and swapped in whole, so one already shared with others is never
    // altered under them.
    auto states = std::make_shared<AnimatorStates>(*mStates);
    if (const auto known = Find(state.name)) {
        (*states)[*known] = std::move(state);
    } else {
        states->push_back(std::move(state));
    }
    mStates = std::move(states);
}

void Animator::SetBool(const std::string& name, bool isOn) {
    if (isOn) {
        mBools.insert(name);
    } else {
        mBools.erase(name);
    }
}

void Animator::Play(const std::string& state) {
    // While running, playing the present state again does nothing; PlayFrom would restart it.
    if (!IsRunning() || state != GetState()) PlayFrom(state, 0);
}

// Time is a share of the clip's length: 0.5 starts a clip of 4 seconds at second 2.
void Animator::PlayFrom(const std::string& name, float time) {
    const auto state = Find(name);
    if (!state) return LogWarning(GetPath() + ": no state " + name);
    if (IsRunning()) return Enter(*state, time);
    // While not running, the state is only remembered, and OnEnable enters it.
    mState = *state;
    mStartTime = time;
}

void Animator::Reset() {
    mBools.clear();
    mTriggers.clear();
    // This forgets mTaken too, so a condition set again after the reset can bring its state in
    // anew.
    ReturnToStart();
    if (IsRunning()) Enter(0, 0);
}

void Animator::Check() const {
    std::vector<std::string> states;
    for (const AnimatorState& state : *mStates) states.push_back(state.name);
    std::vector<std::string> clips;
    if (const auto* player = GetObject().Get<AnimationPlayer>()) {
        for (const auto& clip : player->GetClips()) clips.push_back(clip->name);
    }
    for (const AnimatorState& state : *mStates) {
        if (!state.next.empty()) CheckKnown("state", state.next, states);
        for (const std::string& from : state.from) CheckKnown("state", from, states);
        if (!state.clip.empty()) CheckKnown("clip", state.clip, clips);
    }
}

const std::string& Animator::GetState() const {
    static const std::string none;
    return mState < mStates->size() ? (*mStates)[mState].name : none;
}

float Animator::GetLength() const { return mRun ? mRun->GetClip().length : 0; }

float Animator::GetTime() const {
    const float length = GetLength();
    // A clip of 2 seconds at second 0.5 gives 0.25. Without a clip the value begins at 1, so a
    // state that has just a `next` is over at once.
    return length > 0 ? mRun->GetTime() / length : 1 + mSeconds;
}

void Animator::OnEnable() {
    animators.emplace_back(this);
    // The start time serves one entry only and falls back to 0.
    Enter(mState, std::exchange(mStartTime, 0.0f));
}

void Animator::OnDisable() {
    std::erase(animators, this);
    ReturnToStart();
}

void Animator::ReturnToStart() {
    Leave();
    // The list is emptied before values are set, so code that this sets off finds nothing left to
    // put back. Members that are gone are passed over, and so is the object's own activation,
    // which would work against a deactivation under way.
    for (const Original& original : std::exchange(mOriginals, {})) {
        if (original.member && !original.member.IsActivationOf(GetObject())) {
            original.member.Set(original.value);
        }
    }
    mState = 0;
    mStartTime = 0;
    mTaken.clear();
}

void Animator::Enter(std::size_t index, float time) {
    // This also covers an animator without states, which is enabled with index 0.
    if (index >= mStates->size()) return;
    Leave();
    // The count tells callers further up whether another state was entered while their own call
    // was still busy.
    const int entry = ++mEntries;
    mIsInState = true;
    mState = index;
    mSeconds = 0;
    mFirstFrame = Clock::GetFrame();
    if (const auto run = mRun = FindRun((*mStates)[index].clip)) {
        // The values must be kept before Start, which already shows the clip.
        Keep(*run);
        run->Start(time * run->GetClip().length);
    }
    // If starting the clip led to another entry, that one has sent its own notice, and this state
    // is no longer current.
    if (mEntries == entry) Tell(&StateBehaviour::OnStateEnter);
}

void Animator::Leave() {
    // The flag is cleared before the notice, so a behaviour that changes state from OnStateExit
    // doesn't cause a second exit notice.
    if (std::exchange(mIsInState, false)) Tell(&StateBehaviour::OnStateExit);
    if (const auto run = std::exchange(mRun, nullptr)) run->Interrupt();
}

std::shared_ptr<ClipRun> Animator::FindRun(const std::string& name) {
    if (name.empty()) return nullptr;
    const auto* player = GetObject().Get<AnimationPlayer>();
    const auto clip = player ? player->FindClip(name) : nullptr;
    // A missing clip is only warned of; the state is entered all the same and counts its time
    // without one.
    if (!clip) LogWarning(GetPath() + ": no clip " + name);
    return clip ? mRuns.Find(clip, GetObject()) : nullptr;
}

void Animator::Keep(ClipRun& run) {
    for (const Member& member : run.FindMembers()) {
        // Only the first value of a member is the original. When a second clip moves the same
        // member, its present value already comes from the first clip.
        const bool isKept = std::any_of(mOriginals.begin(), mOriginals.end(),
                                        [&](auto& original) { return original.member == member; });
        if (!isKept) mOriginals.push_back({member, member.Get()});
    }
}

void Animator::Tell(void (StateBehaviour::*notice)(Animator&)) {
    for (StateBehaviour* behaviour : GetObject().GetAll<StateBehaviour>()) {
        // GetState is asked anew for each behaviour, since an earlier one may have changed the
        // state.
        if (!behaviour->IsEnabled() || !behaviour->IsFor(GetState())) continue;
        CallGuarded(*behaviour, [&] { (behaviour->*notice)(*this); });
    }
}

void Animator::Advance(float seconds) {
    // At speed 0 everything rests, including the look at conditions, so triggers wait until the
    // speed changes.
    if (mSpeed == 0 || mStates->empty()) return;
    const int entry = mEntries;
    // The frame of entry isn't counted, so a state without a clip starts its time in the frame
    // after.
    if (mFirstFrame != Clock::GetFrame()) mSeconds += seconds * mSpeed;
    if (const auto run = mRun) run->Advance(seconds * mSpeed);
    if (mEntries == entry && IsRunning()) Tell(&StateBehaviour::OnStateUpdate);
    // The clip or a behaviour may have changed the state or disabled the object, and then this
    // step has no more say.
    if (mEntries != entry || !IsRunning()) return;

    const auto wanted = FindWanted();
    // If the wanted state is the present one, it isn't restarted, and its `next` may still follow
    // below.
    if (wanted && *wanted != mState) {
        Enter(*wanted, 0);
    } else if (const auto next = Find((*mStates)[mState].next); next && GetTime() >= 1) {
        Enter(*next, 0);
    }
}

std::optional<std::size_t> Animator::Find(std::string_view name) const {
    const auto found =
        std::find_if(mStates->begin(), mStates->end(), [&](auto& state) { return state.name == name; });
    // An empty name finds nothing, which is how a state without a `next` stays where it is.
    if (name.empty() || found == mStates->end()) return {};
    return static_cast<std::size_t>(found - mStates->begin());
}

bool Animator::IsMet(const AnimatorState& state) const {
    // A state without conditions is never entered this way, only by Play, as a `next` or as the
    // first. A condition may also want a name to be off, and a bool and a trigger of the same name
    // count alike.
    return !state.on.empty() && std::all_of(state.on.begin(), state.on.end(), [&](auto& condition) {
        return condition.isWanted == (mBools.contains(condition.name) || mTriggers.contains(condition.name));
    });
}

// The first state whose conditions have come to hold. While they go on holding it is not entered again, or a
// bool that stays on would play its clip over and over.
std::optional<std::size_t> Animator::FindWanted() {
    std::optional<std::size_t> wanted;
    // The loop goes on after a find, because later states whose conditions no longer hold must
    // still lose their mark in mTaken.
    for (std::size_t i = 0; i < mStates->size(); ++i) {
        const AnimatorState& state = (*mStates)[i];
        if (!IsMet(state)) {
            mTaken.erase(i);
        } else if (!wanted && !mTaken.contains(i) && state.CanFollow(GetState())) {
            wanted = i;
        }
    }
    if (wanted) {
        mTaken.insert(*wanted);
        // Triggers are used up by the state they bring in, while bools stay. Those no entered
        // state asked for remain set until ResetTrigger or Reset.
        for (const auto& condition : (*mStates)[*wanted].on) mTriggers.erase(condition.name);
    }
    return wanted;
}

void Animator::AdvanceAll() {
    // Enabling and disabling change `animators`, which can happen during any of these calls, so
    // the walk is over a copy and each one is checked again before its turn.
    const auto snapshot = animators;
    for (const auto& animator : snapshot) {
        if (!animator || !animator->IsRunning()) continue;
        CallGuarded(*animator, [&] { animator->Advance(Clock::GetDelta()); });
    }
}

const FrameLoop::Registration Animator::frameStep(FrameStep::Animators, AdvanceAll);
