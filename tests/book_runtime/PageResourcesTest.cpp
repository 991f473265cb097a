/*
 * Opens layers with given pictures and checks what they hold: one shared texture, no sprite for a
 * drawing, and a loaded state after the picture is replaced.
 */
#include "BookTest.h"
#include "draw/Image.h"

namespace {

std::string WriteLayer(const std::string& guid, int type, const std::string& picture,
                       const std::string& more = "") {
    return "<layer guid='" + guid + "' type='" + std::to_string(type) + "'><resources><string>" + picture +
           "</string></resources>" + more + "</layer>";
}

}  // namespace

TEST_F(BookTest, LayersShareAPictureAndLeaveOutADrawing) {
    OpenLayers(WriteLayer("a", 1, "picture") + WriteLayer("b", 1, "picture") + WriteLayer("c", 1, "drawing"));
    const auto sprite = [](const char* guid) { return Get(guid).GetObject().Get<Image>()->GetSprite(); };
    // Comparing the textures themselves shows that both layers use one, not two equal copies.
    EXPECT_EQ(sprite("a")->texture, sprite("b")->texture);
    EXPECT_FALSE(sprite("c"));
}

TEST_F(BookTest, ButtonsAndCardsAreLoadedAgainAfterANewPicture) {
    OpenLayers(WriteLayer("button", 3, "picture") + WriteLayer("card", 4, "picture") +
               "<layer guid='bare' type='3'/>");
    // The bare button starts without a picture, so for it SetResource brings the first one and not
    // a replacement.
    for (const char* guid : {"button", "card", "bare"}) {
        Get(guid).SetResource("disc", 1);
        RunFrames(2);
        EXPECT_TRUE(Get(guid).IsLoaded()) << guid;
    }
}
