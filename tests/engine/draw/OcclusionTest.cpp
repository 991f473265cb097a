/*
 * Checks that skipping what lies hidden behind opaque pictures can't be seen. Random scenes of
 * overlapping images, shadows and a mask are drawn twice: as they are, and with each alpha a hair
 * lower, so that no image counts as opaque and nothing is left out. Both screens must match. A
 * second test takes away a picture's opacity after it was drawn.
 */
#include <random>

#include "DrawTest.h"
#include "draw/Pictures.h"
#include "draw/Shadow.h"
#include "ui/RectMask.h"

namespace {

class OcclusionTest : public DrawTest {
protected:
    static std::shared_ptr<Sprite> ReadAsFile(const std::vector<std::string>& rows) {
        const std::string path = std::string(getenv("TEST_TMPDIR")) + "/occluder.png";
        Pictures::WritePng(*Paint(rows), path);
        return Sprite::Create(Pictures::Read(path));
    }

    // The largest difference of any channel, from 0 to 255. Both textures must have the same size.
    static int FindLargestDifference(const Texture& a, const Texture& b) {
        int largest = 0;
        for (std::size_t i = 0; i < a.GetPixels().size(); ++i) {
            largest = std::max(largest, std::abs(a.GetPixels()[i] - b.GetPixels()[i]));
        }
        return largest;
    }
};

// What is not quite opaque hides nothing, and looks the same.
TEST_F(OcclusionTest, LeavingOutWhatIsHiddenChangesNoPixel) {
    const std::array<std::shared_ptr<Sprite>, 4> sprites{nullptr, nullptr, ReadAsFile({"rg", "by"}),
                                                         ReadAsFile({"r ", " b"})};
    // The fixed seed gives the same scenes in each run, so a failing scene number can be found
    // again.
    std::mt19937 random(1);
    const auto between = [&](float low, float high) {
        // The remainder runs from 0 to 40, so both ends can come up.
        return low + (high - low) * float(random() % 41) / 40;
    };
    const auto anyPlace = [&] {
        return Rect{between(-20, 30), between(-20, 30), between(50, 110), between(50, 110)};
    };
    // Each round ends by destroying all children of the canvas but the first, the white background
    // from SetUp.
    for (int scene = 0; scene < 100; ++scene) {
        SceneObject& mask = Add<RectMask>(anyPlace()).GetObject();
        std::vector<Image*> images;
        for (int i = 0; i < 4; ++i) {
            SceneObject& object = Add<Shadow>(anyPlace(), random() % 3 ? nullptr : &mask).GetObject();
            object.GetRect().SetScale({random() % 4 ? 1 : -0.8f, random() % 4 ? 1 : 1.3f});
            object.GetRect().SetRotation(random() % 8 ? 0 : 10);
            Image& image = *images.emplace_back(&object.Add<Image>());
            image.SetSprite(sprites[random() % sprites.size()]);
            image.SetColor({between(0, 1), between(0, 1), 1, random() % 4 ? 1 : 0.5f});
            image.SetRadius(random() % 2 ? 0 : between(0, 40));
            // Puts the mask and its children above the first two images outside it and below the
            // later ones.
            if (i == 1) mask.SetAsLastSibling();
        }
        const auto spared = Draw();
        // Too little to change a byte, as 255 * 0.999999 rounds to 255, yet no longer fully
        // opaque.
        for (Image* image : images) image->SetAlpha(image->GetAlpha() * 0.999999f);
        ASSERT_LE(FindLargestDifference(*spared, *Draw()), 2) << "scene " << scene;
        while (root->GetChildCount() > 1) root->GetChild(1).Destroy();
    }
}

TEST_F(OcclusionTest, APlaceholderShowsThroughAPictureThatWasErased) {
    Add<Image>({0, 0, 100, 100}).SetColor({0, 1, 0, 1});
    const auto picture = ReadAsFile({"r"});
    Add<Image>({0, 0, 100, 100}).SetSprite(picture);
    EXPECT_EQ(Draw()->GetPixel(50, 50), (Color{1, 0, 0, 1}));
    // The picture was opaque when first drawn and hid the green image. Editing its pixels must
    // undo that, or nothing would be drawn behind it.
    std::ranges::fill(picture->texture->EditPixels(), 0);
    EXPECT_EQ(Draw()->GetPixel(50, 50), (Color{0, 1, 0, 1}));
}

}  // namespace
