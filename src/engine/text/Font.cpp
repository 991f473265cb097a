/*
 * Turns text into glyphs with their places and a width for each UTF-16 unit. `Shape` keeps results
 * by style and has `ShapeAnew` make the ones it lacks: that cuts the text into runs drawn with one
 * face, picked by `FindFace`, and `Append` adds the glyphs and widths of each run. `GetFace` opens
 * or imitates the face of a style when it is first needed.
 */
#include "text/Font.h"

#include <unicode/uchar.h>
#include <unicode/utf16.h>

#include "base/Logging.h"
#include "text/FontCatalogue.h"
#include "text/FontFace.h"

namespace {

constexpr float tabWidth = 4;  // blanks

// Whether a character belongs to the one before it: accents, joiners, the second half of a pair.
bool IsExtending(char32_t character) {
    // No character below U+0300 extends another, so plain Latin text skips the property look-up.
    // The test for a second half matters to `Append`, which passes single units.
    return character >= 0x300 &&
           (u_hasBinaryProperty(static_cast<UChar32>(character), UCHAR_GRAPHEME_EXTEND) ||
            character == 0x200D || U16_IS_TRAIL(character));
}

bool IsControl(char32_t character) {
    // The line and paragraph separators have Unicode categories of their own, so the test for
    // control characters misses them.
    return u_charType(static_cast<UChar32>(character)) == U_CONTROL_CHAR || character == 0x2028 ||
           character == 0x2029;
}

// Adds what one face made of the characters from `start` to `end`.
void Append(ShapedText& text, const FontFace& face, std::u16string_view characters, std::size_t start,
            std::size_t end) {
    const auto glyphs = face.Shape(characters.substr(start, end - start));
    for (std::size_t i = 0; i < glyphs.size();) {
        const std::size_t first = start + glyphs[i].character;
        float width = 0;
        std::size_t next = i;
        // Glyphs of the same character form a cluster, such as a letter and its accent. Their x is
        // counted from the start of the cluster, so the advances so far are added.
        for (; next < glyphs.size() && glyphs[next].character == glyphs[i].character; ++next) {
            const FontFace::Glyph& glyph = glyphs[next];
            text.glyphs.push_back(
                {&face, glyph.id, static_cast<std::uint32_t>(first), width + glyph.x, glyph.y});
            width += glyph.advance;
        }
        const std::size_t last = next < glyphs.size() ? start + glyphs[next].character : end;

        // A ligature shares its width among its letters: "ffi" 12 wide gives 4 to each, so there
        // are places between them. Accents and second halves keep the 0 from `resize`.
        std::vector<std::size_t> sharing;
        for (std::size_t unit = first; unit < last; ++unit) {
            if (unit == first || !IsExtending(characters[unit])) sharing.push_back(unit);
        }
        for (const std::size_t unit : sharing) text.widths[unit] = width / static_cast<float>(sharing.size());
        i = next;
    }
}

}  // namespace

std::shared_ptr<Font> Font::Find(std::string_view name) {
    auto font = FontCatalogue::Get().Find(name);
    return font ? font : GetDefault();
}

std::shared_ptr<Font> Font::GetDefault() { return FontCatalogue::Get().GetDefault(); }

std::shared_ptr<Font> Font::FromBytes(const std::vector<std::uint8_t>& bytes, std::string name) {
    auto face = FontFace::FromBytes(bytes);
    return face ? std::shared_ptr<Font>(new Font(std::move(name), std::move(face))) : nullptr;
}

Font::Font(std::string name, std::shared_ptr<FontFace> regular)
    : mName(std::move(name)), mAscent(regular->GetAscent()), mDescent(regular->GetDescent()) {
    // Moved only here, after the initialisers have read the ascent and descent. `GetFace` relies
    // on style 0 having a face, to imitate the others from.
    mStyles[0].face = std::move(regular);
}

Font::~Font() = default;

std::shared_ptr<const ShapedText> Font::Shape(std::u16string_view text, bool isBold, bool isItalic) {
    // Bit 0 is bold and bit 1 italic, so both give 3; `GetFace` takes the index apart again.
    const std::size_t style = (isBold ? 1u : 0u) + (isItalic ? 2u : 0u);
    return mStyles[style].shaped.Get(text, [&] { return ShapeAnew(text, style); });
}

const FontFace& Font::GetFace(std::size_t style) {
    auto& [file, face, shaped] = mStyles[style];
    if (!face && !file.empty()) {
        face = FontFace::Open(file);
        if (!face) LogError("The font " + file + " can't be read");
    }
    // The imitation is kept as the face of this style, so a file that can't be read is tried and
    // logged once.
    if (!face) face = mStyles[0].face->Imitate({(style & 1) != 0, (style & 2) != 0});
    return *face;
}

const FontFace& Font::FindFace(char32_t character, std::size_t style) {
    const FontFace& own = GetFace(style);
    if (own.Has(character)) return own;
    for (const auto& font : FontCatalogue::Get().GetFallbacks()) {
        const FontFace& face = font->GetFace(style);
        if (face.Has(character)) return face;
    }
    // No fallback has the character either, so it stays with the font's own face.
    return own;
}

ShapedText Font::ShapeAnew(std::u16string_view text, std::size_t style) {
    ShapedText shaped;
    shaped.widths.resize(text.size());

    const FontFace* face = nullptr;  // of the characters since `start`
    std::size_t start = 0;
    auto endRun = [&](std::size_t end) {
        if (face) Append(shaped, *face, text, start, end);
        start = end;
    };
    for (std::size_t i = 0; i < text.size();) {
        const std::size_t place = i;
        UChar32 character = 0;
        U16_NEXT(text.data(), i, text.size(), character);
        const auto code = static_cast<char32_t>(character);
        // Stays in the current run even if its face lacks the character, so that an accent is
        // shaped together with its letter.
        if (face && IsExtending(code)) continue;

        const FontFace* next = IsControl(code) ? nullptr : &FindFace(code, style);
        if (next != face) endRun(place);
        // With a blank 5 wide, a tab is 20. The blank is measured in the regular style for every
        // style; being no control character, it doesn't lead back here.
        if (!next && code == '\t') shaped.widths[place] = tabWidth * Shape(u" ", false, false)->width;
        // Moves the start past the control character, which is thus never shaped and, unless it is
        // a tab, has no width.
        if (!next) start = i;
        face = next;
    }
    // The last run has no following character that would end it.
    endRun(text.size());

    for (const float width : shaped.widths) shaped.width += width;
    return shaped;
}

Value ValueForm<std::shared_ptr<Font>>::ToValue(const std::shared_ptr<Font>& font) {
    return font ? Value(font->GetName()) : Value();
}

bool ValueForm<std::shared_ptr<Font>>::FromValue(const Value& value, std::shared_ptr<Font>& font) {
    const auto name = value.ToText();
    auto found = name ? FontCatalogue::Get().Find(*name) : nullptr;
    // An unknown name leaves the font as it was, whereas `Font::Find` falls back to the default.
    if (!found) return false;
    font = std::move(found);
    return true;
}
