#pragma once

#include <optional>
#include <set>

#include "animation/AnimatorState.h"
#include "animation/ClipRuns.h"
#include "scene/Component.h"
#include "scene/FrameLoop.h"

class StateBehaviour;

// Goes from one named state to another, each with a clip of its object, led by the bools and triggers that
// code sets. These are kept while it is inactive. Deactivation returns it to its first state and puts back
// what its clips have changed.
class Animator : public Component {
public:
    void Describe(Fields& fields) override;

    void AddState(AnimatorState state);  // in place of one of that name
    void Check() const;                  // throws when its states name others or clips that there aren't

    void SetBool(const std::string& name, bool isOn);
    bool GetBool(const std::string& name) const { return mBools.contains(name); }
    void SetTrigger(const std::string& name) { mTriggers.insert(name); }  // until a state is entered by it
    void ResetTrigger(const std::string& name) { mTriggers.erase(name); }

    // While inactive: what it begins with when it becomes active.
    void Play(const std::string& state);                  // goes on when that state runs already
    void PlayFrom(const std::string& state, float time);  // from that time, as `GetTime` tells it
    void Reset();  // as it was created: first state, no bools, no triggers

    const std::string& GetState() const;
    float GetTime() const;    // in lengths of the state's clip: 1 is its end, and it runs on
    float GetLength() const;  // of the state's clip, in seconds

    float GetSpeed() const { return mSpeed; }
    void SetSpeed(float speed) { mSpeed = speed; }  // 0 holds everything

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Original {
        Member member;
        Value value;
    };

    static void AdvanceAll();
    static const FrameLoop::Registration frameStep;

    void Advance(float seconds);
    void Enter(std::size_t state, float time);
    void Leave();
    void ReturnToStart();
    std::optional<std::size_t> Find(std::string_view state) const;
    std::shared_ptr<ClipRun> FindRun(const std::string& clip);
    std::optional<std::size_t> FindWanted();
    bool IsMet(const AnimatorState& state) const;
    void Keep(ClipRun& run);
    void Tell(void (StateBehaviour::*notice)(Animator&));

    std::shared_ptr<const AnimatorStates> mStates = std::make_shared<AnimatorStates>();
    float mSpeed = 1;
    std::set<std::string> mBools;
    std::set<std::string> mTriggers;

    std::size_t mState = 0;
    float mStartTime = 0;  // for the state that it begins with when it becomes active
    bool mIsInState = false;
    float mSeconds = 0;            // in the state
    std::int64_t mFirstFrame = 0;  // of the state
    int mEntries = 0;              // tells whether a callback has gone on to another state
    std::set<std::size_t> mTaken;  // states whose conditions have held ever since they were entered by them
    std::shared_ptr<ClipRun> mRun;
    ClipRuns mRuns;
    std::vector<Original> mOriginals;
};
