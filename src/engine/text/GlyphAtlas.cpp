/*
 * Keeps rendered glyphs in shared textures, one picture for each face, glyph, size and step within
 * a pixel. On a miss, Find has Draw render the glyph, reserve a spot in a page and copy the
 * coverage there as opacity. When the pages are full, Draw adds another, from a certain number on
 * only after dropping those that nothing else holds. If there is still no room, Find gives an
 * empty picture and draws nothing new until the next frame.
 */
#include "text/GlyphAtlas.h"

#include "base/Clock.h"
#include "text/FontFace.h"

namespace {

constexpr float largestSize = 400;  // what is larger is drawn enlarged
constexpr std::size_t usualPages = 4;
constexpr std::size_t mostPages = 24;  // with more letters than these hold on show at once, some stay unseen
constexpr int gap = 1;                 // keeps neighbours out of smooth edges

}  // namespace

GlyphAtlas& GlyphAtlas::Get() {
    static GlyphAtlas atlas;
    return atlas;
}

GlyphAtlas::~GlyphAtlas() = default;

std::size_t GlyphAtlas::KeyHash::operator()(const Key& key) const {
    std::size_t hash = key.face;
    for (const std::size_t part :
         {std::size_t{key.glyph}, std::hash<float>()(key.size), static_cast<std::size_t>(key.step)}) {
        hash = (hash ^ part) * 0x9E3779B97F4A7C15u;
        hash ^= hash >> 32;
    }
    return hash;
}

const GlyphAtlas::Picture& GlyphAtlas::Find(const FontFace& face, std::uint32_t glyph, float size, int step) {
    const Key key{face.GetId(), glyph, size, step};
    const auto found = mPictures.find(key);
    if (found != mPictures.end()) return found->second;
    static const Picture none;
    const auto picture = mFullInFrame == Clock::GetFrame() ? std::nullopt : Draw(face, key);
    // The reference outlives later insertions but not DropUnusedPages, which a later Find may
    // call, so callers should be done with it before they ask for the next glyph.
    if (picture) return mPictures[key] = *picture;
    mFullInFrame = Clock::GetFrame();
    return none;
}

std::optional<GlyphAtlas::Picture> GlyphAtlas::Draw(const FontFace& face, const Key& key) {
    // A size of 1000 is drawn at 400, and its place is enlarged by 2.5 below.
    const float size = std::min(key.size, largestSize);
    const GlyphBitmap bitmap = face.Draw(key.glyph, size, static_cast<float>(key.step) / stepsPerPixel);
    // Such a picture without a page is kept too, so the glyph isn't rendered again. The limit also
    // ensures that a new page has room: 1023 and the gap make just 1024.
    if (bitmap.coverage.empty() || bitmap.width >= Page::sideLength || bitmap.height >= Page::sideLength)
        return Picture();

    Page* page = nullptr;
    std::optional<std::pair<int, int>> corner;
    for (auto it = mPages.begin(); it != mPages.end() && !corner; ++it) {
        page = it->get();
        corner = page->Reserve(bitmap.width, bitmap.height);
    }
    if (!corner) {
        if (mPages.size() >= usualPages) DropUnusedPages();
        if (mPages.size() >= mostPages) return std::nullopt;
        page = mPages.emplace_back(std::make_unique<Page>()).get();
        corner = page->Reserve(bitmap.width, bitmap.height);
    }

    const auto [left, bottom] = *corner;
    auto coverage = bitmap.coverage.begin();
    // Coverage starts with the top row, but the page counts its rows from the bottom.
    for (int y = bitmap.height - 1; y >= 0; --y) {
        for (int x = 0; x < bitmap.width; ++x, ++coverage) {
            if (*coverage) page->texture->SetPixel(left + x, bottom + y, {1, 1, 1, *coverage / 255.0f});
        }
    }

    constexpr float part = 1.0f / Page::sideLength;
    const Vec2 extent{static_cast<float>(bitmap.width), static_cast<float>(bitmap.height)};
    const float enlarged = key.size / size;
    return Picture{page,
                   {left * part, bottom * part, extent.x * part, extent.y * part},
                   {static_cast<float>(bitmap.left) * enlarged,
                    static_cast<float>(bitmap.top - bitmap.height) * enlarged, extent.x * enlarged,
                    extent.y * enlarged}};
}

void GlyphAtlas::DropUnusedPages() {
    // A count of 1 means that only the page itself holds the texture. What still shows it must
    // therefore hold the pointer.
    const auto isUnused = [](const Page& page) { return page.texture.use_count() == 1; };
    // Pictures go first, as they point to the pages that are deleted next.
    std::erase_if(mPictures,
                  [&](const auto& entry) { return !entry.second.page || isUnused(*entry.second.page); });
    std::erase_if(mPages, [&](const auto& page) { return isUnused(*page); });
}

GlyphAtlas::Page::Page() {
    std::vector<std::uint8_t> pixels(std::size_t{4} * sideLength * sideLength, 255);
    // Only the opacity is cleared. Empty pixels stay white, so smoothing at a glyph's edge doesn't
    // darken it.
    for (std::size_t i = 3; i < pixels.size(); i += 4) pixels[i] = 0;
    texture = std::make_shared<Texture>(sideLength, sideLength, std::move(pixels));
}

std::optional<std::pair<int, int>> GlyphAtlas::Page::Reserve(int width, int height) {
    width += gap;
    height += gap;
    Row* best = nullptr;
    for (Row& row : rows) {
        const bool isFitting = row.end + width <= sideLength && row.height >= height;
        if (isFitting && (!best || row.height < best->height)) best = &row;
    }
    const int free = rows.empty() ? 0 : rows.back().bottom + rows.back().height;
    // For a height of 20, a row above 25 is wasteful. It is still used when no space is left for a
    // new row.
    const bool isWasteful = best && best->height > height + height / 4;
    if ((!best || isWasteful) && free + height <= sideLength) best = &rows.emplace_back(Row{free, height, 0});
    if (!best) return {};
    return std::pair(std::exchange(best->end, best->end + width), best->bottom);
}
