/*
 * Checks that sounds are read with the right length, rate and samples, whatever their format and
 * whether they are held in memory or not. Most tests write a file with half a second of silence
 * before a tone, read it back and look for the moment the tone begins, which shows shifted or lost
 * samples even after lossy compression. Others cover loading in the background, writing WAV data,
 * added silence and MP3 files that state no length.
 */
#include "media/AudioClip.h"

#include <gtest/gtest.h>
#include <sndfile.h>

#include "SilentMp3.h"
#include "base/Background.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Logging.h"
#include "base/MediaMemory.h"

namespace {

constexpr int rate = 22050;
constexpr float silence = 0.5f;  // seconds before the tone begins

// Silence, then a tone.
std::vector<float> MakeTone(float seconds) {
    std::vector<float> samples(static_cast<std::size_t>(seconds * rate));
    // The tone starts at sample 11025. Its step of 0.2 radians per sample makes about 700 Hz at
    // this rate.
    for (auto i = static_cast<std::size_t>(silence * rate); i < samples.size(); ++i) {
        samples[i] = 0.5f * std::sin(static_cast<float>(i) * 0.2f);
    }
    return samples;
}

std::string WriteSound(const std::string& name, int format, float seconds) {
    Files::CreateFolder(Folders::GetData());
    const std::string path = Folders::GetData() + "/" + name;
    // The fields in use are the rate, one channel and the format; the library fills in the others.
    SF_INFO info{0, rate, 1, format, 0, 0};
    SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
    const std::vector<float> tone = MakeTone(seconds);
    EXPECT_EQ(sf_write_float(file, tone.data(), static_cast<sf_count_t>(tone.size())),
              static_cast<sf_count_t>(tone.size()));
    // Closing writes out what is still buffered, so the path can be read after this.
    sf_close(file);
    return path;
}

// Returns the time in seconds of the first sample above half the tone's loudness, which keeps the
// noise of lossy formats from counting. Without a tone the result is the length of all samples.
float FindTone(const std::vector<float>& samples) {
    const auto first =
        std::find_if(samples.begin(), samples.end(), [](float x) { return std::abs(x) > 0.25f; });
    return static_cast<float>(first - samples.begin()) / rate;
}

// Collects logged lines for as long as it lives.
struct LogCatcher : Subscriber {
    std::string text;
    LogCatcher() {
        EventLogged().Add(*this, [this](const LogLine& line) { text += line.text + "\n"; });
    }
};

TEST(SoundMemoryTest, ALongSoundThatStatesNoLengthStaysCompressed) {
    const std::string path = WriteSound("endless.flac", SF_FORMAT_FLAC | SF_FORMAT_PCM_16, 40);
    std::string file = *Files::Read(path);
    // In a FLAC file these are the low 32 bits of the total, and 0 means unknown. The 882000
    // samples of 40 seconds fit into them, so the whole total becomes 0.
    file.replace(22, 4, 4, '\0');  // its count of samples
    Files::Write(path, file);
    const std::size_t left = MediaMemory::GetLeft();
    const auto clip = AudioClip::Read(path);
    ASSERT_TRUE(clip);
    // As the header no longer tells the length, it has to come from the sound itself.
    EXPECT_FLOAT_EQ(clip->GetLength(), 40);
    // The memory taken equals the size of the file, so the clip holds the compressed bytes and not
    // its samples. The clip has to be alive here.
    EXPECT_EQ(left - MediaMemory::GetLeft(), file.size());
}

TEST(SoundMemoryTest, WithoutMemoryASoundPlaysFromTheDisk) {
    // Must be kept to the end of the test, so that no memory is free while the clip is read and
    // played.
    const auto all = MediaMemory::Take(MediaMemory::GetLeft());
    const auto clip = AudioClip::Read(WriteSound("short.wav", SF_FORMAT_WAV | SF_FORMAT_PCM_16, 1));
    ASSERT_TRUE(clip);
    EXPECT_NEAR(FindTone(clip->GetSamples()), silence, 0.01);
}

struct SoundFile {
    const char* name;
    int format;
    float seconds;
};

class SoundFileTest : public testing::TestWithParam<SoundFile> {};

TEST_P(SoundFileTest, IsReadWholeCutOffAndFromAnyPlace) {
    const auto& [name, format, seconds] = GetParam();
    const std::string path = WriteSound(name, format, seconds);
    auto clip = AudioClip::Read(path);
    ASSERT_TRUE(clip);
    EXPECT_EQ(clip->GetRate(), rate);
    EXPECT_EQ(clip->GetChannels(), 1);
    EXPECT_NEAR(clip->GetLength(), seconds, 0.06);  // MP3 fills up its last frame
    // 0.005 seconds are about 110 samples, so a decoder's delay that isn't removed would show.
    EXPECT_NEAR(FindTone(clip->GetSamples()), silence, 0.005);

    auto reader = clip->Open();
    std::vector<float> block(rate / 2);
    // Seeks to 0.4 seconds, about sample 8820. The tone begins at 11025, 2205 samples or 0.1
    // seconds into the block.
    reader->Seek(static_cast<std::int64_t>(rate * (silence - 0.1f)));
    ASSERT_EQ(reader->Read(block.data(), rate / 2), rate / 2);
    EXPECT_NEAR(FindTone(block), 0.1, 0.005);

    if (seconds < 5) return;  // may be a single page, of which nothing is left when it is cut
    const std::string content = *Files::Read(path);
    // Two thirds of 12 seconds leave about 8, so the tone's start is still in the file, while a
    // WAV header now promises more than follows.
    Files::Write(path, std::string_view(content).substr(0, content.size() * 2 / 3));
    clip = AudioClip::Read(path);
    ASSERT_TRUE(clip);
    EXPECT_NEAR(FindTone(clip->GetSamples()), silence, 0.005);
}

INSTANTIATE_TEST_SUITE_P(Formats, SoundFileTest,
                         testing::Values(SoundFile{"short.wav", SF_FORMAT_WAV | SF_FORMAT_PCM_16, 2},
                                         SoundFile{"short.ogg", SF_FORMAT_OGG | SF_FORMAT_VORBIS, 2},
                                         SoundFile{"short.mp3", SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III, 2},
                                         SoundFile{"long.wav", SF_FORMAT_WAV | SF_FORMAT_PCM_16, 12},
                                         SoundFile{"long.ogg", SF_FORMAT_OGG | SF_FORMAT_VORBIS, 12},
                                         SoundFile{"long.mp3", SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III,
                                                   12}),
                         [](const auto& info) {
                             std::string name = info.param.name;
                             // GoogleTest allows no dots in the names of parameterized tests.
                             std::replace(name.begin(), name.end(), '.', '_');
                             return name;
                         });

TEST(AudioClipTest, AnswersOnceAlsoWhenAFileIsNoSoundAndNeverADestroyedOwner) {
    const std::string folder = Folders::GetData() + "/";
    Files::Write(folder + "text.ogg", "This is no sound.");
    Files::Write(folder + "empty.mp3", "");
    const std::string good = WriteSound("good.ogg", SF_FORMAT_OGG | SF_FORMAT_VORBIS, 1);

    LogCatcher log;
    Subscriber owner;
    std::map<std::string, std::vector<bool>> answers;
    for (const std::string& path :
         {folder + "text.ogg", folder + "empty.mp3", folder + "missing.wav", good}) {
        // The path is captured by value because the answer comes after the loop is over.
        AudioClip::Load(owner, path, [&, path](auto clip) { answers[path].push_back(clip != nullptr); });
    }
    auto leaving = std::make_unique<Subscriber>();
    AudioClip::Load(*leaving, good, [](auto) { FAIL() << "answered an owner that is gone"; });
    leaving.reset();
    // Loading must not answer from within the call, not even for a file that is missing.
    EXPECT_TRUE(answers.empty());

    Background::Wait();
    Background::DeliverAnswers();
    // A second delivery would bring a repeated answer to light; each list below must hold exactly
    // one.
    Background::DeliverAnswers();
    const std::vector<bool> failed{false};
    EXPECT_EQ(answers[folder + "text.ogg"], failed);
    EXPECT_EQ(answers[folder + "empty.mp3"], failed);
    EXPECT_EQ(answers[folder + "missing.wav"], failed);
    EXPECT_EQ(answers[good], std::vector<bool>{true});
    LogInfo("");  // lets the lines of other threads through
    for (const char* name : {"text.ogg", "empty.mp3", "missing.wav"}) {
        EXPECT_NE(log.text.find(name), std::string::npos) << log.text;
    }
}

TEST(AudioClipTest, WritesWavAndTakesItBack) {
    // Three frames of two channels, with values beyond 1 and -1 that have to be clamped.
    const AudioClip clip(2, 16000, {0, 1, -1, 0.5f, 2, -2});
    const std::vector<std::uint8_t> wav = clip.ToWav();
    const std::string path = Folders::GetData() + "/recording.wav";
    Files::Write(path, {reinterpret_cast<const char*>(wav.data()), wav.size()});

    const auto read = AudioClip::Read(path);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->GetRate(), 16000);
    EXPECT_EQ(read->GetChannels(), 2);
    std::vector<int> samples;
    // Reading divides the 16-bit values by 32768, so this brings back the integers in the file.
    // Writing multiplies by 32767 and cuts off the fraction: 0.5 gives 16383.
    for (float sample : read->GetSamples()) samples.push_back(static_cast<int>(std::lround(sample * 32768)));
    EXPECT_EQ(samples, (std::vector<int>{0, 32767, -32767, 16383, 32767, -32767}));
}

