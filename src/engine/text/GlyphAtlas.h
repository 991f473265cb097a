#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <unordered_map>
#include <vector>

#include "draw/Texture.h"

class FontFace;

// Glyphs drawn once at the size in which they are seen, white with their coverage as opacity.
class GlyphAtlas {
public:
    // Letters stand at quarters of a pixel, or small text would look unevenly spaced.
    static constexpr int stepsPerPixel = 4;

    struct Page;
    struct Picture {
        const Page* page = nullptr;  // none for a glyph without ink
        Rect uv;
        Rect place;  // in pixels from the glyph's origin
    };

    static GlyphAtlas& Get();
    ~GlyphAtlas();

    // At `size` pixels, `step` to the right of a pixel's edge.
    const Picture& Find(const FontFace& face, std::uint32_t glyph, float size, int step);

private:
    struct Key {
        std::uint32_t face = 0;
        std::uint32_t glyph = 0;
        float size = 0;
        int step = 0;
        bool operator==(const Key&) const = default;
    };
    struct KeyHash {
        std::size_t operator()(const Key& key) const;
    };

    std::optional<Picture> Draw(const FontFace& face, const Key& key);  // none when there is no room
    void DropUnusedPages();

    std::vector<std::unique_ptr<Page>> mPages;
    std::unordered_map<Key, Picture, KeyHash> mPictures;
    std::int64_t mFullInFrame = -1;
};

// A texture with glyphs in rows, each row as high as its first glyph.
struct GlyphAtlas::Page {
    static constexpr int sideLength = 1024;
    struct Row {
        int bottom = 0;
        int height = 0;
        int end = 0;
    };

    Page();
    // The lower left corner of free space; none when the page is full.
    std::optional<std::pair<int, int>> Reserve(int width, int height);

    std::shared_ptr<Texture> texture;
    std::vector<Row> rows;
};
