/*
 * Draws text into meshes and checks the texture pages that hold the glyphs: exact placing on
 * pixels, release of old pages and the limit on growth. A mesh shares ownership of its textures,
 * so keeping or dropping a mesh decides whether its page can go. Each glyph takes four vertices,
 * and the first and third are opposite corners.
 */
#include "text/GlyphAtlas.h"

#include <gtest/gtest.h>

#include "base/Clock.h"
#include "draw/Mesh.h"
#include "text/TextLayout.h"

namespace {

Mesh Draw(const char* text, float size, const TextLayout::Place& place = {}) {
    Mesh mesh;
    TextLayout::Create(text, {.size = size}, {0, 0, 100000, 100}, place.scale).AddTo(mesh, {}, place);
    return mesh;
}

bool IsWhole(float number) { return std::abs(number - std::round(number)) < 0.01f; }

}  // namespace

TEST(GlyphAtlas, DrawsLettersPixelByPixel) {
    const TextLayout::Place place{1.37f, {212.4f, 99.7f}};
    const Mesh mesh = Draw("The fox", 40, place);
    ASSERT_EQ(mesh.vertices.size(), 6 * 4u);  // the blank has no ink
    const auto size = static_cast<float>(mesh.parts.at(0).texture->GetWidth());
    for (std::size_t i = 0; i < mesh.vertices.size(); i += 4) {
        const Vertex& corner = mesh.vertices[i];
        const Vertex& opposite = mesh.vertices[i + 2];
        const Vec2 onScreen = corner.position * place.scale + place.pivot;
        EXPECT_TRUE(IsWhole(onScreen.x) && IsWhole(onScreen.y)) << onScreen.x << " " << onScreen.y;
        const Vec2 shown = (opposite.position - corner.position) * place.scale;
        // The page is taken as square, so its width serves both axes. A glyph must cover as many
        // pixels on the screen as in the page, or it would be resampled and blurred.
        const Vec2 drawn = (opposite.uv - corner.uv) * size;
        EXPECT_NEAR(shown.x, drawn.x, 0.01f);
        EXPECT_NEAR(shown.y, drawn.y, 0.01f);
    }
}

TEST(GlyphAtlas, DropsOldGlyphsButNeverShownOnes) {
    const Mesh shown = Draw("fox", 20.5f);
    // Weak pointers list the pages without keeping them. The mesh above holds the first page,
    // while nothing here holds pages[1] after its round.
    std::vector<std::weak_ptr<Texture>> pages{shown.parts.at(0).texture};
    for (int size = 375; size < 400; ++size) {
        const auto texture = Draw("quick brown fox", static_cast<float>(size)).parts.back().texture;
        if (texture != pages.back().lock()) pages.emplace_back(texture);
    }
    ASSERT_GT(pages.size(), 10u);
    EXPECT_TRUE(pages[1].expired());
    const Mesh again = Draw("fox", 20.5f);
    EXPECT_EQ(again.parts.at(0).texture, shown.parts.at(0).texture);
    EXPECT_EQ(again.vertices.at(0).uv, shown.vertices.at(0).uv);
}

TEST(GlyphAtlas, EnlargesHugeLetters) {
    const Mesh mesh = Draw("W", 3000);
    ASSERT_EQ(mesh.vertices.size(), 4u);
    EXPECT_GT(mesh.vertices[2].position.x - mesh.vertices[0].position.x, 2000);
}

TEST(GlyphAtlas, StopsGrowingAndHasRoomAgainOnceLettersGo) {
    std::vector<Mesh> shown;
    // Keeping the meshes keeps their pages, so by the last size, 799, there is no room left and
    // that mesh stays empty.
    for (int i = 0; i < 400; ++i) shown.push_back(Draw("W", 400 + static_cast<float>(i)));
    EXPECT_TRUE(shown.back().IsEmpty());
    shown.clear();
    Clock::Advance(0.1f);
    // The size that found no room before is drawn now that the meshes are gone and the clock has
    // moved on.
    EXPECT_FALSE(Draw("W", 799).IsEmpty());
}
