#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "base/FieldType.h"
#include "draw/Texture.h"

// A part of a picture, as images show it.
struct Sprite {
    std::shared_ptr<Texture> texture;  // none for an asset: images decode it when they show it
    Rect rect;                         // in pixels of the texture, from its lower left corner
    Margins border;                    // what keeps its size when sliced
    float pixelsPerUnit = 100;         // 100 shows a pixel as one canvas unit
    std::string name;                  // an asset's path below assets/
    std::string file;                  // and on the disk

    static std::shared_ptr<Sprite> Create(std::shared_ptr<Texture> texture, Rect rect, Margins border = {},
                                          float pixelsPerUnit = 100);
    static std::shared_ptr<Sprite> Create(std::shared_ptr<Texture> texture);  // all of it
    // An asset by its path below assets/, "icons/star.svg"; only its size is read. An SVG file can
    // name its border, one width for all sides: <svg data-border="40" ...>.
    static std::shared_ptr<Sprite> Find(std::string_view path);

    // For those who work with the pixels: decodes an asset at once, at its own size.
    const std::shared_ptr<Texture>& ReadTexture();
};

template <>
struct ValueForm<std::shared_ptr<Sprite>> {
    static constexpr const char* name = "picture";
    static Value ToValue(const std::shared_ptr<Sprite>& sprite);
    static bool FromValue(const Value& value, std::shared_ptr<Sprite>& sprite);
};
