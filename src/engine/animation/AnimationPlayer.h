#pragma once

#include "animation/ClipRuns.h"
#include "scene/Component.h"
#include "scene/FrameLoop.h"

// Plays the clips of its object by name, one at a time. On an inactive object, or caught by its deactivation,
// a clip shows its last keyframe and ends.
class AnimationPlayer : public Component {
public:
    void Describe(Fields& fields) override;

    void AddClip(std::shared_ptr<const Clip> clip);  // in place of one of that name
    const std::vector<std::shared_ptr<const Clip>>& GetClips() const { return mClips; }
    std::shared_ptr<const Clip> FindClip(std::string_view name) const;

    void Play(const std::string& clip);  // from its start
    void Stop();                         // back to its first keyframe
    bool IsPlaying() const { return mRun != nullptr; }
    bool IsPlayingClip(const std::string& clip) const;

    // Of the clip that plays. At speed 0 it only moves, and never ends, by setting its time.
    float GetTime() const;  // seconds
    void SetTime(float seconds);
    float GetSpeed() const { return mSpeed; }
    void SetSpeed(float speed) { mSpeed = speed; }

protected:
    void OnDisable() override;

private:
    static void AdvanceAll();
    static const FrameLoop::Registration frameStep;
    void Advance(float seconds);

    std::vector<std::shared_ptr<const Clip>> mClips;
    ClipRuns mRuns;
    std::shared_ptr<ClipRun> mRun;
    float mSpeed = 1;
};
