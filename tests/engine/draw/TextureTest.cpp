/*
 * Pins down how a texture maps coordinates to bytes, clamps colours and treats places outside it.
 */
#include <gtest/gtest.h>

#include "draw/Texture.h"

namespace {

TEST(TextureTest, CountsFromTheLowerLeftCorner) {
    // Rows from the top: red, green; blue, half black.
    Texture texture(2, 2, {255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 0, 0, 0, 51});
    EXPECT_EQ(texture.GetPixel(0, 1), (Color{1, 0, 0, 1}));
    EXPECT_EQ(texture.GetPixel(1, 0), (Color{0, 0, 0, 0.2f}));
    // Reading outside gives a transparent pixel; writing outside, as below, changes nothing.
    EXPECT_EQ(texture.GetPixel(2, 0), (Color{0, 0, 0, 0}));

    const auto copy = texture.Copy();
    copy->SetPixel(0, 0, {2, -1, 0.5f, 1});
    copy->SetPixel(-1, 5, {});
    // Rows are stored from the top, so the lower left pixel starts at byte 8. Its 2 and -1 are
    // clamped, and 0.5 becomes 128.
    EXPECT_EQ(std::vector(copy->GetPixels().begin() + 8, copy->GetPixels().begin() + 12),
              (std::vector<std::uint8_t>{255, 0, 128, 255}));
    EXPECT_EQ(texture.GetPixel(0, 0), (Color{0, 0, 1, 1}));
    EXPECT_THROW(Texture(2, 2, {1, 2, 3}), std::invalid_argument);
}

}  // namespace
