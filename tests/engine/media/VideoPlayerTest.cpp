#include "media/VideoPlayer.h"

#include <gtest/gtest.h>

#include "base/Background.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/MediaMemory.h"
#include "media/AudioClip.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"

namespace {

// Two seconds of 25 grey pictures each, every one brighter than the last; silence, then a tone from 1 s on.
const std::string brightening = "tests/engine/media/brightening.mp4";
constexpr float frameLength = 1 / 25.0f;

class VideoPlayerTest : public testing::Test {
protected:
    VideoPlayerTest() : player(SceneObject::Create("Video").Add<VideoPlayer>()) {}
    ~VideoPlayerTest() override { Scene::Clear(); }

    static void RunFrames(int count) {
        for (int i = 0; i < count; ++i) FrameLoop::RunFrame(frameLength);
    }
    std::vector<bool> Load(const std::string& path) {
        std::vector<bool> answers;
        player.Load(path, [&](bool isPrepared) { answers.push_back(isPrepared); });
        EXPECT_TRUE(answers.empty());
        Background::Wait();
        RunFrames(2);
        return answers;
    }
    // The number of the picture that the texture shows.
    int GetPicture() const {
        const float grey = player.GetTexture()->GetPixel(20, 20).r;
        return static_cast<int>(std::lround((grey * 255 - 16) / 4));
    }

