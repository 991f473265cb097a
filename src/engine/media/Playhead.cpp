/*
 * Derives the position from a clock reading instead of counting it up: `mPosition` plus the time
 * since `mSince`, times the speed. What changes the sum while it runs first calls `Settle`, so the
 * time already played keeps its old speed. One playhead needs readings of one clock throughout.
 */
#include "media/Playhead.h"

#include <algorithm>
#include <cmath>

void Playhead::SetLength(double length) {
    Stop();
    mLength = length;
}

void Playhead::Play(double now) {
    Settle(now);
    // A position set during a pause is kept, but a mere pause is not: this starts over where
    // `Resume` would go on.
    if (!mIsPlaced) mPosition = 0;
    Begin(now);
}

void Playhead::Stop() {
    mState = State::Stopped;
    mIsPlaced = false;
    mPosition = 0;
}

void Playhead::Pause(double now) {
    Settle(now);
    if (mState == State::Playing) mState = State::Paused;
}

void Playhead::Resume(double now) {
    if (mState == State::Paused) Begin(now);
}

void Playhead::Begin(double now) {
    mState = State::Playing;
    mIsPlaced = false;
    mSince = now;
    ++mJumpCount;
}

bool Playhead::IsPlaying(double now) const {
    return mState == State::Playing && mLength > 0 &&
           (mIsLooping || mPosition + (now - mSince) * mSpeed < mLength);
}

double Playhead::GetPosition(double now) const {
    if (mState != State::Playing) return mPosition;
    const double position = mPosition + (now - mSince) * mSpeed;
    if (position < mLength) return position;
    // With length 10, position 8 and speed 2, three seconds lead to 14: that is 4 when looping,
    // otherwise 10.
    return mIsLooping && mLength > 0 ? std::fmod(position, mLength) : mLength;
}

void Playhead::SetPosition(double position, double now) {
    Settle(now);
    mPosition = std::isfinite(position) ? std::clamp(position, 0.0, mLength) : 0;
    mIsPlaced = mState != State::Playing;
    ++mJumpCount;
}

void Playhead::SetLooping(bool isLooping, double now) {
    Settle(now);
    mIsLooping = isLooping;
}

void Playhead::SetSpeed(double speed, double now) {
    Settle(now);
    mSpeed = std::isfinite(speed) ? std::clamp(speed, 0.0, 16.0) : 1;
}

void Playhead::Settle(double now) {
    if (mState != State::Playing) return;
    const bool isPlaying = IsPlaying(now);
    mPosition = GetPosition(now);
    mSince = now;
    // The position stays at the end but isn't marked as placed, so the next `Play` begins at 0.
    if (!isPlaying) mState = State::Stopped;
}
