#include "draw/Texture.h"

#include "ui/Canvas.h"

Texture::Texture(int width, int height, std::vector<std::uint8_t> pixels)
    : mWidth(width), mHeight(height), mPixels(std::move(pixels)) {
    if (width < 0 || height < 0 || mPixels.size() != std::size_t(width) * height * 4) {
        throw std::invalid_argument("a texture's pixels don't match its size");
    }
}

Texture::~Texture() = default;

std::uint8_t* Texture::Find(int x, int y) {
    if (x < 0 || y < 0 || x >= mWidth || y >= mHeight) return nullptr;
    return &mPixels[(std::size_t(mHeight - 1 - y) * mWidth + x) * 4];
}

Color Texture::GetPixel(int x, int y) const {
    const std::uint8_t* pixel = const_cast<Texture*>(this)->Find(x, y);
    if (!pixel) return {0, 0, 0, 0};
    return {pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f, pixel[3] / 255.0f};
}

void Texture::SetPixel(int x, int y, Color color) {
    std::uint8_t* pixel = Find(x, y);
    if (!pixel) return;
    const auto toByte = [](float part) {
        return std::uint8_t(std::lrint(std::clamp(part, 0.0f, 1.0f) * 255));
    };
    pixel[0] = toByte(color.r);
    pixel[1] = toByte(color.g);
    pixel[2] = toByte(color.b);
    pixel[3] = toByte(color.a);

    const int row = mHeight - 1 - y;
    if (mChanged.IsEmpty()) {
        mChanged = {x, row, x + 1, row + 1};
        Canvas::SetDirty();
    } else {
        mChanged = {std::min(mChanged.left, x), std::min(mChanged.top, row), std::max(mChanged.right, x + 1),
                    std::max(mChanged.bottom, row + 1)};
    }
}

std::vector<std::uint8_t>& Texture::EditPixels() {
    mChanged = {0, 0, mWidth, mHeight};
    Canvas::SetDirty();
    return mPixels;
}

std::shared_ptr<Texture> Texture::Copy() const {
    auto copy = std::make_shared<Texture>(mWidth, mHeight, mPixels);
    copy->isSmooth = isSmooth;
    return copy;
}
