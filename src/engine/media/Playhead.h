#pragma once

// Where a sound or video plays, by a clock that its owner reads out. All times are seconds.
class Playhead {
public:
    void SetLength(double length);  // and back to the start, stopped
    double GetLength() const { return mLength; }

    void Play(double now);  // from the start, or from the position set since it stopped
    void Stop();            // and back to the start
    void Pause(double now);
    void Resume(double now);  // only what was paused
    bool IsPlaying(double now) const;
    bool IsPaused() const { return mState == State::Paused; }
    bool IsPastEnd(double now) const { return mState == State::Playing && !IsPlaying(now); }

    double GetPosition(double now) const;
    void SetPosition(double position, double now);
    double GetStart() const { return mPosition; }  // where it last began to run
    // Changes when the position no longer follows from the last one.
    int GetJumpCount() const { return mJumpCount; }
    bool IsLooping() const { return mIsLooping; }
    void SetLooping(bool isLooping, double now);
    double GetSpeed() const { return mSpeed; }
    void SetSpeed(double speed, double now);

private:
    enum class State { Stopped, Playing, Paused };

    void Begin(double now);
    void Settle(double now);  // takes over what the clock has done so far

    State mState = State::Stopped;
    double mLength = 0;
    double mPosition = 0;  // at the time `mSince`, which counts while playing
    double mSince = 0;
    double mSpeed = 1;
    bool mIsLooping = false;
    int mJumpCount = 0;
    bool mIsPlaced = false;  // set to a position while not playing
};
