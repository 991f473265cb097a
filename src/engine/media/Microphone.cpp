/*
 * Once a frame, `Record` takes what an input has heard and copies it into the clip of the one
 * recording there can be. The input is either a real device, which the sound thread opens and
 * closes and SDL's callback fills, or a given sound that plays by the time of the frames. `Start`
 * chooses between them and `Stop` drops the recording together with its input. Two mutexes guard
 * what crosses threads: the samples of a device and the list of devices found.
 */
#include "media/Microphone.h"

#include <SDL.h>

#include <atomic>
#include <mutex>

#include "base/Clock.h"
#include "base/Logging.h"
#include "media/SoundThread.h"
#include "media/Voice.h"
#include "scene/FrameLoop.h"

namespace {

// Where the samples of a recording come from.
class Input {
public:
    virtual ~Input() = default;
    virtual std::vector<float> Take() = 0;  // what was heard since the last call
    virtual bool IsLost() const { return false; }
};

// A device that is opened, read and closed by other threads.
class RecordingDevice {
public:
    // On the sound thread
    void Open(const std::string& name, int rate) {
        // The recording may have ended while this call still waited for its turn; then nothing is
        // opened, and `Close` finds no device.
        if (mIsClosed) return;
        SDL_AudioSpec wanted{};
        wanted.freq = rate;
        wanted.format = AUDIO_F32SYS;
        wanted.channels = 1;
        wanted.samples = 512;
        // SDL calls this on a thread of its own and gives the size in bytes: 2048 of them are 512
        // samples.
        wanted.callback = [](void* self, Uint8* heard, int size) {
            static_cast<RecordingDevice*>(self)->Hear(reinterpret_cast<const float*>(heard),
                                                      static_cast<std::size_t>(size) / sizeof(float));
        };
        wanted.userdata = this;
        // The last 0 allows no deviation from `wanted`, so SDL converts what the device gives to
        // mono floats at this rate. A null name asks for the default device.
        mDevice = SDL_OpenAudioDevice(name.empty() ? nullptr : name.c_str(), 1, &wanted, nullptr, 0);
        if (mDevice) return SDL_PauseAudioDevice(mDevice, 0);
        mIsLost = true;
        LogError("Microphone " + name + ": " + SDL_GetError());
    }
    // Runs behind `Open` on the same thread, so it sees the device that was opened there.
    void Close() {
        if (mDevice) SDL_CloseAudioDevice(mDevice);
    }

    void Abandon() { mIsClosed = true; }
    bool IsLost() const { return mIsLost; }
    std::vector<float> Take() {
        std::lock_guard lock(mMutex);
        return std::exchange(mSamples, {});
    }

private:
    void Hear(const float* samples, std::size_t count) {
        if (SDL_GetAudioDeviceStatus(mDevice) == SDL_AUDIO_STOPPED) mIsLost = true;  // and hears silence
        std::lock_guard lock(mMutex);
        mSamples.insert(mSamples.end(), samples, samples + count);
    }

    SDL_AudioDeviceID mDevice = 0;
    std::atomic<bool> mIsClosed = false;
    std::atomic<bool> mIsLost = false;
    std::mutex mMutex;
    std::vector<float> mSamples;
};

// Each queued call shares the device, which so lives until the last of them has run, even if the
// sound thread is held up long after this input is gone.
class SystemInput : public Input {
public:
    SystemInput(const std::string& name, int rate) {
        SoundThread::Run([device = mDevice, name, rate] { device->Open(name, rate); });
    }
    ~SystemInput() override {
        mDevice->Abandon();
        SoundThread::Run([device = mDevice] { device->Close(); });
    }

    std::vector<float> Take() override {
        std::vector<float> samples = mDevice->Take();
        if (!samples.empty()) mLastHeard = Clock::GetRealTime();
        return samples;
    }
    bool IsLost() const override {
        constexpr double patience = 3;  // a headset without a cable takes a while to switch
        return mDevice->IsLost() || Clock::GetRealTime() > mLastHeard + patience;
    }

private:
    const std::shared_ptr<RecordingDevice> mDevice = std::make_shared<RecordingDevice>();
    // Counts from the construction, so a device that takes more than three seconds to open and
    // deliver is lost as well.
    double mLastHeard = Clock::GetRealTime();
};

class SoundInput : public Input {
public:
    SoundInput(std::shared_ptr<AudioClip> sound, int rate) : mRate(rate) {
        mVoice.SetClip(std::move(sound));
        // Starts at 0 because `mTime`, the clock of this playhead, does too.
        mVoice.WithPlayhead([](Playhead& playhead) { playhead.Play(0); });
    }

