#pragma once

#include "animation/ClipTrackRun.h"

// A clip as it runs on one object. The fields that it moves are looked up once, and again only when one of
// them has gone. Its calls can end anything, also this run: hold it by a `shared_ptr` while it starts or
// advances.
class ClipRun {
public:
    ClipRun(std::shared_ptr<const Clip> clip, SceneObject& object);

    // Throws what the clip names and the object doesn't have.
    static void Check(const Clip& clip, SceneObject& object);

    const Clip& GetClip() const { return *mClip; }
    float GetTime() const { return mTime; }  // seconds since the start, over all rounds of a looping clip
    bool HasEnded() const { return !mClip->isLooping && mTime >= mClip->length; }

    void Start(float time = 0);   // calls before that time are left out
    void Advance(float seconds);  // and makes the calls on the way
    void Show(float time);        // without calls
    // Something that it sets right now has ended it: the rest is not set any more.
    void Interrupt() { ++mShowings; }

    // The last keyframe, of an object that has just been deactivated: whether it is active stays as it is.
    void ShowEndOfDeactivated();

    std::vector<Member> FindMembers();  // all that it moves

private:
    void FindFields();
    void ShowTime();
    void MakeCalls(float from, float to);

    std::shared_ptr<const Clip> mClip;
    Ref<SceneObject> mObject;
    std::vector<ClipTrackRun> mTracks;
    float mTime = 0;
    int mShowings = 0;
    float mLastCall = -1;  // up to when calls were made
    std::int64_t mFirstFrame = 0;
};
