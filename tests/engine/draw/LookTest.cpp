/*
 * Checks drawing where exact sketches don't help: filtering, shrinking, turned edges, fading,
 * masks and textures that change after they were drawn. The tests read single pixels of the
 * screen, or count those whose shade lies in a range. Several draw twice, because what matters is
 * that a change between two frames gets through, or that none is seen where nothing changed.
 */
#include <filesystem>

#include "DrawTest.h"
#include "base/Background.h"
#include "draw/Pictures.h"
#include "draw/RawImage.h"
#include "ui/CanvasGroup.h"
#include "ui/RectMask.h"

namespace {

// How pictures look where pixels of the screen and of the picture don't match.
class LookTest : public DrawTest {
protected:
    // Looks at green alone and leaves out both limits. On the white screen, -1 to 0.99 thus counts
    // whatever is darker than white, black included, and 0.01 to 0.99 counts the shades between.
    static int CountBetween(const Texture& screen, float darkest, float brightest) {
        int count = 0;
        for (int y = 0; y < screen.GetHeight(); ++y) {
            for (int x = 0; x < screen.GetWidth(); ++x) {
                const float shade = screen.GetPixel(x, y).g;
                count += shade > darkest && shade < brightest;
            }
        }
        return count;
    }
};

TEST_F(LookTest, TransparentPixelsLeaveNoDarkFringe) {
    // The half pixel and the enlargement from 2 x 2 make the filter mix white with clear pixels,
    // whose hidden colour is black. Unless colours are weighted by their alpha, that black would
    // show as grey on the white screen.
    auto& image = Add<RawImage>({10.5f, 10.5f, 80, 80});
    image.SetTexture(Paint({" .", ". "}, 1));
    EXPECT_EQ(CountBetween(*Draw(), -1, 0.99f), 0);
}

TEST_F(LookTest, GreyPicturesKeepTheirBrightness) {
    auto& image = Add<Image>({0, 0, 100, 100});
    image.SetSprite(Sprite::Create(Paint({"r"})));
    image.SetGrey(true);
    const Color grey = Draw()->GetPixel(50, 50);
    EXPECT_EQ(grey.r, grey.b);
    // Red's share in perceived brightness is about 0.3. A plain mean of the channels would give
    // 0.33 and fail.
    EXPECT_NEAR(grey.r, 0.3f, 0.01f);
}

TEST_F(LookTest, SmallPicturesAreTheirMeanNotAPick) {
    const std::vector<std::string> check{"k.k.k.k.", ".k.k.k.k", "k.k.k.k.", ".k.k.k.k",
                                         "k.k.k.k.", ".k.k.k.k", "k.k.k.k.", ".k.k.k.k"};
    auto fine = Paint(check, 1);
    auto large = std::make_shared<Texture>(800, 800, std::vector<std::uint8_t>(800 * 800 * 4));
    for (int y = 0; y < 800; ++y) {
        // Shrunk from 800 to 100, each pixel of the screen stands for 8 x 8 of the texture, 32
        // black and 32 white, so its mean is 0.5. Picking one of them would give 0 or 1.
        for (int x = 0; x < 800; ++x) large->SetPixel(x, y, fine->GetPixel(x % 8, y % 8));
    }
    auto& image = Add<RawImage>({0, 0, 100, 100});
    image.SetTexture(large);
    EXPECT_EQ(CountBetween(*Draw(), 0.48f, 0.52f), 100 * 100);
}

TEST_F(LookTest, OnlySlantedEdgesAreSmoothed) {
    auto& image = Add<Image>({20, 20, 60, 60});
    image.SetColor({0, 0, 0, 1});
    // The edges lie on whole pixels, so any shade between black and white would be needless blur.
    EXPECT_EQ(CountBetween(*Draw(), 0.01f, 0.99f), 0);

    image.GetRect().SetRotation(10);
    const auto turned = Draw();
    const int edge = CountBetween(*turned, 0.01f, 0.99f);
    // The outline is 4 * 60 = 240 pixels long, so this allows about one or two soft pixels for
    // each pixel of edge. Fewer would mean jagged edges, more would mean blurred ones.
    EXPECT_GT(edge, 200);
    EXPECT_LT(edge, 500);
    // It neither grew nor shrank.
    float ink = 0;
    for (int y = 0; y < 100; ++y) {
        for (int x = 0; x < 100; ++x) ink += 1 - turned->GetPixel(x, y).g;
    }
    // Partly covered pixels add their share of ink, so the sum is the area. Edges moved outwards
    // by just 0.1 pixel would add about 240 * 0.1 = 24 and fail.
    EXPECT_NEAR(ink, 60 * 60, 20);
}

TEST_F(LookTest, TurnedSlicesHaveNoSeams) {
    auto& image = Add<Image>({10, 10, 80, 80});
    // All nine slices are black, so a gap between two of them would let the white screen through.
    image.SetSprite(Sprite::Create(Paint({"kkk", "kkk", "kkk"}), {0, 0, 30, 30}, {10, 10, 10, 10}));
    image.SetType(Image::Type::Sliced);
    image.GetRect().SetRotation(33);
    const auto screen = Draw();
    // The corners of this region are 35.4 pixels from the middle, less than the 40 to the image's
    // edge, so it is covered at any angle. The seams, 30 pixels from the middle, still cross it.
    for (int y = 25; y < 75; ++y) {
        for (int x = 25; x < 75; ++x) ASSERT_EQ(screen->GetPixel(x, y), (Color{0, 0, 0, 1})) << x << " " << y;
    }
}

TEST_F(LookTest, GroupsFadeAndMasksCut) {
    auto& mask = Add<RectMask>({30, 0, 40, 100});
    mask.GetObject().Add<CanvasGroup>().SetAlpha(0.5f);
    // The place counts from the corner of the mask, so the image reaches from x = 20 to 120 and
    // the mask keeps 30 to 70. The points below lie on both sides of these cuts, and the last one
    // lies above the image.
    Add<Image>({-10, 20, 100, 30}, &mask.GetObject()).SetColor({0, 0, 0, 1});
    const auto screen = Draw();
    for (const auto& [x, y, shade] :
         {std::tuple{29, 30, 1.0f}, {30, 30, 0.5f}, {69, 49, 0.5f}, {70, 30, 1.0f}, {50, 50, 1.0f}}) {
        EXPECT_NEAR(screen->GetPixel(x, y).g, shade, 0.01f) << x << " " << y;
    }
}

TEST_F(LookTest, MasksCutPicturesThatAreDrawnSmaller) {
    auto& mask = Add<RectMask>({0, 0, 50, 100});
    auto black = std::make_shared<Texture>(800, 800, std::vector<std::uint8_t>(800 * 800 * 4));
    for (int i = 0; i < 800 * 800; ++i) black->SetPixel(i % 800, i / 800, {0, 0, 0, 1});
    Add<RawImage>({0, 0, 100, 100}, &mask.GetObject()).SetTexture(black);
    // Read without Draw, so no frame runs beforehand.
    const auto screen = Screen::Read();  // the first time that it is drawn
    EXPECT_EQ(screen->GetPixel(49, 50).g, 0);
    EXPECT_EQ(screen->GetPixel(50, 50).g, 1);
}

TEST_F(LookTest, WhatHasNoPlaceIsNotDrawn) {
    const float nothing = std::numeric_limits<float>::quiet_NaN();
    const float endless = std::numeric_limits<float>::infinity();
    // One place each with a position that is no number, a size that is none, an endless position
    // and a size far too large to compute with.
    for (const Rect place :
         {Rect{nothing, 0, 50, 50}, {0, 0, nothing, 50}, {0, endless, 50, 50}, {0, 0, 1e30f, 50}}) {
        auto& mask = Add<RectMask>(place);
        auto& image = Add<Image>({0, 0, 50, 50}, &mask.GetObject());
        // Half-clear white over white stays white, so what is drawn properly isn't counted.
        // Spoiled pixels are, if they come out darker.
        image.SetColor({1, 1, 1, 0.5f});
        image.SetRadius(10);
        auto& turned = Add<Image>(place);
        turned.GetRect().SetRotation(30);
        turned.SetColor({1, 1, 1, 0.5f});
    }
    EXPECT_EQ(CountBetween(*Draw(), -1, 0.99f), 0);
}

TEST_F(LookTest, WrittenPixelsAreShown) {
    auto texture = Paint({"kk", "kk"});
    // 20 x 20 pixels on a place of the same size, so texture and screen share their coordinates.
    Add<RawImage>({0, 0, 20, 20}).SetTexture(texture);
    EXPECT_EQ(Draw()->GetPixel(12, 3), (Color{0, 0, 0, 1}));
    // The texture has been drawn by now, so writes must also reach the copy that drawing uses. The
    // two lie far apart, and the last check shows that a neighbour stays as it was.
    texture->SetPixel(12, 3, {1, 0, 0, 1});
    texture->SetPixel(2, 17, {0, 1, 0, 1});
    const auto screen = Draw();
    EXPECT_EQ(screen->GetPixel(12, 3), (Color{1, 0, 0, 1}));
    EXPECT_EQ(screen->GetPixel(2, 17), (Color{0, 1, 0, 1}));
    EXPECT_EQ(screen->GetPixel(13, 3), (Color{0, 0, 0, 1}));
}

TEST_F(LookTest, LoadedPicturesCanBeReadAndWrittenAfterTheirUpload) {
    const std::string path = std::string(getenv("TEST_TMPDIR")) + "/loaded.png";
    const auto picture = Paint({"rg", "b "});
    // A half-clear colour that isn't in the alphabet. The comparison of all bytes below fails if
    // writing, loading or reading back changes it.
    picture->SetPixel(15, 5, {0.2f, 0.4f, 0.6f, 0.3f});
    Pictures::WritePng(*picture, path);
    auto& image = Add<RawImage>({0, 0, 20, 20});
    std::vector<std::shared_ptr<Texture>> loaded;
    for (int i = 0; i < 3; ++i) {
        Pictures::Load(image, path, [&](std::shared_ptr<Texture> texture) { loaded.push_back(texture); });
    }
    // Waiting ends the work in the background, and the frame after it hands out the answers.
    Background::Wait();
    FrameLoop::RunFrame(0.1f);
    ASSERT_EQ(loaded.size(), 3u);
    image.SetTexture(loaded[0]);
    EXPECT_EQ(Draw()->GetPixel(3, 15), (Color{1, 0, 0, 1}));

    EXPECT_EQ(loaded[0]->GetPixels(), picture->GetPixels());
    // Changes this texture alone: at the end loaded[2], from the same path, still shows red here.
    loaded[0]->SetPixel(3, 15, {0, 0, 1, 1});
    const auto screen = Draw();
    EXPECT_EQ(screen->GetPixel(3, 15), (Color{0, 0, 1, 1}));
    EXPECT_EQ(screen->GetPixel(4, 15), (Color{1, 0, 0, 1}));

    // The file now holds 10 x 10 pixels and no longer fits the loaded 20 x 20. Pixels not asked
    // for earlier read as clear then, and so they do once the file is gone.
    Pictures::WritePng(*Paint({"k"}), path);
    EXPECT_EQ(loaded[1]->GetPixel(19, 19), (Color{0, 0, 0, 0}));
    std::filesystem::remove(path);
    EXPECT_EQ(loaded[2]->GetPixel(3, 15), (Color{0, 0, 0, 0}));
    image.SetTexture(loaded[2]);
    // Drawing doesn't depend on the file, so the picture still shows although its pixels can't be
    // read any more.
    EXPECT_EQ(Draw()->GetPixel(3, 15), (Color{1, 0, 0, 1}));
}

TEST_F(LookTest, NothingIsDrawnWhenNothingChanged) {
    // Takes in the changes made by SetUp, so that the next frame has none of its own.
    Draw();
    FrameLoop::RunFrame(0.1f);
    EXPECT_FALSE(Canvas::TakeDirty());
}

}  // namespace
