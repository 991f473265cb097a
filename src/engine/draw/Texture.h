#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "base/Color.h"
#include "base/Geometry.h"
#include "base/Ref.h"

class TextureUpload;

// A picture's pixels, shared by all who show it. The drawing side uploads it when first drawn.
class Texture {
public:
    // Row by row from the top, red, green, blue and alpha, not premultiplied.
    Texture(int width, int height, std::vector<std::uint8_t> pixels);
    // Of a file that can be read again: its pixels, premultiplied here, take up memory only until they are
    // uploaded, and from when somebody asks for them.
    using Reader = std::function<std::shared_ptr<Texture>()>;
    Texture(int width, int height, std::vector<std::uint8_t> premultiplied, Reader read);
    ~Texture();

    int GetWidth() const { return mWidth; }
    int GetHeight() const { return mHeight; }
    Rect GetRect() const { return {0, 0, float(mWidth), float(mHeight)}; }
    bool IsOpaque() const { return mIsOpaque; }  // known only of a file's pixels, until they are written

    // Points count from the lower left corner. Outside the picture: transparent, and writing does nothing.
    Color GetPixel(int x, int y) const;
    void SetPixel(int x, int y, Color color);
    const std::vector<std::uint8_t>& GetPixels() const;
    std::vector<std::uint8_t>& EditPixels();  // shown from the next frame on; don't keep the answer
    std::vector<std::uint8_t>& EditPixels(const Rect& part);  // the same for those who write there only
    std::shared_ptr<Texture> Copy() const;                    // a private one, to write into

    // Reads the pixels off the main loop, for somebody who will want them at once.
    static void ReadAhead(const Subscriber& owner, const std::shared_ptr<Texture>& texture);

    bool isSmooth = true;

private:
    friend class TextureUpload;

    // What was written since the last upload, from the upper left corner.
    struct Area {
        int left = 0, top = 0, right = 0, bottom = 0;
        bool IsEmpty() const { return right <= left; }
    };

    const std::uint8_t* Find(int x, int y) const;
    void MarkChanged(Area area);
    void TakePixels(const std::shared_ptr<Texture>& read) const;

    int mWidth = 0;
    int mHeight = 0;
    bool mIsOpaque = false;
    mutable std::vector<std::uint8_t> mPixels;
    std::vector<std::uint8_t> mPremultiplied;
    Reader mRead;
    Area mChanged;
    std::shared_ptr<TextureUpload> mUpload;
};
