/*
 * Lets voice games record a made-up tone instead of a real device, and waits for their requests in
 * real time.
 */
#pragma once

#include <chrono>
#include <thread>

#include "games/common/GameTest.h"
#include "games/common/SpeechSettings.h"
#include "media/Microphone.h"
#include "net/HttpClient.h"

// Games that record, with a microphone that hears a tone.
class VoiceTest : public GameTest {
protected:
    VoiceTest() { PlugInMicrophone(); }
    ~VoiceTest() override {
        // The games go first, while their microphone is still there. Microphone and settings are
        // shared by the whole program and would otherwise reach the next test.
        Scene::Clear();
        Microphone::UseSystemDevices();
        SpeechSettings::Get() = {};
    }

    static void PlugInMicrophone() {
        // 40 seconds at 8000 samples a second. A period of 16 samples makes a square wave of 500
        // Hz.
        std::vector<float> samples(40 * 8000);
        for (std::size_t i = 0; i < samples.size(); ++i) samples[i] = i % 16 < 8 ? 0.5f : -0.5f;
        Microphone::SetHeard(std::make_shared<AudioClip>(1, 8000, std::move(samples)));
    }
    static void UnplugMicrophone() { Microphone::SetHeard(nullptr); }

    static void WaitForAnswers() {
        while (HttpClient::IsBusy()) {
            RunFrames(1);
            // The answer comes in real time, which frames with a fixed step don't wait for.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
};
