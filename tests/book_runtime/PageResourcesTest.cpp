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
    EXPECT_EQ(sprite("a")->texture, sprite("b")->texture);
    EXPECT_FALSE(sprite("c"));
}

TEST_F(BookTest, ButtonsAndCardsAreLoadedAgainAfterANewPicture) {
    OpenLayers(WriteLayer("button", 3, "picture") + WriteLayer("card", 4, "picture") +
               "<layer guid='bare' type='3'/>");
    for (const char* guid : {"button", "card", "bare"}) {
        Get(guid).SetResource("disc", 1);
        RunFrames(2);
        EXPECT_TRUE(Get(guid).IsLoaded()) << guid;
    }
}

TEST_F(BookTest, ABackdropReachesTheEdgesOfAnyScreen) {
    Device::Get().SetScreen({3440, 1080});
    OpenLayers(WriteLayer("sky", 1, "disc", "<size x='2560' y='1536'/>") + WriteLayer("cat", 1, "picture"));
    RunFrames(2);
    const SceneObject& sky = Get("sky").GetObject();
    ASSERT_EQ(sky.GetChildCount(), 2u);
    EXPECT_LE(sky.GetChild(0).GetRect().GetScreenRect().x, 0);
    EXPECT_GE(sky.GetChild(1).GetRect().GetScreenRect().Right(), 3440);
    EXPECT_EQ(Get("cat").GetObject().GetChildCount(), 0u);
    EXPECT_LT(sky.GetChild(0).Get<Image>()->GetSprite()->texture->GetWidth(), 30) << "unblurred";
}
