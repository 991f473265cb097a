/*
 * Turns the bytes of a picture file into rows of RGBA pixels at the wanted size. Decode() checks
 * the header before anything large is allocated, then SDL_image unpacks the whole picture, and its
 * rows are copied directly or scaled in strips. Failures on the way are thrown as exceptions, and
 * the smart pointers free what was already made.
 */
#include "draw/Bitmap.h"

#include <SDL_image.h>
extern "C" {
#include <libswscale/swscale.h>
}

#include <cstring>
#include <mutex>

#include "draw/PictureHeader.h"
#include "draw/Premultiply.h"

namespace {

using Surface = std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)>;

// Larger pictures are decoded one at a time: each is whole in memory before it is scaled down.
constexpr int mostPixelsInParallel = 2048 * 2048;

// Takes over the surface, or throws SDL's reason when there is none.
Surface Check(SDL_Surface* surface) {
    if (!surface) throw std::runtime_error(SDL_GetError());
    return {surface, SDL_FreeSurface};
}

// A JPEG for printers comes with its four inks (cyan, magenta, yellow, black) in place of colours.
void MixInks(SDL_Surface& picture, bool areInverted) {
    // The value that stands for no ink. What an ink lets through is 255 less its distance from
    // this value, and black dims the other three. With plain values, cyan 55 leaves 200 and black
    // 51 leaves 204, so red becomes 200 * 204 / 255 = 160.
    const int none = areInverted ? 255 : 0;
    for (int y = 0; y < picture.h; ++y) {
        auto* pixel = static_cast<std::uint8_t*>(picture.pixels) + std::ptrdiff_t(y) * picture.pitch;
        for (int x = 0; x < picture.w; ++x, pixel += 4) {
            const auto left = [&](int ink) { return 255 - std::abs(pixel[ink] - none); };
            const auto mix = [&](int ink) { return std::uint8_t(left(ink) * left(3) / 255); };
            // Also makes the pixel opaque: its fourth byte held black ink, and would otherwise be
            // taken for alpha.
            const std::uint32_t color = SDL_MapRGB(picture.format, mix(0), mix(1), mix(2));
            std::memcpy(pixel, &color, 4);
        }
    }
}

Surface Load(std::string_view file, const PictureHeader& header) {
    // SDL_image loads its decoders here, and is not made for several threads doing so.
    static std::once_flag isReady;
    std::call_once(isReady, [] { IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG | IMG_INIT_WEBP); });

    // SDL takes the size as an int, which a larger file would overflow.
    if (file.size() > std::size_t(std::numeric_limits<int>::max()))
        throw std::runtime_error("too large a file");
    // Reads from the caller's bytes without a copy, so `file` has to stay alive until the picture
    // is decoded. The loaders leave the stream open, and it is closed here.
    const std::unique_ptr<SDL_RWops, int (*)(SDL_RWops*)> bytes(
        SDL_RWFromConstMem(file.data(), int(file.size())), SDL_RWclose);
    switch (header.format) {
        case PictureHeader::Format::Png:
            return Check(IMG_LoadPNG_RW(bytes.get()));
        case PictureHeader::Format::Jpeg: {
            Surface picture = Check(IMG_LoadJPG_RW(bytes.get()));
            if (picture->format->BytesPerPixel == 4 && picture->format->Amask)
                MixInks(*picture, header.hasInvertedInks);
            return picture;
        }
        default:
            return Check(IMG_LoadWEBP_RW(bytes.get()));
    }
}

// `to` must be zeroed: pixels of a file's one transparent colour are skipped.
void CopyRows(SDL_Surface& from, int first, int count, std::uint8_t* to, Bitmap::Alpha alpha) {
    // Only wraps the memory at `to`: freeing this surface leaves the pixels in place. The blit
    // below converts to bytes in the order red, green, blue, alpha.
    const Surface target =
        Check(SDL_CreateRGBSurfaceWithFormatFrom(to, from.w, count, 32, from.w * 4, SDL_PIXELFORMAT_RGBA32));
    const SDL_Rect rows{0, first, from.w, count};
    // Copies alpha as it is, where blending would mix the colours with the empty target.
    SDL_SetSurfaceBlendMode(&from, SDL_BLENDMODE_NONE);
    if (SDL_BlitSurface(&from, &rows, target.get(), nullptr) != 0) throw std::runtime_error(SDL_GetError());
    // A palette can hold transparent colours without an alpha mask, so it isn't taken for opaque.
    const bool isOpaque = !from.format->Amask && !from.format->palette;
    if (alpha == Bitmap::Alpha::Premultiplied && !isOpaque)
        Premultiply(to, to, std::size_t(from.w) * std::size_t(count));
}

// Strip by strip, so that there is never a second copy in full size.
void Scale(SDL_Surface& from, int width, int height, std::uint8_t* to, Bitmap::Alpha alpha) {
    constexpr int flags = SWS_AREA | SWS_ACCURATE_RND | SWS_FULL_CHR_H_INT | SWS_FULL_CHR_H_INP;
    const std::unique_ptr<SwsContext, void (*)(SwsContext*)> scaler(
        sws_getContext(from.w, from.h, AV_PIX_FMT_RGBA, width, height, AV_PIX_FMT_RGBA, flags, nullptr,
                       nullptr, nullptr),
        sws_freeContext);
    if (!scaler) throw std::runtime_error("it can't be scaled down");
    constexpr int stripRows = 64;
    std::vector<std::uint8_t> strip;
    // A picture of 100 rows goes through as 64 and then 36.
    for (int first = 0; first < from.h; first += stripRows) {
        const int count = std::min(stripRows, from.h - first);
        strip.assign(std::size_t(from.w + 1) * stripRows * 4, 0);  // libswscale reads a little past the end
        // Premultiplied before scaling, if that is asked for, so that the hidden colour of clear
        // pixels doesn't bleed into the edges.
        CopyRows(from, first, count, strip.data(), alpha);
        const std::uint8_t* const source[4] = {strip.data()};
        std::uint8_t* const target[4] = {to};
        const int sourcePitch[4] = {from.w * 4};
        const int targetPitch[4] = {width * 4};
        // The strips have to come in order, since the scaler keeps rows that the next one needs.
        // The target stays at the first row; libswscale finds the rows to write by itself.
        sws_scale(scaler.get(), source, sourcePitch, first, count, target, targetPitch);
    }
}

}  // namespace

std::vector<std::uint8_t> Bitmap::Decode(std::string_view file, int width, int height, Alpha alpha) {
    const auto header = PictureHeader::Read(file);
    if (!header) throw std::runtime_error("neither PNG, JPEG nor WebP");
    // Comes before the sides are multiplied below: 8192 * 8192 still fits an int.
    if (std::max(header->width, header->height) > longestSide) throw std::runtime_error("too many pixels");

    static std::mutex largePicture;
    // Declared before the surface, and so released after it: the next large picture starts when
    // this one's full-size memory is free again.
    std::unique_lock turn(largePicture, std::defer_lock);
    if (header->width * header->height > mostPixelsInParallel) turn.lock();

    const Surface surface = Load(file, *header);
    // Filled with zeros, as CopyRows() needs it.
    std::vector<std::uint8_t> pixels(std::size_t(width) * std::size_t(height) * 4);
    if (surface->w == width && surface->h == height) {
        CopyRows(*surface, 0, height, pixels.data(), alpha);
    } else {
        Scale(*surface, width, height, pixels.data(), alpha);
    }
    return pixels;
}
