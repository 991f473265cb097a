/*
 * Turns picture files into textures within a memory budget. Each request takes the same path: the
 * file's size, the sides in its header, the scale, a claim on MediaMemory, and only then the
 * decoding, so that a picture that is too large is refused before it costs much. A failure on the
 * way throws, and ReadFor turns it into null. Read does this on the calling thread, while Load and
 * LoadWhole pass it to Background::Run and answer in a second step.
 */
#include "draw/OutsidePictures.h"

#include <SDL_thread.h>

#include <atomic>
#include <filesystem>

#include "base/Background.h"
#include "base/Files.h"
#include "base/Logging.h"
#include "base/MediaMemory.h"
#include "draw/Bitmap.h"
#include "draw/PictureHeader.h"
#include "draw/Screen.h"
#include "draw/TextureUpload.h"

namespace {

constexpr std::uintmax_t largestFile = 48 << 20;
// A picture takes at most this part of the memory that is left, so that some is left for the next.
constexpr double largestShare = 1.0 / 6;
// Rather than scaled down further for want of memory, it is left out, which also saves the time to decode it.
constexpr double smallestScale = 0.25;
// libswscale crashes from about 1/130 on; drawing does the rest.
constexpr double mostShrunk = 1.0 / 32;

// Atomic, as worker threads read it; once set, it stays set.
std::atomic<bool> skipsLarge = false;

std::string ReadFile(const std::string& path) {
    // When the size can't be found, Files::Read settles whether there is a file.
    std::error_code missing;
    const auto size = std::filesystem::file_size(path, missing);
    if (!missing && size > largestFile) throw std::runtime_error("too large a file");
    auto file = Files::Read(path);
    if (!file) throw std::runtime_error("no such file");
    return std::move(*file);
}

// Refuses also keeps ReadFor from logging a failure.
enum class Shortage { Shrinks, Refuses };

double ChooseScale(const PictureHeader& header, Vec2 shown, const std::string& path, Shortage shortage) {
    // The larger ratio, so that both sides cover `shown`: 4000 x 3000 for 400 x 400 gives 0.133,
    // or 533 x 400. An empty `shown` gives 0, and so the full size.
    const double covering = std::max(double(shown.x) / header.width, double(shown.y) / header.height);
    const double wanted = covering > 0 ? std::clamp(covering, mostShrunk, 1.0) : 1;
    // A root, since pixels grow with the square of the scale, at 4 bytes each. With 96 million
    // bytes left, a sixth holds 4 million pixels, so 4000 x 4000 gets 0.5.
    const double affordable =
        std::sqrt(double(MediaMemory::GetLeft()) * largestShare / 4 / header.width / header.height);
    if (affordable >= wanted) return wanted;
    if (shortage == Shortage::Refuses || affordable < wanted * smallestScale)
        throw std::runtime_error("no memory is left for pictures");
    LogWarning("The picture " + path + " is scaled down to save memory");
    // When `wanted` is itself near 1/32, a quarter of it would fall below that limit.
    return std::max(affordable, mostShrunk);
}

std::shared_ptr<Texture> MakeGrey(const PictureHeader& header) {
    const int width = header.width / 8 + 1;
    const int height = header.height / 8 + 1;
    return std::make_shared<Texture>(width, height,
                                     std::vector<std::uint8_t>(std::size_t(width * height) * 4, 200));
}

std::shared_ptr<Texture> ReadOrThrow(const std::string& path, Vec2 shown, Shortage shortage) {
    const std::string file = ReadFile(path);
    const auto header = PictureHeader::Read(file);
    if (!header) throw std::runtime_error("neither PNG, JPEG nor WebP");
    if (std::max(header->width, header->height) > Bitmap::longestSide)
        throw std::runtime_error("too many pixels");
    // Judged by area, so 400 x 400 is still decoded. It comes before the claim, as the grey
    // picture takes nothing from MediaMemory.
    if (skipsLarge && header->width * header->height > 400 * 400) return MakeGrey(*header);

    const double scale = ChooseScale(*header, shown, path, shortage);
    // A thin side can round to 0: 10 pixels at 1/32 are 0.3.
    const int width = std::max(1, int(std::lround(header->width * scale)));
    const int height = std::max(1, int(std::lround(header->height * scale)));
    // GetLeft only told how much was free, so the claim itself can still fail.
    const auto claim = MediaMemory::Take(std::size_t(width) * std::size_t(height) * 4);
    if (!claim) throw std::runtime_error("no memory is left for pictures");

    // Holds the path and the chosen size instead of the file's bytes, so the file must still be
    // there; if it isn't, the result is null.
    const auto readAgain = [path, width, height]() -> std::shared_ptr<Texture> {
        std::shared_ptr<Texture> texture;
        try {
            texture = std::make_shared<Texture>(
                width, height, Bitmap::Decode(ReadFile(path), width, height, Bitmap::Alpha::Straight));
        } catch (const std::exception& error) {
            LogWarning("The picture " + path + " can't be read again: " + error.what());
        }
        SDL_TLSCleanup();
        return texture;
    };
    auto pixels = Bitmap::Decode(file, width, height, Bitmap::Alpha::Premultiplied);
    auto texture = std::make_shared<Texture>(width, height, std::move(pixels), readAgain);
    return MediaMemory::Attach(std::move(texture), claim);
}

std::shared_ptr<Texture> ReadFor(const std::string& path, Vec2 shown, Shortage shortage) {
    std::shared_ptr<Texture> texture;
    try {
        texture = ReadOrThrow(path, shown, shortage);
    } catch (const std::exception& error) {
        if (shortage == Shortage::Shrinks)
            LogWarning("The picture " + path + " can't be read: " + error.what());
    }
    SDL_TLSCleanup();  // SDL keeps its last error for every thread, and knows the end only of its own
    return texture;
}

void LoadFor(const Subscriber& owner, std::string path, std::function<void(std::shared_ptr<Texture>)> answer,
             Vec2 shown, Shortage shortage) {
    Background::Run<std::shared_ptr<Texture>>(
        owner, [path = std::move(path), shown, shortage] { return ReadFor(path, shown, shortage); },
        [answer = std::move(answer)](std::optional<std::shared_ptr<Texture>> texture) {
            // Run may give nothing and ReadFor may give null; `answer` gets null for both.
            if (texture && *texture && Screen::IsOpen()) TextureUpload::Prepare(*texture);
            answer(texture.value_or(nullptr));
        });
}

}  // namespace

std::shared_ptr<Texture> OutsidePictures::Read(const std::string& path, Vec2 shown) {
    return ReadFor(path, shown, Shortage::Shrinks);
}

void OutsidePictures::Load(const Subscriber& owner, std::string path,
                           std::function<void(std::shared_ptr<Texture>)> answer, Vec2 shown) {
    LoadFor(owner, std::move(path), std::move(answer), shown, Shortage::Shrinks);
}

void OutsidePictures::LoadWhole(const Subscriber& owner, std::string path,
                                std::function<void(std::shared_ptr<Texture>)> answer) {
    // An empty size asks for the full scale, so whatever affords less counts as a shortage.
    LoadFor(owner, std::move(path), std::move(answer), {}, Shortage::Refuses);
}

void OutsidePictures::SkipLarge() { skipsLarge = true; }
