/*
 * Checks how a brush and a fill colour the pixels of a small picture. Both take the untouched
 * picture besides the one they paint, and most expectations are worked out from the untouched one.
 */
#include "games/colouring/Brush.h"

#include <gtest/gtest.h>

namespace {

Texture Fill(int width, int height, std::vector<std::uint8_t> pixel) {
    std::vector<std::uint8_t> pixels;
    // Four bytes per pixel, the same for each, so the order of the rows doesn't matter here.
    for (int i = 0; i < width * height; ++i) pixels.insert(pixels.end(), pixel.begin(), pixel.end());
    return {width, height, std::move(pixels)};
}

// The painted pixels, row by row from the top.
std::string Sketch(const Texture& texture, Color untouched) {
    std::string rows;
    // Row 0 of a texture is the lowest, so the rows are read downwards from the last.
    for (int y = texture.GetHeight() - 1; y >= 0; --y) {
        for (int x = 0; x < texture.GetWidth(); ++x) rows += texture.GetPixel(x, y) == untouched ? '.' : '#';
        rows += '/';
    }
    return rows;
}

TEST(BrushTest, PaintsWhereItTouchesThePicture) {
    const Texture untouched = Fill(4, 3, {255, 255, 255, 255});
    const Texture brush = Fill(2, 2, {255, 255, 255, 255});
    // A brush of 2 by 2 reaches one pixel to each side of its centre. At -0.9 it spans -1.9 to 0.1
    // and still paints column 0. Centres far outside must paint nothing, even one too large for a
    // sensible pixel index.
    const std::pair<Vec2, const char*> cases[] = {
        {{1, 1}, "..../##../##../"},     {{0, 0}, "..../..../#.../"}, {{4, 3}, "...#/..../..../"},
        {{-0.9f, 1}, "..../#.../#.../"}, {{9, 9}, "..../..../..../"}, {{-1e9f, 0}, "..../..../..../"}};
    for (const auto& [center, expected] : cases) {
        Texture picture = Fill(4, 3, {255, 255, 255, 255});
        Brush::Stamp(brush, center, {1, 0, 0}, untouched, picture);
        EXPECT_EQ(Sketch(picture, {}), expected) << center.x << " " << center.y;
    }
}

TEST(BrushTest, TakesTheColourOfThePictureAndOfTheBrush) {
    const Texture untouched = Fill(1, 1, {200, 100, 0, 128});
    Texture picture = Fill(1, 1, {1, 2, 3, 4});
    // Red is 200 * 0.5 = 100 and green 100 * 128 / 255 = 50. Alpha comes from the untouched
    // picture, and nothing of the former 1, 2, 3, 4 remains.
    Brush::Stamp(Fill(1, 1, {255, 128, 255, 255}), {}, {0.5f, 1, 1}, untouched, picture);
    EXPECT_EQ(picture.GetPixels(), (std::vector<std::uint8_t>{100, 50, 0, 128}));
    Brush::Stamp(Fill(1, 1, {255, 255, 255, 0}), {}, {}, untouched, picture);
    EXPECT_EQ(picture.GetPixels(), (std::vector<std::uint8_t>{100, 50, 0, 128})) << "outside its shape";
    // Starts from the untouched 200 and 100 again, not from the painted 100 and 50, so red is back
    // at 200. The colour's alpha counts too: 128 * 0.5 = 64.
    Brush::Fill({1, 0.5f, 1, 0.5f}, untouched, picture);
    EXPECT_EQ(picture.GetPixels(), (std::vector<std::uint8_t>{200, 50, 0, 64}));
}

}  // namespace
