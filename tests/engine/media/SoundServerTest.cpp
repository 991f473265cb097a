#include <gtest/gtest.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>

#include <chrono>
#include <cstdlib>
#include <thread>

#include "base/Files.h"
#include "media/AudioSource.h"
#include "media/Microphone.h"
#include "media/Mixer.h"
#include "media/SoundThread.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"

namespace {

bool hasLostServer = false;

// A sound server of the test's own, with two microphones: one hears nothing, and the other, which is the
// desktop's choice, all that is played.
class SoundServerTest : public testing::Test {
protected:
    SoundServerTest() {
        const std::string folder = std::getenv("TEST_TMPDIR");
        const std::string socket = folder + "/sound";
        Files::Write(script,
                     "load-module module-null-sink sink_name=room norewinds=1"
                     "\nload-module module-null-sink sink_name=void"
                     "\nload-module module-remap-source source_name=deaf master=void.monitor"
                     "\nload-module module-remap-source source_name=hearing master=room.monitor "
                     "source_properties=device.description=Hearing"
                     "\nset-default-sink room\nset-default-source hearing"
                     "\nload-module module-native-protocol-unix auth-anonymous=1 socket=" +
                         socket + "\n");
        setenv("PULSE_SERVER", ("unix:" + socket).c_str(), 1);
        setenv("PULSE_RUNTIME_PATH", folder.c_str(), 1);
        setenv("HOME", folder.c_str(), 1);
        unsetenv("SDL_AUDIODRIVER");
    }
    ~SoundServerTest() override {
        Scene::Clear();
        Mixer::CloseDevice();
        StopServer();
    }

    void StartServer() {
        std::vector<const char*> words{
            "pulseaudio", "-n", "--exit-idle-time=-1", "--use-pid-file=no", "-F", script.c_str(), nullptr};
        ASSERT_EQ(
            posix_spawnp(&server, words[0], nullptr, nullptr, const_cast<char**>(words.data()), environ), 0);
    }
    void StopServer() {
        if (!server) return;
        hasLostServer = true;
        kill(server, SIGTERM);
        waitpid(std::exchange(server, 0), nullptr, 0);
    }

    // Frames of their real length, until it is so or the time is over.
    static bool IsSoWithin(double seconds, const std::function<bool()>& isSo) {
        for (int frame = 0; frame < seconds * 30 && !isSo(); ++frame) {
            std::this_thread::sleep_for(std::chrono::milliseconds(33));
            FrameLoop::RunFrame(1 / 30.0f);
        }
        return isSo();
    }

    static bool IsToneHeard() {
        constexpr double patience = 10;  // for a busy machine
        if (!IsSoWithin(patience, Microphone::HasDevice)) return false;
        EXPECT_EQ(Microphone::GetDevices().front(), "Hearing");
        const auto clip = Microphone::Start(Microphone::GetDevices().front(), 30, 8000, false);
        return clip && IsSoWithin(patience, [&] { return std::ranges::max(clip->GetSamples()) > 0.2f; });
    }

    const std::string script = std::string(std::getenv("TEST_TMPDIR")) + "/server.pa";
    pid_t server = 0;
};

TEST_F(SoundServerTest, IsUsedWhenItComesLateAndWhenItWasStartedAnew) {
    std::vector<float> samples(8000);
    for (std::size_t i = 0; i < samples.size(); ++i) samples[i] = i % 16 < 8 ? 0.5f : -0.5f;
    auto& source = SceneObject::Create("Sound").Add<AudioSource>();
    source.SetClip(std::make_shared<AudioClip>(1, 8000, samples));
    source.SetLooping(true);

    Mixer::OpenDevice();
    source.Play();
    ASSERT_TRUE(SoundThread::IsIdle(10)) << "the server comes after the first look for it";
    StartServer();
    EXPECT_TRUE(IsToneHeard());
    StopServer();
    EXPECT_TRUE(IsSoWithin(10, [] { return !Microphone::IsRecording() && !Microphone::HasDevice(); }))
        << "its microphones go with it";
    StartServer();
    EXPECT_TRUE(IsToneHeard());
}

// Nothing waits for a server that has stopped answering: not the start, a recording or the end.
TEST_F(SoundServerTest, HoldsUpNothingWhenItStopsAnswering) {
    const auto measure = [](const std::function<void()>& call) {
        const auto start = std::chrono::steady_clock::now();
        call();
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    };
    StartServer();
    Mixer::OpenDevice();
    ASSERT_TRUE(IsSoWithin(10, Microphone::HasDevice));
    kill(server, SIGSTOP);
    EXPECT_LT(measure([] { Microphone::Start("", 30, 8000, false); }), 1);
    EXPECT_TRUE(IsSoWithin(10, [] { return !Microphone::IsRecording(); })) << "it hears nothing";
    EXPECT_LT(measure([] { Mixer::CloseDevice(); }), 3);
    EXPECT_LT(measure([] { Mixer::OpenDevice(); }), 1);
    EXPECT_LT(measure([] { Mixer::CloseDevice(); }), 3);
    kill(server, SIGCONT);
    Mixer::OpenDevice();
    EXPECT_TRUE(IsSoWithin(10, Microphone::HasDevice)) << "and is used again once it answers";
}

}  // namespace

// The libraries keep a little of every server that they have lost.
extern "C" int __lsan_is_turned_off() { return hasLostServer; }
