/*
 * Opens the same font bytes with two libraries: HarfBuzz turns text into placed glyphs, and
 * FreeType draws their outlines. Open, FromBytes and Imitate differ in the blob and imitation that
 * they hand to Create, which takes over the blob's reference. Shape and GetInk answer for a font
 * size of 1, while Draw works in pixels. Shape reuses the face's one buffer and Draw its one glyph
 * slot, so calls on the same face must not overlap.
 */
#include "text/FontFace.h"

#include <hb.h>

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

namespace {

FT_Library GetLibrary() {
    static const FT_Library library = [] {
        FT_Library created = nullptr;
        if (FT_Init_FreeType(&created) != 0) throw std::runtime_error("FreeType doesn't start");
        return created;
    }();
    return library;
}

constexpr float boldStrength = 1 / 28.f;  // of the font size
// In 16.16 fixed point: x grows by 0x3800 / 0x10000 = 0.21875 of y. A point 16 pixels above the
// baseline moves 3.5 to the right, and the baseline itself stays.
constexpr FT_Matrix slant{0x10000, 0x3800, 0, 0x10000};

}  // namespace

std::shared_ptr<FontFace> FontFace::Open(const std::string& path) {
    return Create(hb_blob_create_from_file(path.c_str()), {});
}

std::shared_ptr<FontFace> FontFace::FromBytes(const std::vector<std::uint8_t>& bytes) {
    // The bytes are copied, so the caller's vector may go afterwards.
    return Create(
        hb_blob_create(reinterpret_cast<const char*>(bytes.data()), static_cast<unsigned>(bytes.size()),
                       HB_MEMORY_MODE_DUPLICATE, nullptr, nullptr),
        {});
}

std::shared_ptr<FontFace> FontFace::Imitate(Imitation imitation) const {
    // The bytes are shared, but the new face has its own id, which keeps its pictures in the atlas
    // apart from the plain ones.
    return Create(hb_blob_reference(mBlob), imitation);
}

std::shared_ptr<FontFace> FontFace::Create(hb_blob_t* blob, Imitation imitation) {
    static std::uint32_t count = 0;
    std::shared_ptr<FontFace> face(new FontFace);
    face->mId = ++count;
    // From here on the destructor frees the blob, and whatever else exists by then, at each early
    // return below.
    face->mBlob = blob;
    face->mImitation = imitation;

    unsigned length = 0;
    // A file that can't be opened gives HarfBuzz's empty blob, which the length of 0 catches.
    const char* bytes = hb_blob_get_data(blob, &length);
    if (length == 0 || FT_New_Memory_Face(GetLibrary(), reinterpret_cast<const FT_Byte*>(bytes),
                                          static_cast<FT_Long>(length), 0, &face->mFace) != 0) {
        return nullptr;
    }
    if (!FT_IS_SCALABLE(face->mFace) || !face->mFace->charmap || face->mFace->units_per_EM == 0)
        return nullptr;

    hb_face_t* shaping = hb_face_create(blob, 0);
    const bool canShape = hb_face_get_glyph_count(shaping) > 0;
    face->mFont = hb_font_create(shaping);
    // The font keeps its own reference to this face.
    hb_face_destroy(shaping);
    if (!canShape) return nullptr;

    face->mBuffer = hb_buffer_create();
    face->mUnits = face->mFace->units_per_EM;
    // Positions then come in font units, and a division by mUnits makes them fit a size of 1: with
    // 2048 units, an advance of 1024 becomes 0.5.
    hb_font_set_scale(face->mFont, face->mFace->units_per_EM, face->mFace->units_per_EM);
    face->mAscent = static_cast<float>(face->mFace->ascender) / face->mUnits;
    // FreeType counts the descender upwards, so it is usually negative; here a depth below the
    // baseline is positive.
    face->mDescent = static_cast<float>(-face->mFace->descender) / face->mUnits;
    return face;
}

FontFace::~FontFace() {
    hb_buffer_destroy(mBuffer);
    hb_font_destroy(mFont);
    // Before the blob goes, because FreeType reads from its bytes without a copy.
    if (mFace) FT_Done_Face(mFace);
    hb_blob_destroy(mBlob);
}

bool FontFace::Has(char32_t character) const {
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(mFont, character, &glyph);
}

std::vector<FontFace::Glyph> FontFace::Shape(std::u16string_view text) const {
    const int length = static_cast<int>(text.size());
    hb_buffer_clear_contents(mBuffer);
    // Clusters are counted from the start of this text, which makes them usable as indices into
    // it.
    hb_buffer_add_utf16(mBuffer, reinterpret_cast<const std::uint16_t*>(text.data()), length, 0, length);
    hb_buffer_set_direction(mBuffer, HB_DIRECTION_LTR);
    // Fills in only what is still unset, so the direction above stays and the script and language
    // are guessed.
    hb_buffer_guess_segment_properties(mBuffer);
    hb_shape(mFont, mBuffer, nullptr, 0);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(mBuffer, &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(mBuffer, &count);
    std::vector<Glyph> glyphs(count);
    for (unsigned i = 0; i < count; ++i) {
        glyphs[i] = {infos[i].codepoint, infos[i].cluster,
                     static_cast<float>(positions[i].x_advance) / mUnits,
                     static_cast<float>(positions[i].x_offset) / mUnits,
                     static_cast<float>(positions[i].y_offset) / mUnits};
    }
    return glyphs;
}

std::pair<float, float> FontFace::GetInk(std::uint32_t glyph) const {
    hb_glyph_extents_t extents{};
    hb_font_get_glyph_extents(mFont, glyph, &extents);
    return {static_cast<float>(extents.x_bearing) / mUnits,
            static_cast<float>(extents.x_bearing + extents.width) / mUnits};
}

GlyphBitmap FontFace::Draw(std::uint32_t glyph, float size, float shift) const {
    if (!(size > 0)) return {};  // FreeType would take the smallest size that it knows
    // In 64ths of a point, and at 72 dpi a point is a pixel: a size of 12.5 becomes 800.
    if (FT_Set_Char_Size(mFace, 0, std::lround(size * 64), 72, 72) != 0) return {};
    if (FT_Load_Glyph(mFace, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return {};

    FT_GlyphSlot slot = mFace->glyph;
    if (slot->format != FT_GLYPH_FORMAT_OUTLINE) return {};
    float moved = shift;
    if (mImitation.isBold) {
        FT_Outline_Embolden(&slot->outline, std::lround(size * boldStrength * 64));
        // Emboldening widens the outline to the right, so half of that is taken back to keep the
        // glyph centred. At size 28 it gains one pixel and moves left by half a pixel.
        moved -= size * boldStrength / 2;
    }
    if (mImitation.isItalic) FT_Outline_Transform(&slot->outline, &slant);
    FT_Outline_Translate(&slot->outline, std::lround(moved * 64), 0);
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0) return {};

    const FT_Bitmap& source = slot->bitmap;
    GlyphBitmap bitmap{slot->bitmap_left,
                       slot->bitmap_top,
                       static_cast<int>(source.width),
                       static_cast<int>(source.rows),
                       {}};
    bitmap.coverage.reserve(static_cast<std::size_t>(source.width) * source.rows);
    for (unsigned row = 0; row < source.rows; ++row) {
        // Rows may be padded up to the pitch; copied one by one, they end up packed, as the atlas
        // reads them.
        const std::uint8_t* pixels = source.buffer + static_cast<std::ptrdiff_t>(row) * source.pitch;
        bitmap.coverage.insert(bitmap.coverage.end(), pixels, pixels + source.width);
    }
    return bitmap;
}
