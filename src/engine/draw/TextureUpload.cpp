/*
 * Keeps the renderer's copies of textures: one in full size and smaller ones, each half of the one
 * before, for pictures drawn much reduced. Get brings the full copy up to date, then walks down
 * the halves and makes those that it needs. The list of uploads shares each entry with its
 * texture, which is how FreeUnused notices that a texture is gone. FreeUnused also advances the
 * counter by which copies age, so their age is measured in its calls.
 */
#include "draw/TextureUpload.h"

#include <SDL.h>

#include <chrono>

#include "base/Logging.h"
#include "draw/Premultiply.h"
#include "draw/Renderer.h"

namespace {

std::vector<std::shared_ptr<TextureUpload>> uploads;
std::vector<std::weak_ptr<Texture>> prepared;
unsigned drawnFrames = 0;
constexpr unsigned framesKept = 60;
// Of pixels for one on the screen, in each direction. Smooth scaling copes with a little more than two, and a
// copy costs more than its own memory: graphics drivers keep what it was drawn from for a while.
constexpr float highestDensity = 2.5f;

SDL_Texture* Create(SDL_Renderer* renderer, SDL_TextureAccess access, int width, int height, bool isSmooth) {
    SDL_Texture* texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, access, width, height);
    if (texture) {
        SDL_SetTextureScaleMode(texture, isSmooth ? SDL_ScaleModeLinear : SDL_ScaleModeNearest);
        SDL_SetTextureBlendMode(texture, Renderer::GetBlending());
    }
    return texture;
}

// At half the size, smooth scaling gives each pixel the mean of four. All halves are drawn piece by piece on
// one target and copied from there: SDL keeps a framebuffer for every size of target that it has met,
// and each keeps the memory of its last texture, even of a destroyed one.
SDL_Texture* drawnOn = nullptr;
constexpr int pieceSize = 512;

bool CopyHalf(SDL_Renderer* renderer, SDL_Texture* from, SDL_Texture* half, SDL_Point size) {
    std::vector<std::uint8_t> pixels(std::size_t(pieceSize) * pieceSize * 4);
    for (int top = 0; top < size.y; top += pieceSize) {
        for (int left = 0; left < size.x; left += pieceSize) {
            // The whole picture is drawn each time, shifted so that the wanted piece falls on the
            // target. A half 1200 wide takes pieces at 0, 512 and 1024, the last 176 wide.
            const SDL_Rect whole{-left, -top, size.x, size.y};
            const SDL_Rect piece{0, 0, std::min(pieceSize, size.x - left), std::min(pieceSize, size.y - top)};
            const SDL_Rect place{left, top, piece.w, piece.h};
            if (SDL_RenderCopy(renderer, from, nullptr, &whole) != 0 ||
                SDL_RenderReadPixels(renderer, &piece, SDL_PIXELFORMAT_RGBA32, pixels.data(),
                                     pieceSize * 4) != 0 ||
                SDL_UpdateTexture(half, &place, pixels.data(), pieceSize * 4) != 0)
                return false;
        }
    }
    return true;
}

SDL_Texture* Halve(SDL_Renderer* renderer, SDL_Texture* from) {
    SDL_Point size;
    SDL_QueryTexture(from, nullptr, nullptr, &size.x, &size.y);
    size = {std::max(1, size.x / 2), std::max(1, size.y / 2)};
    if (!drawnOn) drawnOn = Create(renderer, SDL_TEXTUREACCESS_TARGET, pieceSize, pieceSize, false);
    SDL_Texture* half = Create(renderer, SDL_TEXTUREACCESS_STATIC, size.x, size.y, true);
    if (!half) return nullptr;

    SDL_Texture* target = SDL_GetRenderTarget(renderer);
    SDL_Rect clip;  // lost when the target changes
    SDL_RenderGetClipRect(renderer, &clip);
    // Pixels replace what the last piece left on the target, alpha included, rather than blend
    // with it.
    SDL_SetTextureBlendMode(from, SDL_BLENDMODE_NONE);
    const bool isCopied =
        drawnOn && SDL_SetRenderTarget(renderer, drawnOn) == 0 && CopyHalf(renderer, from, half, size);
    SDL_SetTextureBlendMode(from, Renderer::GetBlending());
    SDL_SetRenderTarget(renderer, target);
    // SDL reports an empty rectangle when nothing is clipped, and takes a null pointer to switch
    // clipping off.
    SDL_RenderSetClipRect(renderer, SDL_RectEmpty(&clip) ? nullptr : &clip);
    if (!isCopied) SDL_DestroyTexture(std::exchange(half, nullptr));
    return half;
}

}  // namespace

