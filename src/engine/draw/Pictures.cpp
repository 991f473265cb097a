/*
 * Turns picture files into textures and writes textures out as PNG or JPEG. `ReadPicture` sends a
 * file with a known header to `Bitmap::Decode` and tries all others as SVG; `Read` then multiplies
 * the colours by alpha and makes the texture. While reading, helpers throw, and `ReadPicture`
 * turns that into a log line and an empty result; writing reports failure as false. `Load` and
 * `Save` run the same blocking functions as background tasks and pass the outcome to the caller's
 * answer.
 */
#include "draw/Pictures.h"

#include <SDL_image.h>

#include "base/Background.h"
#include "base/Files.h"
#include "base/Logging.h"
#include "draw/Bitmap.h"
#include "draw/PictureHeader.h"
#include "draw/Premultiply.h"
#include "draw/Screen.h"
#include "draw/TextureUpload.h"

namespace {

struct FreeSurface {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using SvgSurface = std::unique_ptr<SDL_Surface, FreeSurface>;

// The stream only borrows the bytes of `file`, which must outlive it. SDL makes no stream of zero
// bytes, hence the first message. With a height of 0 the drawing keeps its proportions. The result
// may be null, which `Unpack` reports.
SvgSurface DrawSvg(const std::string& file, int width) {
    const std::unique_ptr<SDL_RWops, int (*)(SDL_RWops*)> bytes(
        SDL_RWFromConstMem(file.data(), int(file.size())), SDL_RWclose);
    if (!bytes) throw std::runtime_error("an empty file");
    if (!IMG_isSVG(bytes.get())) throw std::runtime_error("neither PNG, JPEG, WebP nor SVG");
    return SvgSurface(IMG_LoadSizedSVG_RW(bytes.get(), width, 0));
}

struct Picture {
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> pixels;
};

Picture Unpack(SvgSurface surface) {
    if (!surface) throw std::runtime_error(SDL_GetError());
    // Checked before the buffer is sized, so an oversized drawing costs no second block of memory.
    if (std::max(surface->w, surface->h) > Bitmap::longestSide) throw std::runtime_error("too many pixels");
    const int row = surface->w * 4;
    Picture picture{surface->w, surface->h, {}};
    picture.pixels.resize(std::size_t(row) * std::size_t(surface->h));
    // SDL may pad the surface's rows, while the copy is packed: 100 pixels take exactly 400 bytes
    // a row.
    if (SDL_ConvertPixels(surface->w, surface->h, surface->format->format, surface->pixels, surface->pitch,
                          SDL_PIXELFORMAT_RGBA32, picture.pixels.data(), row) != 0) {
        throw std::runtime_error(SDL_GetError());
    }
    return picture;
}

std::optional<Picture> ReadPicture(const std::string& path, int width) {
    try {
        const auto file = Files::Read(path);
        if (!file) throw std::runtime_error("no such file");
        const auto header = PictureHeader::Read(*file);
        if (!header) return Unpack(DrawSvg(*file, width));
        // `width` has no effect here, only on an SVG. Alpha stays straight because `Read`
        // multiplies it in afterwards.
        return Picture{header->width, header->height,
                       Bitmap::Decode(*file, header->width, header->height, Bitmap::Alpha::Straight)};
    } catch (const std::exception& error) {
        LogWarning("The picture " + path + " can't be read: " + error.what());
        return {};
    }
}

using Save = int (*)(SDL_Surface* surface, SDL_RWops* file);  // 0 when it went well

bool WritePicture(const Texture& texture, const std::string& path, Save save) {
    const int width = texture.GetWidth();
    const int height = texture.GetHeight();
    // The surface borrows the texture's pixels and doesn't free them. SDL asks for a pointer that
    // isn't const, though saving only reads.
    const SvgSurface surface(
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(texture.GetPixels().data()), width,
                                           height, 32, width * 4, SDL_PIXELFORMAT_RGBA32));
    // Pixels that can't be packed take a little more than they do plain.
    std::string file(texture.GetPixels().size() + texture.GetPixels().size() / 100 + 10'000, '\0');
    // This stream can't grow, so a save that needs more room fails. A texture of 100 by 100 pixels
    // has 40,000 bytes and gets 50,400.
    SDL_RWops* bytes = SDL_RWFromMem(file.data(), int(file.size()));
    if (!surface || !bytes || save(surface.get(), bytes) != 0) {
        LogError("The picture " + path + " can't be written: " + SDL_GetError());
        if (bytes) SDL_RWclose(bytes);
        return false;
    }
    // The position is the number of bytes written, and has to be asked before the stream is
    // closed. Without the cut, the unused zeros would end up in the file.
    file.resize(std::size_t(SDL_RWtell(bytes)));
    SDL_RWclose(bytes);
    return Files::Write(path, file);
}

bool WriteJpeg(const Texture& texture, const std::string& path) {
    return WritePicture(texture, path, [](SDL_Surface* surface, SDL_RWops* file) {
        constexpr int quality = 92;
        // The 0 keeps SDL_image from closing the stream, which `WritePicture` still needs.
        return IMG_SaveJPG_RW(surface, file, 0, quality);
    });
}

}  // namespace

std::shared_ptr<Texture> Pictures::Read(const std::string& path, int width) {
    auto picture = ReadPicture(path, width);
    if (!picture) return nullptr;
    auto& pixels = picture->pixels;
    // Works in place, with four bytes to a pixel. A part of 200 with alpha 128 becomes 100.
    Premultiply(pixels.data(), pixels.data(), pixels.size() / 4);
    const auto readAgain = [path, width] {
        auto again = ReadPicture(path, width).value_or(Picture());
        SDL_TLSCleanup();  // on whatever thread
        return std::make_shared<Texture>(again.width, again.height, std::move(again.pixels));
    };
    return std::make_shared<Texture>(picture->width, picture->height, std::move(pixels), readAgain);
}

void Pictures::Load(const Subscriber& owner, std::string path,
                    std::function<void(std::shared_ptr<Texture>)> answer, int width) {
    Background::Run<std::shared_ptr<Texture>>(
        owner,
        [path = std::move(path), width] {
            // The task owns its copy of the path, so the caller's string may be gone by now.
            auto texture = Read(path, width);
            SDL_TLSCleanup();  // SDL keeps its last error for every thread, and knows the end only of its own
            return texture;
        },
        [answer = std::move(answer)](std::optional<std::shared_ptr<Texture>> texture) {
            // A task without a result and an unreadable picture both reach the caller as null.
            // Without an open screen the texture is still answered, just not prepared.
            if (texture && *texture && Screen::IsOpen()) TextureUpload::Prepare(*texture);
            answer(texture ? std::move(*texture) : nullptr);
        });
}

bool Pictures::WritePng(const Texture& texture, const std::string& path) {
    return WritePicture(texture, path, [](SDL_Surface* surface, SDL_RWops* file) {
        return IMG_SavePNG_RW(surface, file, 0);
    });
}

void Pictures::Save(const Subscriber& owner, std::shared_ptr<Texture> texture, std::string path,
                    std::function<void(bool)> answer) {
    Background::Run<bool>(
        owner,
        [texture = std::move(texture), path = std::move(path)] {
            // The ending is compared by case: ".JPG" and ".jpeg" give a PNG.
            const bool isWritten =
                path.ends_with(".jpg") ? WriteJpeg(*texture, path) : WritePng(*texture, path);
            SDL_TLSCleanup();
            return isWritten;
        },
        [answer = std::move(answer)](std::optional<bool> isWritten) { answer(isWritten.value_or(false)); });
}
