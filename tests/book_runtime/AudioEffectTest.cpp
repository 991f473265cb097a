/*
 * Plays sounds from one-page books and checks the audio source behind them together with the
 * events they raise. OpenSound subscribes to a new effect and writes its events into one string,
 * so the order of plays and stops can be compared as text. Time passes just when a test runs
 * frames.
 */
#include "BookTest.h"
#include "book_runtime/player/AudioEffect.h"
#include "media/AudioSource.h"

class AudioEffectTest : public BookTest {
protected:
    AudioEffect& OpenSound(const std::string& attributes) {
        Page& page = Open("<page><effects><effect guid='it' " + attributes + "/></effects></page>");
        AudioEffect& sound = *page.GetAudioEffect("it");
        sound.EventPlay.Add(mSubscriber, [this] { events += "play "; });
        sound.EventStop.Add(mSubscriber, [this] { events += "stop "; });
        return sound;
    }
    std::string events;

private:
    Subscriber mSubscriber;
};

TEST_F(AudioEffectTest, StartsAgainUnlessItMayNotBeInterrupted) {
    for (const bool isInterruptable : {true, false}) {
        AudioEffect& sound = OpenSound(std::string("resource='sound' interruptable='") +
                                       (isInterruptable ? "true'" : "false'"));
        const auto& source = *sound.GetObject().Get<AudioSource>();
        events.clear();
        // There is nothing to resume before the first Play, so this must not start the sound.
        sound.Resume();
        EXPECT_FALSE(sound.IsPlaying());
        sound.Play();
        Run(0.3f);
        sound.Play();
        // Starting again raises a second play without a stop in between. A sound that may not be
        // interrupted ignores the call and goes on from 0.3 s.
        EXPECT_EQ(events, isInterruptable ? "play play " : "play ");
        EXPECT_NEAR(source.GetPosition(), isInterruptable ? 0 : 0.3f, 0.06f);
        Run(sound.GetLength() + 0.2f);
        EXPECT_EQ(events, isInterruptable ? "play play stop " : "play stop ");
        Book::Instance->Reset();
    }
}

TEST_F(AudioEffectTest, FollowsAClockWithoutBeingDisturbed) {
    AudioEffect& sound = OpenSound("resource='sound' volume='0.8'");
    const auto& source = *sound.GetObject().Get<AudioSource>();
    // A clock 0.05 s ahead is too close to move the sound, so it stays at 0.5. Times outside the
    // sound end at its start or its end.
    const std::pair<float, float> moves[] = {{0.5f, 0.5f}, {0.55f, 0.5f}, {-3, 0}, {900, sound.GetLength()}};
    for (const auto& [time, position] : moves) {
        sound.SetTime(time);
        EXPECT_NEAR(source.GetPosition(), position, 0.001f) << time;
    }
    EXPECT_FALSE(sound.IsPlaying());

    sound.SetMuted(true);
    // A volume set while muted is kept and is heard once the sound is unmuted.
    sound.SetVolume(0.5f);
    EXPECT_EQ(source.GetVolume(), 0);
    sound.SetMuted(false);
    EXPECT_EQ(source.GetVolume(), 0.5f);
}

TEST_F(AudioEffectTest, IsSilentWithoutAFile) {
    AudioEffect& sound = OpenSound("resource='unknown' autoplay='true'");
    EXPECT_TRUE(sound.IsLoaded());
    sound.Play();
    sound.SetTime(3);
    EXPECT_FALSE(sound.IsPlaying());
    EXPECT_EQ(sound.GetLength(), 1);
    EXPECT_EQ(events, "");
}