SDL_Texture* TextureUpload::Get(SDL_Renderer* renderer, Texture& texture, float density) {
    if (!texture.mUpload) uploads.push_back(texture.mUpload = std::make_shared<TextureUpload>());
    TextureUpload& upload = *texture.mUpload;
    upload.Update(renderer, texture);

    Copy* copy = &upload.mCopies[0];
    // At a density of 6 the first half brings it to 3 and the second to 1.5, which is low enough,
    // if mCopies has room for both. When a half can't be made, the last larger copy serves.
    for (std::size_t i = 1; i < upload.mCopies.size() && density > highestDensity && texture.isSmooth;
         ++i, density /= 2) {
        Copy& half = upload.mCopies[i];
        if (!half.texture && copy->texture) half.texture = Halve(renderer, copy->texture);
        if (!half.texture) break;
        copy = &half;
    }
    // The full copy counts as drawn too, since the halves come from it.
    copy->lastDrawn = upload.mCopies[0].lastDrawn = drawnFrames;
    return copy->texture;
}

// Brings the copy in full size up to date.
void TextureUpload::Update(SDL_Renderer* renderer, Texture& texture) {
    auto [left, top, right, bottom] = std::exchange(texture.mChanged, {});
    SDL_Texture*& full = mCopies[0].texture;
    // A refusal is remembered, so the error is logged once and not at each drawing. A new copy has
    // no content yet, so the area grows to the whole picture.
    if (!full && !mIsRefused && texture.mWidth > 0 && texture.mHeight > 0) {
        full = Create(renderer, SDL_TEXTUREACCESS_STATIC, texture.mWidth, texture.mHeight, texture.isSmooth);
        mIsRefused = !full;
        if (mIsRefused) LogError(std::string("A picture can't be drawn: ") + SDL_GetError());
        left = top = 0;
        right = texture.mWidth;
        bottom = texture.mHeight;
    }
    if (!full || right <= left) return;
    // They were made from the old pixels; Get makes them again.
    FreeCopies(1);

    const int width = right - left;
    // These cover the whole picture and fit the area, because a write to a file's picture throws
    // them away.
    auto pixels = std::exchange(texture.mPremultiplied, {});
    if (pixels.empty()) {
        pixels.resize(std::size_t(width) * std::size_t(bottom - top) * 4);
        for (int row = top; row < bottom; ++row) {
            const std::size_t from = (std::size_t(row) * std::size_t(texture.mWidth) + std::size_t(left)) * 4;
            Premultiply(&texture.GetPixels()[from], &pixels[std::size_t(row - top) * std::size_t(width) * 4],
                        std::size_t(width));
        }
    }
    // With no pixels in memory, FreeUnused has to spare this copy, or drawing it later would mean
    // reading the file again.
    mIsOnlyCopy = texture.mPixels.empty();
    const SDL_Rect area{left, top, width, bottom - top};
    SDL_UpdateTexture(full, &area, pixels.data(), width * 4);
}

void TextureUpload::Prepare(const std::shared_ptr<Texture>& texture) { prepared.push_back(texture); }

void TextureUpload::UploadPrepared(SDL_Renderer* renderer) {
    using Clock = std::chrono::steady_clock;
    const auto end = Clock::now() + std::chrono::milliseconds(8);
    // The time is checked before each picture, so a large one can overrun it; the rest wait for
    // the next call.
    while (!prepared.empty() && Clock::now() < end) {
        if (const auto texture = prepared.back().lock()) Get(renderer, *texture, 1);
        prepared.pop_back();
    }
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
            const bool isNeeded = &copy == &upload->mCopies[0] && upload->mIsOnlyCopy;
            // Unsigned subtraction stays right when the counter wraps. A copy last drawn at 100
            // goes when the counter reaches 161.
            if (copy.texture && !isNeeded && drawnFrames - copy.lastDrawn > framesKept) {
                SDL_DestroyTexture(std::exchange(copy.texture, nullptr));
            }
        }
        return isGone;
    });
}

void TextureUpload::FreeAll() {
    // This has to happen before the renderer is destroyed, since SDL destroys its textures with
    // it. The entries stay, so a later Get can fill them anew.
    for (const auto& upload : uploads) upload->FreeCopies();
    if (drawnOn) SDL_DestroyTexture(std::exchange(drawnOn, nullptr));
}
