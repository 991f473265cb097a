#include "media/Voice.h"

#include <gtest/gtest.h>

namespace {

constexpr int deviceRate = 48000;
constexpr int deviceFrames = 1024;

// A sound whose samples tell their own time, and a device that plays it.
class VoiceTest : public testing::Test {
protected:
    static constexpr float length = 30;

    VoiceTest() {
        constexpr int rate = 22050;
        std::vector<float> samples(static_cast<std::size_t>(length) * rate);
        for (std::size_t i = 0; i < samples.size(); ++i) samples[i] = static_cast<float>(i) / (length * rate);
        voice.SetClip(std::make_shared<AudioClip>(1, rate, std::move(samples)));
    }

    // Lets the device take sound for that long by the clock; `speed` is that of its own, wrong clock.
    void Run(double seconds, double speed = 1) {
        for (const double end = now + seconds; now < end; now += deviceFrames / (deviceRate * speed)) {
            output.assign(2 * deviceFrames, 0);
            isSounding = voice.Mix(output.data(), deviceFrames, deviceRate, now);
        }
    }
    float GetHeard() const { return output.back() * length; }
    float GetPosition() {
        return static_cast<float>(voice.WithPlayhead([&](Playhead& head) { return head.GetPosition(now); }));
    }

    Voice voice;
    double now = 1000;
    bool isSounding = false;
    std::vector<float> output;
};

TEST_F(VoiceTest, IsHeardWhereItsPlayheadIs) {
    voice.WithPlayhead([&](Playhead& head) { head.Play(now); });
    Run(2);
    EXPECT_NEAR(GetHeard(), GetPosition(), 0.04);
    voice.WithPlayhead([&](Playhead& head) { head.SetPosition(20, now); });
    Run(1);
    EXPECT_NEAR(GetHeard(), 21, 0.04);
    voice.WithPlayhead([&](Playhead& head) { head.SetSpeed(2, now); });
    Run(2);
    EXPECT_NEAR(GetHeard(), GetPosition(), 0.04);
    EXPECT_NEAR(GetPosition(), 25, 0.04);
}

TEST_F(VoiceTest, FollowsTheClockAndNotTheDevice) {
    for (const double speed : {0.996, 1.004}) {
        voice.WithPlayhead([&](Playhead& head) { head.Play(now); });
        Run(25, speed);
        EXPECT_NEAR(GetPosition(), 25, 0.03);
        EXPECT_NEAR(GetHeard(), GetPosition(), 0.05) << speed;
    }
    now += 3;  // the device had stopped
    Run(0.1);
    EXPECT_NEAR(GetHeard(), GetPosition(), 0.05);
}

TEST_F(VoiceTest, FallsSilentWithoutAClickAndGoesOnWhereItWas) {
    voice.WithPlayhead([&](Playhead& head) {
        head.SetPosition(15, now);
        head.Play(now);
    });
    Run(0.5);
    voice.WithPlayhead([&](Playhead& head) { head.Pause(now); });
    const float last = output.back();
    Run(0.01);
    EXPECT_NEAR(output.front(), last, 0.01);
    EXPECT_EQ(output.back(), 0);
    Run(0.1);
    EXPECT_FALSE(isSounding);
    voice.WithPlayhead([&](Playhead& head) { head.Resume(now); });
    Run(0.1);
    EXPECT_NEAR(GetHeard(), 15.6, 0.05);
}

TEST_F(VoiceTest, SoundsToItsLastSampleOrBeginsAnew) {
    voice.WithPlayhead([&](Playhead& head) {
        head.SetPosition(length - 0.5, now);
        head.Play(now);
    });
    float loudest = 0;
    do {
        Run(0.01);
        loudest = std::max(loudest, *std::max_element(output.begin(), output.end()));
    } while (isSounding);
    EXPECT_GT(loudest, 0.999);

    voice.WithPlayhead([&](Playhead& head) {
        head.SetLooping(true, now);
        head.SetPosition(length - 0.5, now);
        head.Play(now);
    });
    Run(1.5);
    EXPECT_NEAR(GetPosition(), 1, 0.03);
    EXPECT_NEAR(GetHeard(), GetPosition(), 0.05);
}

}  // namespace