    VideoPlayer& player;
};

TEST_F(VideoPlayerTest, IsRefusedWhileNoMemoryIsLeft) {
    auto all = MediaMemory::Take(MediaMemory::GetLeft());
    EXPECT_EQ(Load(brightening), std::vector<bool>{false});
    all.reset();
    EXPECT_EQ(Load(brightening), std::vector<bool>{true});
}

TEST_F(VideoPlayerTest, ShowsThePictureOfItsTime) {
    ASSERT_EQ(Load(brightening), std::vector<bool>{true});
    EXPECT_EQ(player.GetWidth(), 64);
    EXPECT_EQ(player.GetHeight(), 48);
    EXPECT_FLOAT_EQ(player.GetLength(), 2);
    EXPECT_FLOAT_EQ(player.GetFrameRate(), 25);
    EXPECT_TRUE(player.IsPaused());
    EXPECT_EQ(GetPicture(), 0);

    player.Play();
    RunFrames(10);
    EXPECT_NEAR(GetPicture(), 10, 1);
    player.Pause();
    RunFrames(10);
    EXPECT_NEAR(GetPicture(), 10, 1);
    for (float position : {1.5f, 0.3f, 1.0f, 0.9f, 0.0f}) {
        player.SetPosition(position);
        RunFrames(1);
        EXPECT_NEAR(GetPicture(), position * 25, 1);
    }
    player.SetPosition(1.5f);
    player.Play();
    RunFrames(20);
    EXPECT_FALSE(player.IsPlaying());
    EXPECT_FALSE(player.IsPaused());
    EXPECT_EQ(GetPicture(), 49);
    player.SetLooping(true);
    player.Play();
    RunFrames(60);
    EXPECT_NEAR(GetPicture(), 10, 1);
}

TEST_F(VideoPlayerTest, ShowsEveryPixelTheWayUpThatTheFileNotes) {
    std::string film = *Files::Read("tests/engine/media/corners.mp4");  // 44 x 24 pixels
    const std::size_t matrix = film.find("tkhd") + 44;
    const auto getCorners = [this] {  // clockwise from the upper left
        const int right = player.GetWidth() - 1;
        const int top = player.GetHeight() - 1;
        std::string colors;
        for (const auto& [x, y] : {std::pair{0, top}, {right, top}, {right, 0}, {0, 0}}) {
            const Color color = player.GetTexture()->GetPixel(x, y);
            for (const float part : {color.r, color.g, color.b, color.a}) colors += part > 0.9f ? '1' : '0';
            colors += ' ';
        }
        return colors;
    };
    struct Case {
        std::array<std::int8_t, 4> turn;
        int width;
        const char* corners;
    };
    const Case cases[] = {
        {{1, 0, 0, 1}, 44, "1001 0101 1111 0011 "},   {{0, 1, -1, 0}, 24, "0011 1001 0101 1111 "},
        {{-1, 0, 0, -1}, 44, "1111 0011 1001 0101 "}, {{0, -1, 1, 0}, 24, "0101 1111 0011 1001 "},
        {{-1, 0, 0, 1}, 44, "0101 1001 0011 1111 "},
    };
    for (const Case& each : cases) {
        for (std::size_t i = 0; i < 4; ++i) {
            const char number[] = {char(each.turn[i] >> 7), char(each.turn[i]), 0, 0};
            film.replace(matrix + (i / 2 * 3 + i % 2) * 4, 4, number, 4);
        }
        Files::Write(Folders::GetData() + "/turned.mp4", film);
        ASSERT_EQ(Load(Folders::GetData() + "/turned.mp4"), std::vector<bool>{true});
        EXPECT_EQ(player.GetWidth(), each.width);
        EXPECT_EQ(getCorners(), each.corners);
    }
}

TEST_F(VideoPlayerTest, ScalesItsTexture) {
    Load(brightening);
    player.SetPosition(1);
    RunFrames(1);
    player.SetTextureSize(32, 24);
    RunFrames(1);
    EXPECT_EQ(player.GetTexture()->GetWidth(), 32);
    EXPECT_EQ(player.GetTexture()->GetHeight(), 24);
    EXPECT_NEAR(GetPicture(), 25, 1);
    EXPECT_EQ(player.GetWidth(), 64);
}

TEST_F(VideoPlayerTest, AnswersOnceThatAFileCantBePlayed) {
    const std::string folder = Folders::GetData() + "/";
    const std::string content = *Files::Read(brightening);
    Files::Write(folder + "head.mp4", std::string_view(content).substr(0, 2000));
    Files::Write(folder + "text.mp4", "This is no video.");
    Files::Write(folder + "list.mp4", "#EXTM3U\n#EXTINF:2,\n" + brightening + "\n#EXT-X-ENDLIST\n");
    Files::Write(folder + "half.mp4", std::string_view(content).substr(0, content.size() / 2));
    for (const char* name : {"head.mp4", "text.mp4", "list.mp4", "missing.mp4"}) {
        EXPECT_EQ(Load(folder + name), std::vector<bool>{false}) << name;
        EXPECT_FALSE(player.IsPrepared());
        player.Play();
        EXPECT_FALSE(player.IsPlaying());
    }
    EXPECT_EQ(Load("assets/sounds/tap.ogg"), std::vector<bool>{false}) << "a sound without pictures";

    ASSERT_EQ(Load(folder + "half.mp4"), std::vector<bool>{true}) << "plays as far as it goes";
    player.SetPosition(1.9f);
    player.Play();
    RunFrames(5);
    EXPECT_FALSE(player.IsPlaying());
}

TEST_F(VideoPlayerTest, LateAnswersFindTheirPlayerClosedOrGone) {
    std::vector<bool> answers;
    player.Load(brightening, [&](bool isPrepared) { answers.push_back(isPrepared); });
    player.Close();
    Background::Wait();
    RunFrames(1);
    EXPECT_EQ(answers, std::vector<bool>{false});
    EXPECT_FALSE(player.IsPrepared());

    player.Load(brightening, [](bool) { FAIL() << "answered a player that is gone"; });
    player.GetObject().Destroy();
    Background::Wait();
    RunFrames(1);
}

TEST_F(VideoPlayerTest, ItsSoundCanBeTakenFromAnyPlace) {
    const auto sound = AudioClip::Stream(brightening, 2);
    ASSERT_TRUE(sound);
    EXPECT_FLOAT_EQ(sound->GetLength(), 2);
    for (float start : {0.0f, 0.5f, 0.9f}) {
        auto reader = sound->Open();
        std::vector<float> samples(22050);
        reader->Seek(static_cast<std::int64_t>(start * 22050));
        ASSERT_GT(reader->Read(samples.data(), 22050), 22050 * 9 / 10);
        const auto tone =
            std::find_if(samples.begin(), samples.end(), [](float x) { return std::abs(x) > 0.25f; });
        EXPECT_NEAR(static_cast<float>(tone - samples.begin()) / 22050, 1 - start, 0.02) << start;
    }
}

}  // namespace
