/*
 * Checks picture layers and film layers on a page that holds a single layer, "it", whose variables
 * are written as XML. A test opens the layer, then steps it by hand, lets time run or pauses and
 * stops its page, and reads the result from the Image, RawImage or VideoPlayer on the layer's
 * object. Layers of type 1 are ImageLayers and those of type 0 are VideoLayers, which the casts
 * rely on. Loops that open several layers reset the book after each.
 */
#include "BookTest.h"
#include "base/Color.h"
#include "book_runtime/layers/ImageLayer.h"
#include "book_runtime/layers/VideoLayer.h"
#include "book_runtime/player/Config.h"
#include "draw/Image.h"
#include "draw/RawImage.h"
#include "media/VideoPlayer.h"

class PictureLayersTest : public BookTest {
protected:
    Layer& OpenLayer(int type, const std::string& variables) {
        OpenLayers("<layer guid='it' type='" + std::to_string(type) + "'><resources><string>" +
                   (type == 0 ? "film" : "picture") + "</string></resources><variables>" + variables +
                   "</variables></layer>");
        return Get("it");
    }
    static std::string Variable(const std::string& name, const std::string& value) {
        return "<Variable name='" + name + "' value='" + value + "'/>";
    }
};

TEST_F(PictureLayersTest, ASheetPlaysItsFramesFromTheTopLeft) {
    // The 1 before the variables is the layer's type; the variable "type" is what makes its
    // picture a sheet of frames.
    const auto& layer = dynamic_cast<ImageLayer&>(OpenLayer(
        1, Variable("type", "1") + Variable("color", "#FFFFFF") + Variable("speed", "0.1") +
               Variable("texturerows", "2") + Variable("texture_cols", "3") + Variable("framecount", "5")));
    const auto& image = *layer.GetObject().Get<Image>();
    const Vec2 whole = layer.Texture()->GetRect().Size();
    // Frames are whole pixels: a sheet of 100 by 50 with three columns and two rows has frames of
    // 33 by 25.
    const Vec2 size{std::floor(whole.x / 3), std::floor(whole.y / 2)};
    const auto place = [&] {
        const Rect rect = image.GetSprite()->rect;
        EXPECT_EQ(rect.Size(), size);
        // Dividing by the size gives column and row, with rows counted from the bottom. Of two
        // rows the upper one is 1, so frame 0 stands at (0, 1).
        return rect.Position() / size;
    };
    // Stopping brings the sheet back to frame 0, from where the changes are counted by hand.
    Book::Instance->GetCurrentPage()->Stop(false);
    EXPECT_EQ(place(), Vec2(0, 1));
    Get<ImageLayer>("it").ChangePicture();
    EXPECT_EQ(place(), Vec2(1, 1));
    // Two more changes lead to frame 3, which with three columns is the first of the lower row:
    // (0, 0).
    for (int i = 0; i < 2; ++i) Get<ImageLayer>("it").ChangePicture();
    EXPECT_EQ(place(), Vec2(0, 0));
}

TEST_F(PictureLayersTest, FramesFollowThePage) {
    auto& layer = dynamic_cast<ImageLayer&>(
        OpenLayer(1, Variable("type", "1") + Variable("speed", "0.2") + Variable("autoplay", "true")));
    Page& page = *layer.GetPage();
    Run(0.3f);
    // Frame 2 is one short of the last, so a sheet that ran on through the pause would be seen to
    // move.
    EXPECT_EQ(layer.GetFrameIndex(), 2);
    page.Pause();
    Run(1);
    EXPECT_EQ(layer.GetFrameIndex(), 2);
    page.Resume();
    Run(1);
    EXPECT_EQ(layer.GetFrameIndex(), 3);  // the last one stays: it doesn't loop
    page.Stop(false);
    EXPECT_EQ(layer.GetFrameIndex(), 0);
    // The sheet had come to its end before it was stopped, and still has to play again with its
    // page.
    page.Play();
    EXPECT_TRUE(layer.IsPlaying());
}

