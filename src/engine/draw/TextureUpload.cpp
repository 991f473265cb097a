#include "draw/TextureUpload.h"

#include <SDL.h>

#include "base/Logging.h"
#include "draw/Renderer.h"

namespace {

struct Pixels {
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> bytes;
};

std::vector<std::shared_ptr<TextureUpload>> uploads;
unsigned drawnFrames = 0;
constexpr unsigned framesKept = 60;

Pixels Premultiply(const Texture& texture, int left, int top, int right, int bottom) {
    Pixels to{right - left, bottom - top, {}};
    to.bytes.resize(std::size_t(to.width) * to.height * 4);
    std::uint8_t* out = to.bytes.data();
    for (int y = top; y < bottom; ++y) {
        const std::uint8_t* in = &texture.GetPixels()[(std::size_t(y) * texture.GetWidth() + left) * 4];
        for (int i = 0; i < to.width * 4; i += 4, out += 4) {
            const unsigned alpha = in[i + 3];
            for (int part = 0; part < 3; ++part) {
                const unsigned product = in[i + part] * alpha + 128;
                out[part] = std::uint8_t((product + (product >> 8)) >> 8);
            }
            out[3] = std::uint8_t(alpha);
        }
    }
    return to;
}

Pixels Halve(const Pixels& from) {
    Pixels to{std::max(1, from.width / 2), std::max(1, from.height / 2), {}};
    to.bytes.resize(std::size_t(to.width) * to.height * 4);
    const std::size_t right = from.width > 1 ? 4 : 0;
    const std::size_t below = from.height > 1 ? std::size_t(from.width) * 4 : 0;
    std::uint8_t* out = to.bytes.data();
    for (int y = 0; y < to.height; ++y) {
        const std::uint8_t* in = &from.bytes[std::size_t(y) * 2 * from.width * 4];
        for (int x = 0; x < to.width; ++x, in += 8, out += 4) {
            for (int part = 0; part < 4; ++part) {
                const unsigned sum =
                    in[part] + in[part + right] + in[part + below] + in[part + right + below];
                out[part] = std::uint8_t((sum + 2) / 4);
            }
        }
    }
    return to;
}

SDL_Texture* Upload(SDL_Renderer* renderer, const Texture& texture, std::size_t halvings) {
    Pixels pixels = Premultiply(texture, 0, 0, texture.GetWidth(), texture.GetHeight());
    for (std::size_t i = 0; i < halvings; ++i) pixels = Halve(pixels);

    SDL_Texture* upload = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC,
                                            pixels.width, pixels.height);
    if (!upload) {
        LogError(std::string("A picture can't be drawn: ") + SDL_GetError());
        return nullptr;
    }
    SDL_SetTextureScaleMode(upload, texture.isSmooth ? SDL_ScaleModeLinear : SDL_ScaleModeNearest);
    SDL_SetTextureBlendMode(upload, Renderer::GetBlending());
    SDL_UpdateTexture(upload, nullptr, pixels.bytes.data(), pixels.width * 4);
    return upload;
}

}  // namespace

SDL_Texture* TextureUpload::Get(SDL_Renderer* renderer, Texture& texture, float pixels) {
    if (texture.GetPixels().empty()) return nullptr;
    if (!texture.mUpload) uploads.push_back(texture.mUpload = std::make_shared<TextureUpload>());
    TextureUpload& upload = *texture.mUpload;
    upload.TakeChanges(texture);

    std::size_t halvings = 0;
    const int longest = std::max(texture.GetWidth(), texture.GetHeight());
    const int limit = Renderer::GetLongestTexture();
    while (halvings + 1 < upload.mCopies.size() &&
           ((texture.isSmooth && pixels > 2) || longest >> halvings > limit)) {
        ++halvings;
        pixels /= 2;
    }

    Copy& copy = upload.mCopies[halvings];
    if (!copy.texture) copy.texture = Upload(renderer, texture, halvings);
    copy.lastDrawn = drawnFrames;
    return copy.texture;
}

void TextureUpload::TakeChanges(Texture& texture) {
    if (texture.mChanged.IsEmpty()) return;
    const auto [left, top, right, bottom] = std::exchange(texture.mChanged, {});
    FreeCopies(1);
    if (!mCopies[0].texture) return;
    const Pixels pixels = Premultiply(texture, left, top, right, bottom);
    const SDL_Rect area{left, top, pixels.width, pixels.height};
    SDL_UpdateTexture(mCopies[0].texture, &area, pixels.bytes.data(), pixels.width * 4);
}

void TextureUpload::FreeCopies(std::size_t first) {
    for (std::size_t i = first; i < mCopies.size(); ++i) {
        if (mCopies[i].texture) SDL_DestroyTexture(std::exchange(mCopies[i].texture, nullptr));
    }
}

void TextureUpload::FreeUnused() {
    ++drawnFrames;
    std::erase_if(uploads, [](const std::shared_ptr<TextureUpload>& upload) {
        const bool isGone = upload.use_count() == 1;
        if (isGone) upload->FreeCopies();
        for (Copy& copy : upload->mCopies) {
            if (copy.texture && drawnFrames - copy.lastDrawn > framesKept) {
                SDL_DestroyTexture(std::exchange(copy.texture, nullptr));
            }
        }
        return isGone;
    });
}

void TextureUpload::FreeAll() {
    for (const auto& upload : uploads) upload->FreeCopies();
}
