/*
 * Turns a finished layout into quads, underlines first and glyphs on top. Lengths go from the
 * layout's pixels to those of the screen, where glyphs are snapped, and back to the mesh's units.
 * The place's scale must be above 0.
 */
#include "draw/Mesh.h"
#include "text/GlyphAtlas.h"
#include "text/TextLayout.h"

void TextLayout::AddTo(Mesh& mesh, Color color, const Place& place) const {
    const float toScreen = place.scale / pixelsPerUnit;
    const float unit = 1 / place.scale;
    const auto tint = [color](std::optional<Color> own) {
        return own ? own->WithAlpha(own->a * color.a) : color;
    };
    for (const Link& link : links) {
        const Vec2 corner = link.underline.Position() / pixelsPerUnit;
        // At least one pixel, or a thin line would round to nothing.
        const float height = std::max(std::round(link.underline.height * toScreen), 1.0f) * unit;
        mesh.AddQuad({corner.x, corner.y, link.underline.width / pixelsPerUnit, height}, tint(link.color));
    }
    for (const Glyph& glyph : glyphs) {
        const Vec2 origin = glyph.origin * toScreen + place.pivot;
        // Rounds to quarters, then splits off whole pixels: 10.6 gives 42 steps, so pixel 10 and
        // step 2. With floor, -0.3 gives pixel -1 and step 3, never a negative step.
        const float steps = std::floor(origin.x * GlyphAtlas::stepsPerPixel + 0.5f);
        const float pixel = std::floor(steps / GlyphAtlas::stepsPerPixel);
        const int step = static_cast<int>(steps - pixel * GlyphAtlas::stepsPerPixel);
        const GlyphAtlas::Picture& picture =
            GlyphAtlas::Get().Find(*glyph.face, glyph.id, glyph.size * toScreen, step);
        if (!picture.page) continue;

        const Vec2 corner = Vec2{pixel, std::floor(origin.y + 0.5f)} + picture.place.Position() - place.pivot;
        mesh.SetTexture(picture.page->texture);
        mesh.AddQuad(
            {corner.x * unit, corner.y * unit, picture.place.width * unit, picture.place.height * unit},
            tint(glyph.color), picture.uv);
    }
}