TEST_F(PictureLayersTest, DamagedSheetsAndBordersAreShownSomehow) {
    // Negative, zero, the two ends of int, no number at all and a number too large for int. Each
    // is given to rows, columns, count, borders and speed at once, so zero reaches whatever
    // divides by them.
    for (const char* number : {"-3", "0", "2147483647", "-2147483648", "cat", "99999999999"}) {
        std::string variables = Variable("color", "#FFFFFF");
        for (const char* name : {"texturerows", "texturecols", "framecount", "borderx", "bordery", "speed"}) {
            variables += Variable(name, number);
        }
        for (const char* type : {"0", "1", "2", "3", "4", "7"}) {
            OpenLayer(1, variables + Variable("type", type) + Variable("autoplay", "true"));
            // With autoplay on, time has to pass so that the steps from frame to frame meet these
            // numbers too, not just the setup.
            Run(0.2f);
            Book::Instance->Reset();
        }
    }
    EXPECT_TRUE(errors.empty()) << errors[0];
}

TEST_F(PictureLayersTest, APaintedPictureComesBack) {
    OpenLayer(1, Variable("color", "#FFFFFF"));
    auto& layer = Get<ImageLayer>("it");
    const Color before = layer.Texture()->GetPixel(1, 1);
    // Resetting before there is a clone must do no harm: the next call still makes one.
    layer.ResetTexture(true);
    EXPECT_TRUE(layer.GenerateTextureClone());
    // False says that there was a clone already. A second one would lose what had been painted on
    // the first.
    EXPECT_FALSE(layer.GenerateTextureClone());
    // Texture() hands out the clone while there is one, so the paint never reaches the original,
    // and resetting brings the old pixel back.
    layer.Texture()->SetPixel(1, 1, {0.2f, 0.4f, 0.6f, 1});
    EXPECT_NE(layer.Texture()->GetPixel(1, 1), before);
    layer.ResetTexture(true);
    EXPECT_EQ(layer.Texture()->GetPixel(1, 1), before);
    EXPECT_FALSE(layer.TextureClone());
}

TEST_F(PictureLayersTest, AFilmFollowsItsPage) {
    OpenLayer(0, Variable("autoplay", "true"));
    auto& layer = Get<VideoLayer>("it");
    Page& page = *layer.GetPage();
    const auto& player = *layer.GetObject().Get<VideoPlayer>();
    // The film must be long enough not to end by itself during the checks below.
    ASSERT_GT(layer.Length(), 0.5f);
    EXPECT_TRUE(layer.IsPlaying());
    EXPECT_EQ(layer.GetObject().Get<RawImage>()->GetTexture(), player.GetTexture());
    page.Pause();
    EXPECT_FALSE(layer.IsPlaying());
    // The film needs both its page and its timeline to be playing. Switched off by the timeline
    // during the pause, it stays still when the page resumes, until the timeline switches it on.
    layer.OnTimelineDeactivate();
    page.Resume();
    EXPECT_FALSE(layer.IsPlaying());
    layer.OnTimelineActivate();
    EXPECT_TRUE(layer.IsPlaying());
    page.Stop(false);
    EXPECT_FALSE(layer.IsPlaying());
}

TEST_F(PictureLayersTest, AFilmIsMovedUnlessItWouldOnlyFlash) {
    struct Case {
        const char* loops;
        float jump;  // in lengths of the film
        float position;
    };
    // A jump to just before the end (0.999) is not made, with loops or without, and the film stays
    // at a quarter. Beyond the end it stops there without loops (3 becomes 1) and goes round with
    // them (1.5 becomes 0.5).
    const Case cases[] = {{"false", 0.5f, 0.5f},
                          {"false", 0.999f, 0.25f},
                          {"false", 3, 1},
                          {"true", 1.5f, 0.5f},
                          {"true", 0.999f, 0.25f}};
    for (const Case& each : cases) {
        OpenLayer(0, Variable("videoloop", each.loops));
        auto& layer = Get<VideoLayer>("it");
        const float length = layer.Length();
        // Starting from a quarter tells a jump that was left out from one that went to the
        // beginning.
        layer.JumpToTime(length / 4);
        layer.JumpToTime(length * each.jump);
        EXPECT_NEAR(layer.GetObject().Get<VideoPlayer>()->GetPosition(), length * each.position, 0.01f)
            << each.loops << each.jump;
        Book::Instance->Reset();
    }
}

TEST_F(PictureLayersTest, WeakDevicesShowFilmsAtHalfTheirSize) {
    Config::Instance->mLowQuality = true;
    OpenLayer(0, "");
    const auto& player = *Get("it").GetObject().Get<VideoPlayer>();
    Run(0.2f);
    // The player still reports the film's full width; just the texture that is shown is halved.
    EXPECT_EQ(Get("it").GetObject().Get<RawImage>()->GetTexture()->GetWidth(), player.GetWidth() / 2);
}
