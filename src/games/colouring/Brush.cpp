/*
 * Paints by multiplying a colour with the untouched copy and writing the result into the picture.
 * Because the picture's own pixels are never read, painting the same place twice doesn't darken
 * it. Stamp handles the part of the brush that overlaps the picture, Fill the whole of it; both do
 * nothing if picture and copy differ in size. Pixels are four bytes, with alpha last.
 */
#include "games/colouring/Brush.h"

#include <array>
#include <cmath>

namespace {

using Byte = std::uint8_t;

// All pixels times one colour.
class Paint {
public:
    // Works out the 256 possible products of each channel once, so that a pixel costs lookups
    // instead of float arithmetic. A byte of 200 times 0.5 gives 100; clamping the colour to 0 to
    // 1 keeps the product within a byte.
    explicit Paint(Color color) {
        const float parts[] = {color.r, color.g, color.b, color.a};
        for (std::size_t part = 0; part < 4; ++part) {
            for (std::size_t value = 0; value < 256; ++value) {
                const float product = static_cast<float>(value) * std::clamp(parts[part], 0.0f, 1.0f);
                mProducts[part][value] = static_cast<Byte>(std::lrint(product));
            }
        }
    }

    Byte operator()(std::size_t part, Byte value) const { return mProducts[part][value]; }

private:
    std::array<std::array<Byte, 256>, 4> mProducts;
};

// Treats 255 as one and rounds to the nearest: 255 and 200 give 200, 128 and 128 give 64. The
// product is formed as int, so it doesn't overflow a byte.
Byte Multiply(Byte a, Byte b) { return static_cast<Byte>((a * b + 127) / 255); }

}  // namespace

void Brush::Stamp(const Texture& brush, Vec2 center, Color color, const Texture& untouched,
                  Texture& picture) {
    const int width = picture.GetWidth();
    const int height = picture.GetHeight();
    // A rough test ahead of the casts to int below, which are undefined for values out of range.
    // NaN fails both comparisons and is turned away as well. The exact clipping follows.
    const auto isNear = [](float place, int size, int reach) {
        return place > static_cast<float>(-reach) && place < static_cast<float>(size + reach);
    };
    if (!isNear(center.x, width, brush.GetWidth()) || !isNear(center.y, height, brush.GetHeight())) return;

    // A brush 32 wide at 100 covers 84 up to, but not including, 116. The corner can be negative,
    // which the clipping takes care of.
    const int left = static_cast<int>(center.x) - brush.GetWidth() / 2;
    const int bottom = static_cast<int>(center.y) - brush.GetHeight() / 2;
    const int firstX = std::max(left, 0);
    const int firstY = std::max(bottom, 0);
    const int endX = std::min(left + brush.GetWidth(), width);
    const int endY = std::min(bottom + brush.GetHeight(), height);
    if (firstX >= endX || firstY >= endY || untouched.GetRect() != picture.GetRect()) return;

    const Paint paint(color);
    // Rows are stored from the top while y counts from the bottom: in a texture 50 wide and 100
    // high, x 3 and y 99 is byte 12.
    const auto find = [](const Texture& texture, int x, int y) {
        return static_cast<std::size_t>((texture.GetHeight() - 1 - y) * texture.GetWidth() + x) * 4;
    };
    const Byte* shapes = brush.GetPixels().data();
    const Byte* originals = untouched.GetPixels().data();
    // The rectangle names just the clipped part, but the offsets used below count from the start
    // of the whole picture.
    Byte* targets = picture
                        .EditPixels({static_cast<float>(firstX), static_cast<float>(firstY),
                                     static_cast<float>(endX - firstX), static_cast<float>(endY - firstY)})
                        .data();
    for (int y = firstY; y < endY; ++y) {
        const Byte* shape = shapes + find(brush, firstX - left, y - bottom);
        const std::size_t start = find(picture, firstX, y);
        // One offset serves both, since the rectangles were found equal above.
        const Byte* original = originals + start;
        Byte* target = targets + start;
        for (int x = firstX; x < endX; ++x, shape += 4, original += 4, target += 4) {
            const Byte alpha = Multiply(paint(3, original[3]), shape[3]);
            // Outside the brush's shape, or where the drawing is transparent, the picture keeps
            // what it has, earlier paint included.
            if (alpha == 0) continue;
            for (std::size_t part = 0; part < 3; ++part) {
                target[part] = Multiply(paint(part, original[part]), shape[part]);
            }
            // Alpha is replaced, not blended: a brush alpha of 128 over an opaque original with
            // opaque paint leaves 128.
            target[3] = alpha;
        }
    }
}

void Brush::Fill(Color color, const Texture& untouched, Texture& picture) {
    const Paint paint(color);
    const auto& originals = untouched.GetPixels();
    auto& targets = picture.EditPixels();
    // Equal byte counts are enough here, as pixels are matched by index and not by position.
    if (originals.size() != targets.size()) return;
    for (std::size_t pixel = 0; pixel + 4 <= originals.size(); pixel += 4) {
        for (std::size_t part = 0; part < 4; ++part)
            targets[pixel + part] = paint(part, originals[pixel + part]);
    }
}
