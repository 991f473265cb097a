#pragma once

#include <array>
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

#include "media/AudioClip.h"
#include "media/Playhead.h"

// One playing of a clip. Its playhead runs by the clock alone; the sound device takes the samples from there
// and is kept in step with it.
class Voice {
public:
    // Calls `use` with the playhead, which the device's thread reads, too.
    template <class Use>
    auto WithPlayhead(Use&& use) {
        std::lock_guard lock(mMutex);
        return std::invoke(use, mPlayhead);
    }
    void SetClip(std::shared_ptr<const AudioClip> clip);
    void SetVolume(float volume);

    // For the device: adds the sound to `output`, left and right in turn. False once there is no more to
    // come.
    bool Mix(float* output, int frames, int rate, double now);

private:
    using Frame = std::array<float, 2>;

    void JumpTo(double position);
    double KeepInStep(double now);
    void Advance();
    Frame Read();

    std::mutex mMutex;
    std::shared_ptr<const AudioClip> mClip;
    Playhead mPlayhead;
    float mVolume = 1;

    // What the device has taken so far
    std::unique_ptr<SoundReader> mReader;
    std::vector<float> mBlock;
    std::size_t mBlockUsed = 0;
    std::int64_t mNext = 0;          // frame of the clip that is read next
    std::array<Frame, 4> mRecent{};  // sounds between the second and the third
    double mFraction = 0;
    float mGain = 0;
    int mJumpCount = 0;
};
