/*
 * Tests the reading of pictures that come from outside: which are refused, how far they shrink for
 * the size at which they are shown, and how they give way when media memory runs short. Each test
 * that needs a good picture writes it to a temporary file first.
 */
#include "draw/OutsidePictures.h"

#include <gtest/gtest.h>

#include "base/MediaMemory.h"
#include "draw/Pictures.h"

namespace {

// 200 by 100: red above, unseen green below.
std::string WriteFlag() {
    Texture flag(200, 100, std::vector<std::uint8_t>(200 * 100 * 4));
    for (int y = 0; y < 100; ++y) {
        // The green has alpha 0, so it must not show up when the picture is shrunk.
        for (int x = 0; x < 200; ++x) flag.SetPixel(x, y, y < 50 ? Color{0, 1, 0, 0} : Color{1, 0, 0, 1});
    }
    const std::string path = testing::TempDir() + "flag.png";
    Pictures::WritePng(flag, path);
    return path;
}

TEST(OutsidePicturesTest, AreNeverDrawingsOrHuge) {
    for (const std::string name : {"drawing.svg", "huge.png", "cut.png", "missing.png"}) {
        EXPECT_FALSE(OutsidePictures::Read("tests/engine/draw/pictures/" + name)) << name;
    }
}

TEST(OutsidePicturesTest, AreKeptNoLargerThanShown) {
    const std::string path = WriteFlag();
    // A larger box doesn't enlarge the picture.
    EXPECT_EQ(OutsidePictures::Read(path, {900, 900})->GetWidth(), 200);
    const auto small = OutsidePictures::Read(path, {30, 30});
    // The picture covers the box rather than fitting inside: 30 / 100 = 0.3, and 200 * 0.3 = 60.
    EXPECT_EQ(small->GetRect(), (Rect{0, 0, 60, 30}));
    EXPECT_NEAR(small->GetPixel(59, 29).r, 1, 0.01);
    EXPECT_NEAR(small->GetPixel(59, 29).a, 1, 0.01);
    EXPECT_NEAR(small->GetPixel(0, 0).a, 0, 0.01);

    Pictures::WritePng(Texture(800, 800, std::vector<std::uint8_t>(800 * 800 * 4, 255)), path);
    const auto speck = OutsidePictures::Read(path, {1, 1});
    EXPECT_NEAR(speck->GetPixel(0, 0).g, 1, 0.01);
}

TEST(OutsidePicturesTest, ShrinkAndThenStayOutAsMemoryRunsShort) {
    const std::string path = WriteFlag();
    constexpr std::size_t left = 120'000;
    // Claims all but 120,000 bytes, for as long as the result is held.
    const auto others = MediaMemory::Take(MediaMemory::GetLeft() - left);
    std::vector<std::shared_ptr<Texture>> kept;
    while (auto texture = OutsidePictures::Read(path)) kept.push_back(std::move(texture));
    ASSERT_GT(kept.size(), 2u);
    // Whole, the picture would take 200 * 100 * 4 = 80,000 bytes. Even the first is halved, to 100
    // * 50 * 4 = 20,000, though the whole one would still fit.
    EXPECT_EQ(kept.front()->GetWidth(), 100);
    EXPECT_GE(kept.back()->GetWidth(), 50);
    kept.clear();
    // Textures give back exactly what they took.
    EXPECT_EQ(MediaMemory::GetLeft(), left);
}

}  // namespace
