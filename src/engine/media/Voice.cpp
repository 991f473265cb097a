/*
 * Mixes a clip into the device's buffer and keeps it in step with a playhead that runs by the
 * clock. `Mix` jumps when the playhead's jump count has changed, then resamples between the last
 * four frames, which `Advance` and `Read` supply from blocks of the reader. `KeepInStep` corrects
 * small drifts by speed and large ones by a jump. The private methods rely on `Mix` holding
 * `mMutex`.
 */
#include "media/Voice.h"

#include <algorithm>
#include <cmath>

#include "base/Guard.h"

namespace {

constexpr float fadeSeconds = 0.005f;      // long enough to stop without a click
constexpr double toleratedSeconds = 0.03;  // about what a device takes at once
constexpr double longestDrift = 0.1;
constexpr double catchUp = 0.005;  // a change of pitch that nobody hears

// A cubic curve from `b` at `t` = 0 to `c` at `t` = 1. The slopes come from the neighbours, so
// that successive pieces join without a kink.
float Interpolate(float a, float b, float c, float d, float t) {
    const float slopeB = (c - a) / 2;
    const float slopeC = (d - b) / 2;
    return b + t * (slopeB + t * (3 * (c - b) - 2 * slopeB - slopeC + t * (slopeB + slopeC - 2 * (c - b))));
}

}  // namespace

void Voice::SetClip(std::shared_ptr<const AudioClip> clip) {
    std::lock_guard lock(mMutex);
    mPlayhead.SetLength(clip ? clip->GetLength() : 0);
    mClip = std::move(clip);
    mReader.reset();
    mGain = 0;
}

void Voice::SetVolume(float volume) {
    std::lock_guard lock(mMutex);
    mVolume = volume;
}

bool Voice::Mix(float* output, int frames, int rate, double now) {
    std::lock_guard lock(mMutex);
    const bool isPlaying = mPlayhead.IsPlaying(now);
    // The clock is ahead of the device: what is left still sounds.
    const bool isRunningOut = mPlayhead.IsPastEnd(now) && mClip && mNext < mClip->GetFrameCount();
    if (isPlaying && mJumpCount != mPlayhead.GetJumpCount()) JumpTo(mPlayhead.GetStart());
    // Without a reader nothing is added, but the voice still counts as playing while its clock
    // runs.
    if (!mReader) return isPlaying;

    const double drift = isPlaying ? KeepInStep(now) : 1;
    // Frames of the clip for each frame of output: 44100 / 48000 gives 0.91875 at normal speed.
    const double step = mPlayhead.GetSpeed() * mClip->GetRate() / rate * drift;
    const float gain = (isPlaying || isRunningOut) && step > 0 ? mVolume : 0;
    // At 48000 a second the gain moves by at most 1/240 a frame, so a full fade takes 240 frames.
    // A stopped voice returns true until its gain is 0.
    const float gainStep = 1 / (fadeSeconds * static_cast<float>(rate));
    for (int i = 0; i < frames; ++i) {
        for (; mFraction >= 1; --mFraction) Advance();
        mGain += std::clamp(gain - mGain, -gainStep, gainStep);
        for (std::size_t side = 0; side < 2; ++side) {
            output[2 * i + side] += mGain * Interpolate(mRecent[0][side], mRecent[1][side], mRecent[2][side],
                                                        mRecent[3][side], static_cast<float>(mFraction));
        }
        mFraction += step;
    }
    return isPlaying || isRunningOut || mGain > 0;
}

// How much faster than asked for the samples must be taken to follow the clock.
double Voice::KeepInStep(double now) {
    const double length = mPlayhead.GetLength();
    // `mNext` is one past the newest frame, and the sound lies between the second and third of
    // four, hence the 3.
    const double position = (static_cast<double>(mNext) - 3 + mFraction) / mClip->GetRate();
    double late = mPlayhead.GetPosition(now) - position;
    // In a loop of 10 seconds, clock 0.01 and position 9.96 differ by -9.95, which becomes 0.05
    // late.
    if (mPlayhead.IsLooping()) late = std::remainder(late, length);
    if (std::abs(late) > longestDrift) {
        JumpTo(mPlayhead.GetPosition(now));
        return 1;
    }
    if (std::abs(late) < toleratedSeconds) return 1;
    // A lag of 0.05 seconds is made up in about 10 seconds.
    return late > 0 ? 1 + catchUp : 1 - catchUp;
}

void Voice::JumpTo(double position) {
    if (!mReader && !RunGuarded("sound " + mClip->name, [&] { mReader = mClip->Open(); })) return;
    mNext = std::llround(position * mClip->GetRate());
    mReader->Seek(mNext);
    mBlock.clear();
    mBlockUsed = 0;
    mRecent = {};
    // Puts the wanted frame second in `mRecent`, after one of silence.
    for (int i = 0; i < 3; ++i) Advance();
    mFraction = 0;
    // A clip from its very start keeps its attack; elsewhere it fades in.
    mGain = position > 0 ? 0 : mVolume;
    // Not reached when opening fails, so the next `Mix` tries again.
    mJumpCount = mPlayhead.GetJumpCount();
}

void Voice::Advance() {
    std::copy(mRecent.begin() + 1, mRecent.end(), mRecent.begin());
    mRecent.back() = Read();
}

Voice::Frame Voice::Read() {
    const auto channels = static_cast<std::size_t>(mClip->GetChannels());
    if (mNext >= mClip->GetFrameCount()) {
        if (!mPlayhead.IsLooping()) return {};
        mNext = 0;
        mReader->Seek(0);
        mBlock.clear();
        mBlockUsed = 0;
    }
    // Counts also when the reader gives nothing, so that silence takes up time as well.
    ++mNext;
    if (mBlockUsed == mBlock.size()) {
        constexpr int blockFrames = 512;
        mBlock.resize(blockFrames * channels);
        mBlock.resize(static_cast<std::size_t>(mReader->Read(mBlock.data(), blockFrames)) * channels);
        mBlockUsed = 0;
        if (mBlock.empty()) return {};
    }
    const float* frame = &mBlock[mBlockUsed];
    mBlockUsed += channels;
    // A single channel goes to both sides; those after the second are left out.
    return {frame[0], frame[channels > 1 ? 1 : 0]};
}