TEST(AudioClipTest, SilenceCanFollowASound) {
    const AudioClip clip(1, 100, std::vector<float>(100, 0.5f));
    // Adds 2 seconds, or 200 samples at this rate, to a new clip; the last check shows that the
    // first one keeps its length.
    const auto longer = clip.WithSilence(2);
    EXPECT_FLOAT_EQ(longer->GetLength(), 3);
    const std::vector<float> samples = longer->GetSamples();
    ASSERT_EQ(samples.size(), 300u);
    EXPECT_FLOAT_EQ(samples[99], 0.5f);
    EXPECT_FLOAT_EQ(samples[100], 0);
    EXPECT_FLOAT_EQ(clip.GetLength(), 1);
}

}  // namespace

TEST(Mp3WithoutLength, IsAsLongAsItsSoundAndPlaysToItsEnd) {
    std::string tag = "TAGA story";
    // An ID3v1 tag is a block of 128 bytes at the end of the file that starts with "TAG". It is no
    // sound and must not add to the length.
    tag.resize(128);
    // In the variable file a length guessed from the file size and one frame's bit rate would be
    // wrong.
    const std::pair<const char*, std::string> files[] = {{"slow", MakeSilentMp3(120, 64, 64)},
                                                         {"tagged", MakeSilentMp3(120, 128, 128) + tag},
                                                         {"variable", MakeSilentMp3(120, 32, 320)}};
    for (const auto& [name, content] : files) {
        SCOPED_TRACE(name);
        const std::string path = Folders::GetData() + "/" + name + ".mp3";
        Files::Write(path, content);
        const auto clip = AudioClip::Read(path);
        ASSERT_TRUE(clip);
        EXPECT_NEAR(clip->GetLength(), 120, 0.1);

        const auto reader = clip->Open();
        std::vector<float> samples(2 * 48000);
        reader->Seek(119 * 48000);
        // From second 119 about one of the two requested seconds is left, so the reader has to
        // reach the real end and stop there.
        EXPECT_NEAR(reader->Read(samples.data(), 2 * 48000), 48000, 4800);
    }
}
