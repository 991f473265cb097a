/*
 * Checks that vector pictures get decoded only for what is seen, and that text and links work
 * where they are drawn. The tests build small scenes, draw them or run frames, then read a static
 * pixel count, a mesh's texture, a sketch of the screen or the link targets collected from clicks.
 */
#include "DrawTest.h"
#include "base/Background.h"
#include "draw/AssetPicture.h"
#include "text/Text.h"
#include "text/TextLinks.h"
#include "ui/RectMask.h"

namespace {

class ShownPictureTest : public DrawTest {
protected:
    void TearDown() override {
        DrawTest::TearDown();
        // The pixel count is static and outlives a test, while the first test below expects it to
        // be 0.
        Rest();
    }

    Image& AddDisc(Rect place, SceneObject* parent = nullptr) {
        auto& image = Add<Image>(place, parent);
        image.SetSprite(Sprite::Find("shapes/disc.svg"));
        return image;
    }

    static void Rest() {
        for (int i = 0; i < 20; ++i) FrameLoop::RunFrame(0.25f);
    }
};

TEST_F(ShownPictureTest, IsDecodedAtItsSizeOnlyWhileItIsSeen) {
    Image& hidden = AddDisc({0, 0, 40, 40});
    hidden.GetObject().SetActive(false);
    AddDisc({60, 60, 30, 30}, &Add<RectMask>({0, 0, 50, 50}).GetObject());
    Draw();
    EXPECT_EQ(AssetPicture::CountPixels(), 0u);

    hidden.GetObject().SetActive(true);
    AddDisc({50, 0, 40, 40});
    Draw();
    // Both discs show one sprite at the same size and share its picture: 1600 pixels, not 3200.
    EXPECT_EQ(AssetPicture::CountPixels(), 40u * 40);

    root->Get<Canvas>()->SetScaleFactor(2);
    Rest();
    EXPECT_EQ(AssetPicture::CountPixels(), 80u * 80 + 40 * 40);  // the second disc is off the screen now

    root->SetActive(false);
    Rest();
    EXPECT_EQ(AssetPicture::CountPixels(), 0u);
}

TEST_F(ShownPictureTest, ALargeOneComesFromAWorkerAndStaysUntilASharperOneIsThere) {
    Image& image = AddDisc({0, 0, 200, 200});
    const auto showsWidth = [&] {
        // An image with nothing to show yet has an empty mesh, so parts[0] can't be read.
        return image.GetMesh().IsEmpty() ? 0 : image.GetMesh().parts[0].texture->GetWidth();
    };
    for (const int size : {200, 400}) {
        const int before = showsWidth();
        image.GetRect().SetSize({float(size), float(size)});
        FrameLoop::RunFrame(0.03f);
        // Still 0 in the first round and 200 in the second, as the new picture isn't ready.
        EXPECT_EQ(showsWidth(), before);
        Background::Wait();
        FrameLoop::RunFrame(0.03f);
        EXPECT_EQ(showsWidth(), size);
    }
}

TEST_F(ShownPictureTest, TextThatReachesIntoTheScreenIsDrawn) {
    auto& text = Add<Text>({0, 110, 100, 10});
    text.SetText("MM MM MM");
    text.SetColor({0, 0, 0, 1});
    EXPECT_NE(Sketch(*Draw()).find_first_not_of(".\n"), std::string::npos);
}

TEST_F(ShownPictureTest, ALinkAnswersOnEachOfItsLines) {
    auto& text = Add<Text>({0, 0, 100, 100});
    text.SetSize(20);
    text.SetText("Read <link=terms>our terms</link>");
    auto& links = text.GetObject().Add<TextLinks>();
    std::string tapped;
    links.onLink.Add(links, [&](const std::string& target) { tapped += target + " "; });
    // The link breaks over two lines: the second and third points hit it, the first lies on "Read"
    // and the last beyond the end of the text.
    for (const Vec2 point : {Vec2{10, 85}, {65, 85}, {10, 55}, {90, 55}})
        links.OnPointerClick({.position = point});
    EXPECT_EQ(tapped, "terms terms ");
}

}  // namespace
