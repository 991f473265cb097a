#include "draw/Pictures.h"

#include <mutex>

#include <SDL_image.h>

#include "base/Background.h"
#include "base/Files.h"
#include "base/Logging.h"
#include "draw/PictureHeader.h"
#include "draw/Premultiply.h"
#include "draw/Screen.h"
#include "draw/TextureUpload.h"

namespace {

struct FreeSurface {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

// More than any screen can show; a file that claims more would only eat up the memory.
constexpr int longestSide = 8192;

Surface Decode(const std::string& file, int width) {
    // The library loads its decoders here, and is not made for several threads doing so.
    static std::once_flag isReady;
    std::call_once(isReady, [] { IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG | IMG_INIT_WEBP); });

    if (file.size() > std::size_t(std::numeric_limits<int>::max()))
        throw std::runtime_error("too large a file");
    const std::unique_ptr<SDL_RWops, int (*)(SDL_RWops*)> bytes(
        SDL_RWFromConstMem(file.data(), int(file.size())), SDL_RWclose);
    if (!bytes) throw std::runtime_error("an empty file");

    const auto header = PictureHeader::Read(file);
    if (!header) {
        if (!IMG_isSVG(bytes.get())) throw std::runtime_error("neither PNG, JPEG, WebP nor SVG");
        return Surface(IMG_LoadSizedSVG_RW(bytes.get(), width, 0));
    }
    if (std::max(header->width, header->height) > longestSide) throw std::runtime_error("too many pixels");
    switch (header->format) {
        case PictureHeader::Format::Png:
            return Surface(IMG_LoadPNG_RW(bytes.get()));
        case PictureHeader::Format::Jpeg:
            return Surface(IMG_LoadJPG_RW(bytes.get()));
        default:
            return Surface(IMG_LoadWEBP_RW(bytes.get()));
    }
}

struct Picture {
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> pixels;
};

Picture Unpack(Surface surface) {
    if (surface && surface->format->palette) {
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    }
    if (!surface) throw std::runtime_error(SDL_GetError());
    if (std::max(surface->w, surface->h) > longestSide) throw std::runtime_error("too many pixels");
    const int row = surface->w * 4;
    Picture picture{surface->w, surface->h, {}};
    picture.pixels.resize(std::size_t(row) * std::size_t(surface->h));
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
        return Unpack(Decode(*file, width));
    } catch (const std::exception& error) {
        LogWarning("The picture " + path + " can't be read: " + error.what());
        return {};
    }
}

using Save = int (*)(SDL_Surface* surface, SDL_RWops* file);  // 0 when it went well

bool WritePicture(const Texture& texture, const std::string& path, Save save) {
    const int width = texture.GetWidth();
    const int height = texture.GetHeight();
    const Surface surface(
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(texture.GetPixels().data()), width,
                                           height, 32, width * 4, SDL_PIXELFORMAT_RGBA32));
    // Pixels that can't be packed take a little more than they do plain.
    std::string file(texture.GetPixels().size() + texture.GetPixels().size() / 100 + 10'000, '\0');
    SDL_RWops* bytes = SDL_RWFromMem(file.data(), int(file.size()));
    if (!surface || !bytes || save(surface.get(), bytes) != 0) {
        LogError("The picture " + path + " can't be written: " + SDL_GetError());
        if (bytes) SDL_RWclose(bytes);
        return false;
    }
    file.resize(std::size_t(SDL_RWtell(bytes)));
    SDL_RWclose(bytes);
    return Files::Write(path, file);
}

bool WriteJpeg(const Texture& texture, const std::string& path) {
    return WritePicture(texture, path, [](SDL_Surface* surface, SDL_RWops* file) {
        constexpr int quality = 92;
        return IMG_SaveJPG_RW(surface, file, 0, quality);
    });
}

}  // namespace

std::shared_ptr<Texture> Pictures::Read(const std::string& path, int width) {
    auto picture = ReadPicture(path, width);
    if (!picture) return nullptr;
    auto& pixels = picture->pixels;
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
            auto texture = Read(path, width);
            SDL_TLSCleanup();  // SDL keeps its last error for every thread, and knows the end only of its own
            return texture;
        },
        [answer = std::move(answer)](std::optional<std::shared_ptr<Texture>> texture) {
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
            const bool isWritten =
                path.ends_with(".jpg") ? WriteJpeg(*texture, path) : WritePng(*texture, path);
            SDL_TLSCleanup();
            return isWritten;
        },
        [answer = std::move(answer)](std::optional<bool> isWritten) { answer(isWritten.value_or(false)); });
}
