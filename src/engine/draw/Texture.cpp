/*
 * Holds a picture's pixels in memory and notes which part was written, for the upload to fetch
 * later. Pixels of a file come in premultiplied, and the plain ones are read only when somebody
 * asks, through GetPixels or ahead of time through ReadAhead. Writers get the plain pixels first
 * and then call MarkChanged, which cuts the tie to the file.
 */
#include "draw/Texture.h"

#include "base/Background.h"
#include "ui/Canvas.h"

namespace {

std::size_t CountBytes(int width, int height) {
    return std::size_t(std::max(width, 0)) * std::size_t(std::max(height, 0)) * 4;
}

bool AreOpaque(const std::vector<std::uint8_t>& pixels) {
    for (std::size_t alpha = 3; alpha < pixels.size(); alpha += 4) {
        if (pixels[alpha] != 255) return false;
    }
    return !pixels.empty();
}

}  // namespace

Texture::Texture(int width, int height, std::vector<std::uint8_t> pixels)
    : mWidth(width), mHeight(height), mPixels(std::move(pixels)) {
    if (mPixels.size() != CountBytes(width, height)) {
        throw std::invalid_argument("a texture's pixels don't match its size");
    }
}

// mIsOpaque is declared before mPremultiplied, so the pixels are looked at before they are moved;
// changing the order of the fields would break this.
Texture::Texture(int width, int height, std::vector<std::uint8_t> premultiplied, Reader read)
    : mWidth(width),
      mHeight(height),
      mIsOpaque(AreOpaque(premultiplied)),
      mPremultiplied(std::move(premultiplied)),
      mRead(std::move(read)) {}

Texture::~Texture() = default;

const std::vector<std::uint8_t>& Texture::GetPixels() const {
    if (mPixels.empty() && mRead) TakePixels(mRead());
    return mPixels;
}

void Texture::TakePixels(const std::shared_ptr<Texture>& read) const {
    // By now the file may be another one, or gone.
    if (read && read->GetRect() == GetRect()) mPixels = std::move(read->mPixels);
    // After a failed read this makes the picture transparent, and Find's positions stay within the
    // array.
    mPixels.resize(CountBytes(mWidth, mHeight));
}

void Texture::ReadAhead(const Subscriber& owner, const std::shared_ptr<Texture>& texture) {
    if (!texture || !texture->mPixels.empty() || !texture->mRead) return;
    Background::Run<std::shared_ptr<Texture>>(owner, texture->mRead, [texture](auto read) {
        // Somebody may have read, and even written, the pixels in the meantime.
        if (texture->mPixels.empty()) texture->TakePixels(read.value_or(nullptr));
    });
}

const std::uint8_t* Texture::Find(int x, int y) const {
    if (x < 0 || y < 0 || x >= mWidth || y >= mHeight) return nullptr;
    // Rows are stored from the top while y counts from below: in a picture 4 wide and 10 high, (1,
    // 0) lies in row 9, at byte 148.
    return &GetPixels()[(std::size_t(mHeight - 1 - y) * std::size_t(mWidth) + std::size_t(x)) * 4];
}

Color Texture::GetPixel(int x, int y) const {
    const std::uint8_t* pixel = Find(x, y);
    if (!pixel) return {0, 0, 0, 0};
    return {pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f, pixel[3] / 255.0f};
}

void Texture::SetPixel(int x, int y, Color color) {
    auto* pixel = const_cast<std::uint8_t*>(Find(x, y));
    if (!pixel) return;
    const auto toByte = [](float part) {
        return std::uint8_t(std::lrint(std::clamp(part, 0.0f, 1.0f) * 255));
    };
    pixel[0] = toByte(color.r);
    pixel[1] = toByte(color.g);
    pixel[2] = toByte(color.b);
    pixel[3] = toByte(color.a);
    const int row = mHeight - 1 - y;
    MarkChanged({x, row, x + 1, row + 1});
}

std::vector<std::uint8_t>& Texture::EditPixels() {
    // Before MarkChanged, which drops the reader that the pixels may still have to come from.
    GetPixels();
    MarkChanged({0, 0, mWidth, mHeight});
    return mPixels;
}

std::vector<std::uint8_t>& Texture::EditPixels(const Rect& part) {
    GetPixels();
    const auto clamp = [](float edge, int size) { return std::clamp(static_cast<int>(edge), 0, size); };
    // Turned over to count from the top: in a picture 100 high, a part at y 10 with height 20
    // covers rows 70 to 89.
    const Area area{clamp(part.x, mWidth), mHeight - clamp(part.y + part.height, mHeight),
                    clamp(part.x + part.width, mWidth), mHeight - clamp(part.y, mHeight)};
    if (!area.IsEmpty() && area.bottom > area.top) MarkChanged(area);
    return mPixels;
}

void Texture::MarkChanged(Area area) {
    if (mRead) {
        mRead = nullptr;  // the file no longer has them
        mPremultiplied = {};
        mIsOpaque = false;
    }
    // Later writes before the upload only widen the area, to a rectangle around them all.
    if (mChanged.IsEmpty()) {
        mChanged = area;
        Canvas::SetDirty();
    } else {
        mChanged = {std::min(mChanged.left, area.left), std::min(mChanged.top, area.top),
                    std::max(mChanged.right, area.right), std::max(mChanged.bottom, area.bottom)};
    }
}

std::shared_ptr<Texture> Texture::Copy() const {
    auto copy = std::make_shared<Texture>(mWidth, mHeight, GetPixels());
    copy->isSmooth = isSmooth;
    return copy;
}
