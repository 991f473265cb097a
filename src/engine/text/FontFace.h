#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct FT_FaceRec_;
struct hb_blob_t;
struct hb_buffer_t;
struct hb_font_t;

// The coverage of one glyph, row by row from the top.
struct GlyphBitmap {
    int left = 0;  // from the glyph's origin to the first column
    int top = 0;   // from the baseline up to the upper edge
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> coverage;
};

// One font file. Lengths are for a font size of 1.
class FontFace {
public:
    // What is drawn by rule where a typeface has no file for it.
    struct Imitation {
        bool isBold = false;
        bool isItalic = false;
    };

    // None when there is no usable TrueType or OpenType font.
    static std::shared_ptr<FontFace> Open(const std::string& path);
    static std::shared_ptr<FontFace> FromBytes(const std::vector<std::uint8_t>& bytes);
    std::shared_ptr<FontFace> Imitate(Imitation imitation) const;
    ~FontFace();

    std::uint32_t GetId() const { return mId; }  // no other face ever gets the same
    float GetAscent() const { return mAscent; }
    float GetDescent() const { return mDescent; }
    bool Has(char32_t character) const;

    struct Glyph {
        std::uint32_t id = 0;
        std::uint32_t character = 0;  // the first UTF-16 unit that it stands for
        float advance = 0;
        float x = 0;
        float y = 0;
    };
    // From left to right, whatever the script.
    std::vector<Glyph> Shape(std::u16string_view text) const;

    // Where a glyph's ink begins and ends, from its origin.
    std::pair<float, float> GetInk(std::uint32_t glyph) const;

    // At `size` pixels, moved right by a part of a pixel.
    GlyphBitmap Draw(std::uint32_t glyph, float size, float shift) const;

private:
    FontFace() = default;
    static std::shared_ptr<FontFace> Create(hb_blob_t* blob, Imitation imitation);

    std::uint32_t mId = 0;
    hb_blob_t* mBlob = nullptr;
    FT_FaceRec_* mFace = nullptr;
    hb_font_t* mFont = nullptr;
    hb_buffer_t* mBuffer = nullptr;
    Imitation mImitation;
    float mUnits = 1;  // font units for a size of 1
    float mAscent = 0;
    float mDescent = 0;
};
