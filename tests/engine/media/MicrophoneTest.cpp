/*
 * Checks recording, first from a clip that stands in for the microphone and then from the system's
 * devices. With the clip, recording advances with the frames, and since each sample's value tells
 * its time, a test can see which moment ended up at which place. The last test ends a process
 * while another thread is still looking for devices.
 */
#include "media/Microphone.h"

#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <cstdlib>
#include <thread>

#include "base/Logging.h"
#include "media/Mixer.h"
#include "media/SoundThread.h"
#include "scene/FrameLoop.h"

namespace {

constexpr int recordingRate = 16000;

class MicrophoneTest : public testing::Test {
protected:
    MicrophoneTest() {
        // Tells the time by its samples: 0.1 per second.
        std::vector<float> samples(2 * 8000);
        // Sample 8000, at 1 second, has the value 0.1. The clip ends at 2 seconds, just below 0.2.
        for (std::size_t i = 0; i < samples.size(); ++i) samples[i] = static_cast<float>(i) / 80000;
        Microphone::SetHeard(std::make_shared<AudioClip>(1, 8000, samples));
    }
    // The clip to be heard is static state, so it would otherwise stay set for later tests.
    ~MicrophoneTest() override { Microphone::UseSystemDevices(); }

    static void RunFrames(int count) {
        for (int i = 0; i < count; ++i) FrameLoop::RunFrame(1 / 30.0f);
    }
};

TEST_F(MicrophoneTest, RecordsWhatItHearsWithTheTimeOfTheFrames) {
    ASSERT_EQ(Microphone::GetDevices().size(), 1u);
    const auto clip = Microphone::Start(Microphone::GetDevices()[0], 3, recordingRate, false);
    ASSERT_TRUE(clip);
    RunFrames(30);
    EXPECT_TRUE(Microphone::IsRecording());
    EXPECT_NEAR(static_cast<double>(Microphone::GetPosition()), recordingRate, 2);
    // Sample 8000 of the recording is at 0.5 seconds, hence 0.05, although the clip has half the
    // recording's rate.
    EXPECT_NEAR(clip->GetSamples()[recordingRate / 2], 0.05, 0.0001);
    // 91 frames in all are just over 3 seconds, so the recording ends by itself.
    RunFrames(61);
    EXPECT_FALSE(Microphone::IsRecording());
    const std::vector<float> samples = clip->GetSamples();
    ASSERT_EQ(samples.size(), 3u * recordingRate);
    EXPECT_NEAR(samples[recordingRate * 2 - 100], 0.2, 0.001);
    EXPECT_EQ(samples[recordingRate * 2 + 100], 0) << "silence after the sound";
}

TEST_F(MicrophoneTest, ALoopingRecordingBeginsAnewUntilItIsStopped) {
    const auto clip = Microphone::Start("", 1, recordingRate, true);
    RunFrames(45);
    // 1.5 seconds in a loop of 1 second put the position in the middle of the second round.
    EXPECT_NEAR(static_cast<double>(Microphone::GetPosition()), recordingRate / 2, 2);
    Microphone::Stop();
    // These frames would overwrite more samples if Stop had not ended the recording.
    RunFrames(30);
    const std::vector<float> samples = clip->GetSamples();
    // The first half holds the second round: place 0.25 was written at 1.25 seconds. The second
    // half is still from the first round, so place 0.75 has 0.075.
    EXPECT_NEAR(samples[recordingRate / 4], 0.125, 0.0001);
    EXPECT_NEAR(samples[recordingRate * 3 / 4], 0.075, 0.0001);
}

TEST_F(MicrophoneTest, RecordsNothingWithoutAMicrophoneOrLength) {
    EXPECT_FALSE(Microphone::Start("", 0, recordingRate, true));
    EXPECT_FALSE(Microphone::Start("", -1, recordingRate, true));
    Microphone::SetHeard(nullptr);
    EXPECT_TRUE(Microphone::GetDevices().empty());
    EXPECT_FALSE(Microphone::Start("", 1, recordingRate, true));
    EXPECT_FALSE(Microphone::IsRecording());
}

TEST_F(MicrophoneTest, RecordsFromTheSystemsDevices) {
    Microphone::UseSystemDevices();
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    // Devices are found and deliver sound on other threads, so this polls for up to 5 seconds and
    // runs a frame each time. The checks after it decide whether the wait succeeded.
    const auto wait = [](const std::function<bool()>& isOver) {
        for (int i = 0; i < 500 && !isOver(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            RunFrames(1);
        }
    };
    Mixer::OpenDevice();
    wait(Microphone::HasDevice);
    ASSERT_FALSE(Microphone::GetDevices().empty());
    ASSERT_TRUE(Microphone::Start(Microphone::GetDevices()[0], 5, recordingRate, false));
    wait([] { return Microphone::GetPosition() >= recordingRate / 10; });
    EXPECT_GE(Microphone::GetPosition(), recordingRate / 10);
    EXPECT_FALSE(Microphone::Start("no such device", 1, recordingRate, false));
    // The recording of 5 seconds was still running, so a start that fails ends the one before it
    // too.
    EXPECT_FALSE(Microphone::IsRecording());
    Mixer::CloseDevice();
}

std::atomic<bool> endsSlowly = false;

// Registered before all global objects, and so called after they are gone.
[[gnu::constructor(101)]] void RegisterSlowEnd() {
    // Exit handlers and the destructors of global objects run in reverse order of registration.
    // The pause therefore comes last and gives the sound thread 200 ms to go on without those
    // objects.
    std::atexit([] {
        if (endsSlowly) std::this_thread::sleep_for(std::chrono::milliseconds(200));
    });
}

TEST(MicrophoneDeathTest, MayStillBeLookedForAtTheProgramsEnd) {
    const auto endMeanwhile = [] {
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        Mixer::OpenDevice();
        SoundThread::Run([] {
            while (true) {
                Microphone::FindDevices();
                LogInfo("Still looking");
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
            }
        });
        while (!Microphone::HasDevice()) std::this_thread::yield();
        endsSlowly = true;
        std::exit(0);
    };
    // GoogleTest runs this in a child process, so neither the exit nor the changed flag reaches
    // the other tests.
    EXPECT_EXIT(endMeanwhile(), testing::ExitedWithCode(0), "");
}

}  // namespace