    std::vector<float> Take() override {
        const double start = mTime;
        mTime += Clock::GetDelta();
        // Rounds both ends of the frame instead of its length, so that errors don't add up. At a
        // rate of 100, frames of 0.016 s end at 1.6, 3.2 and 4.8, which gives 2, 1 and 2 samples;
        // rounding each length would give 6 instead of 5.
        const auto count =
            static_cast<std::size_t>(std::llround(mTime * mRate) - std::llround(start * mRate));
        std::vector<float> both(count * 2);
        mVoice.Mix(both.data(), static_cast<int>(count), mRate, start);
        std::vector<float> samples(count);
        // The voice mixes two interleaved channels; their mean is the one that is recorded.
        for (std::size_t i = 0; i < count; ++i) samples[i] = (both[2 * i] + both[2 * i + 1]) / 2;
        return samples;
    }

private:
    Voice mVoice;
    int mRate;
    double mTime = 0;
};

struct Recording {
    std::unique_ptr<Input> input;
    std::shared_ptr<AudioClip> clip;
    bool isLooping = false;
    // Stays below the clip's length between frames, which `Record` relies on when it subtracts.
    std::int64_t position = 0;
};

std::optional<Recording> recording;
auto permission = Microphone::Permission::Granted;
// Decides both which list of names `GetDevices` gives and which kind of input `Start` makes.
bool hasSystemDevices = true;
std::shared_ptr<AudioClip> heard;
std::vector<std::string> hearingDevices{"Microphone"};
std::mutex foundMutex;
auto& foundDevices = *new std::vector<std::string>;  // outlives the program's end, as the sound thread does

void Record() {
    if (!recording) return;
    // Comes before `IsLost`, since it notes when something was last heard: after a frame of four
    // seconds, samples that wait here keep the recording alive.
    std::vector<float> samples = recording->input->Take();
    if (recording->input->IsLost()) {
        LogWarning("The microphone is lost");
        return Microphone::Stop();
    }
    const std::int64_t length = recording->clip->GetFrameCount();
    // Splits what reaches past the clip's end. With a length of 100, a position of 90 and 25
    // samples, 10 fill the clip; a looping recording writes the other 15 from its start, another
    // one drops them.
    for (std::size_t used = 0; used < samples.size();) {
        const auto part = std::min<std::size_t>(samples.size() - used, length - recording->position);
        recording->clip->SetSamples(recording->position, {samples.data() + used, part});
        used += part;
        recording->position += static_cast<std::int64_t>(part);
        if (recording->position < length) continue;
        // Has to return at once, as `Stop` destroys the recording that this loop uses.
        if (!recording->isLooping) return Microphone::Stop();
        recording->position = 0;
    }
}

std::string FindDefaultDevice() {
    char* name = nullptr;
    SDL_AudioSpec spec;
    SDL_GetDefaultAudioInfo(&name, &spec, 1);  // which not every sound system tells
    const std::string found = name ? name : "";
    // SDL allocates the name and leaves freeing it to the caller.
    SDL_free(name);
    return found;
}

const FrameLoop::Registration recorder(FrameStep::Recording, Record);

}  // namespace

bool Microphone::IsPermitted() { return permission == Permission::Granted; }

void Microphone::AskPermission(const std::function<void(bool)>& answer) {
    // `WillRefuse` stays as it is, so later questions are refused too. The answer comes before
    // this returns.
    if (permission == Permission::WillGrant) permission = Permission::Granted;
    answer(IsPermitted());
}

void Microphone::SetPermission(Permission newPermission) { permission = newPermission; }

void Microphone::FindDevices() {
    std::vector<std::string> names;
    for (int i = 0; i < SDL_GetNumAudioDevices(1); ++i) {
        if (const char* name = SDL_GetAudioDeviceName(i, 1)) names.emplace_back(name);
    }
    // The others keep their order: A, B, C with C as the default becomes C, A, B.
    std::ranges::stable_partition(names, [first = FindDefaultDevice()](auto& name) { return name == first; });
    // Locked only for the exchange, so `GetDevices` doesn't wait for SDL's calls above.
    std::lock_guard lock(foundMutex);
    foundDevices = std::move(names);
}

std::vector<std::string> Microphone::GetDevices() {
    if (!hasSystemDevices) return heard ? hearingDevices : std::vector<std::string>();
    std::lock_guard lock(foundMutex);
    return foundDevices;
}

bool Microphone::HasDevice() { return !GetDevices().empty(); }

std::shared_ptr<AudioClip> Microphone::Start(const std::string& device, float seconds, int rate,
                                             bool isLooping) {
    // Comes first, so even a start that fails below ends the recording under way.
    Stop();
    // A negative or NaN length becomes 0 frames and gives no clip; 2.5 s at 16000 are 40000
    // frames.
    const auto frames = static_cast<std::size_t>(std::max(0.0f, seconds) * static_cast<float>(rate));
    const auto devices = GetDevices();
    if (frames == 0 || devices.empty()) return nullptr;
    if (!device.empty() && std::ranges::find(devices, device) == devices.end()) {
        LogWarning("There is no microphone " + device);
        return nullptr;
    }
    std::unique_ptr<Input> input;
    if (hasSystemDevices)
        input = std::make_unique<SystemInput>(device, rate);
    else
        input = std::make_unique<SoundInput>(heard, rate);
    auto clip = std::make_shared<AudioClip>(1, rate, std::vector<float>(frames));
    recording = Recording{std::move(input), clip, isLooping};
    return clip;
}

// Destroys the input, which queues the closing of a system device. The clip lives on with its
// other owners.
void Microphone::Stop() { recording.reset(); }
bool Microphone::IsRecording() { return recording.has_value(); }
std::int64_t Microphone::GetPosition() { return recording ? recording->position : 0; }

void Microphone::SetHeard(std::shared_ptr<AudioClip> sound) {
    Stop();
    hasSystemDevices = false;
    heard = std::move(sound);
}

void Microphone::SetDeviceNames(std::vector<std::string> names) { hearingDevices = std::move(names); }

void Microphone::UseSystemDevices() {
    Stop();
    hasSystemDevices = true;
}
