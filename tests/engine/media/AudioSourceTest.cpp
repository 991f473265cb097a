/*
 * Checks how a sound source starts, pauses, ends and tells its position. Most tests open no
 * device: the position then advances with the frames, so exact times can be expected without
 * waiting. The fixture gives every test a fresh source with a silent clip of 2 seconds. The last
 * test opens a dummy device, where the position follows the real clock instead.
 */
#include "media/AudioSource.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <thread>

#include "base/Logging.h"
#include "media/Mixer.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"

namespace {

constexpr float frame = 1 / 30.0f;

class AudioSourceTest : public testing::Test {
protected:
    AudioSourceTest() : source(&SceneObject::Create("Sound").Add<AudioSource>()) {
        source->SetClip(MakeSilence(2));
    }
    // Objects belong to the scene and not to the fixture, so they are removed here, before the
    // next test creates its own.
    ~AudioSourceTest() override { Scene::Clear(); }

    static std::shared_ptr<AudioClip> MakeSilence(float seconds) {
        return std::make_shared<AudioClip>(1, 8000,
                                           std::vector<float>(static_cast<std::size_t>(8000 * seconds)));
    }
    static void RunFrames(int count) {
        for (int i = 0; i < count; ++i) FrameLoop::RunFrame(frame);
    }

    Ref<AudioSource> source;
};

TEST_F(AudioSourceTest, RunsWithTheFramesWithoutADevice) {
    source->Play();
    RunFrames(30);
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_NEAR(source->GetPosition(), 1, 0.001);
    // At half pitch 30 frames move the position by 0.5 instead of 1 second.
    source->SetPitch(0.5f);
    RunFrames(30);
    EXPECT_NEAR(source->GetPosition(), 1.5, 0.001);
    // 30 frames would just reach the end; one more makes up for rounding. An ended clip stays at
    // its length.
    RunFrames(31);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_FLOAT_EQ(source->GetPosition(), 2);
}

TEST_F(AudioSourceTest, PlaysFromTheStartOrTheChosenPosition) {
    source->Play();
    RunFrames(15);
    // Play during playback starts again from 0, but after Stop it keeps a position that was set.
    source->Play();
    EXPECT_FLOAT_EQ(source->GetPosition(), 0);
    source->Stop();
    source->SetPosition(1.5f);
    source->Play();
    EXPECT_FLOAT_EQ(source->GetPosition(), 1.5f);
    // Two seconds from 1.5 run past the end of the clip.
    RunFrames(60);
    source->Play();
    EXPECT_FLOAT_EQ(source->GetPosition(), 0) << "an ended clip starts again";
}

TEST_F(AudioSourceTest, ResumesOnlyWhatWasPaused) {
    source->Resume();
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    RunFrames(15);
    source->Pause();
    EXPECT_FALSE(source->IsPlaying());
    RunFrames(15);
    source->Resume();
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_NEAR(source->GetPosition(), 0.5, 0.001);
    source->Pause();
    // Stop also ends the pause, so the Resume after it has nothing to go on with.
    source->Stop();
    source->Resume();
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(AudioSourceTest, SettingThePositionOfAnEndedClipStartsAndLogsNothing) {
    Subscriber listener;
    int lines = 0;
    EventLogged().Add(listener, [&](const LogLine&) { ++lines; });
    source->Play();
    // 65 frames are about 2.17 seconds, enough to end the clip.
    RunFrames(65);
    for (float position : {2.0f, 1.0f, 99.0f, -1.0f}) {
        source->SetPosition(position);
        // A frame passes before the checks, so a source that had started again would show a moved
        // position.
        RunFrames(1);
        EXPECT_FALSE(source->IsPlaying());
        EXPECT_FLOAT_EQ(source->GetPosition(), std::clamp(position, 0.0f, 2.0f));
    }
    EXPECT_EQ(lines, 0);
}

TEST_F(AudioSourceTest, FallsSilentWithItsObjectAndHasCopiesOfItsOwn) {
    source->SetLooping(true);
    source->SetVolume(0.25f);
    source->Play();
    RunFrames(75);
    EXPECT_TRUE(source->IsPlaying());
    // 75 frames are 2.5 seconds, which is 0.5 into the second round of the loop.
    EXPECT_NEAR(source->GetPosition(), 0.5, 0.001);

    // The copy takes over the settings and shares the clip, but neither plays nor has the
    // original's position.
    auto& copy = *source->GetObject().Copy(nullptr).Get<AudioSource>();
    EXPECT_EQ(copy.GetClip(), source->GetClip());
    EXPECT_EQ(copy.GetVolume(), 0.25f);
    EXPECT_TRUE(copy.IsLooping());
    EXPECT_FALSE(copy.IsPlaying());
    EXPECT_FLOAT_EQ(copy.GetPosition(), 0);
    copy.GetObject().Destroy();

    source->GetObject().SetActive(false);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(AudioSourceTest, TellsItsPositionBetweenTheBuffersOfTheDevice) {
    // SDL reads this when the device is opened, so it has to be set first. The dummy driver needs
    // no sound hardware.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Mixer::OpenDevice();
    using Time = std::chrono::steady_clock;
    const auto start = Time::now();
    source->Play();
    // A second, shorter sound ends during the loop and must not disturb the position of the first.
    source->PlayOnce(MakeSilence(0.05f));
    float last = 0;
    for (int i = 0; i < 40; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        const float position = source->GetPosition();
        EXPECT_NEAR(position, std::chrono::duration<float>(Time::now() - start).count(), 0.02);
        // Each query has to give a later time than the one 5 ms before, so the position can't just
        // jump from buffer to buffer.
        EXPECT_GT(position, last);
        last = position;
    }
    source->GetObject().Destroy();  // while it sounds
    // A frame runs after the object is destroyed and before the device closes.
    FrameLoop::RunFrame(frame);
    Mixer::CloseDevice();
}

}  // namespace
