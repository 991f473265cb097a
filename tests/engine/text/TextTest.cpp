/*
 * Runs a text on a canvas through frames and checks when its layout, size and mesh are renewed.
 * The counter events goes up with each layout the text reports. The scene owns the objects; the
 * fixture holds references to them and clears the scene at the end of each test.
 */
#include "text/Text.h"

#include <gtest/gtest.h>

#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "ui/Canvas.h"
#include "ui/RectTransform.h"
#include "ui/SizeFitter.h"

namespace {

class TextTest : public testing::Test {
protected:
    TextTest() {
        text.GetRect().SetSize({500, 200});
        text.SetText("The little fox looked up at the moon");
        text.onLaidOut.Add(text, [this] { ++events; });
    }
    ~TextTest() override { Scene::Clear(); }

    void RunFrame() { FrameLoop::RunFrame(1.0f / 30); }

    // Members are built in this order: the text needs the screen as its parent, and the
    // constructor's body uses the text.
    SceneObject& screen = SceneObject::Create("Screen");
    Canvas& canvas = screen.Add<Canvas>();
    Text& text = SceneObject::Create("Text", &screen).Add<Text>();
    int events = 0;
};

}  // namespace

TEST_F(TextTest, IsLaidOutAnewOnlyWhenItStandsElsewhere) {
    RunFrame();
    EXPECT_EQ(events, 1);
    RunFrame();
    text.SetColor({1, 0, 0});
    text.GetRect().SetAnchoredPosition({30, 40});
    // Like the new colour and position, the same text again leaves the layout as it is.
    text.SetText("The little fox looked up at the moon");
    RunFrame();
    EXPECT_EQ(events, 1);

    const std::function<void()> changes[] = {
        [&] { text.SetText("Good night"); },
        [&] { text.SetSize(60); },
        [&] {
            text.GetRect().SetSize({300, 200});
        },
        [&] { canvas.SetScaleFactor(1.5f); },
    };
    // The second frame shows that a change is not reported twice. The scale factor has to come
    // last, as the check after the loop reads it.
    for (const auto& change : changes) {
        events = 0;
        change();
        RunFrame();
        RunFrame();
        EXPECT_EQ(events, 1);
    }
    EXPECT_EQ(text.GetLayout().pixelsPerUnit, 1.5f);
}

TEST_F(TextTest, IsUpToDateWhileHidden) {
    screen.SetActive(false);
    text.SetText("<b>A</b> fox");
    // Twelve source units and the end make 13. The layout is current when asked for, without a
    // frame, but the event waits until the text is shown.
    EXPECT_EQ(text.GetLayout().characters.size(), 13u);
    RunFrame();
    EXPECT_EQ(events, 0);

    screen.SetActive(true);
    RunFrame();
    EXPECT_EQ(events, 1);
}

TEST_F(TextTest, MayBeDestroyedByWhoeverHearsOfIt) {
    Text& other = SceneObject::Create("Other", &screen).Add<Text>();
    // Both texts are destroyed while this event is still being told. The other must then stay
    // silent, and the second frame shows that neither reports again.
    text.onLaidOut.Add(text, [this, &other] {
        other.GetObject().Destroy();
        text.GetObject().Destroy();
    });
    other.onLaidOut.Add(other, [] { ADD_FAILURE() << "told after its end"; });
    RunFrame();
    RunFrame();
    EXPECT_EQ(events, 1);
}

TEST_F(TextTest, GivesItsObjectTheSizeOfItsContent) {
    auto& fitter = text.GetObject().Add<SizeFitter>();
    fitter.SetHorizontalFit(SizeFitter::Fit::Preferred);
    fitter.SetVerticalFit(SizeFitter::Fit::Preferred);
    for (const char* content : {"fox", "a longer text", "two\nlines"}) {
        text.SetText(content);
        const Vec2 needed = TextLayout::Measure(content, text.GetStyle(), 10000);
        // No frame runs after SetText, so the size has to be right as soon as it is asked for.
        EXPECT_EQ(text.GetRect().GetSize(), needed) << content;
        EXPECT_EQ(text.GetLayout().lines.size(), std::string_view(content) == "two\nlines" ? 2u : 1u)
            << content;
    }
}

TEST_F(TextTest, IsDrawnOnceWhileNothingChanges) {
    // Odd fractions of a pixel make rounding matter: a result that differed from frame to frame
    // would mark the canvas dirty each time.
    canvas.SetScaleFactor(0.703125f);
    text.GetRect().SetAnchoredPosition({31.7f, -12.3f});
    RunFrame();
    text.GetMesh();
    Canvas::TakeDirty();
    RunFrame();
    EXPECT_FALSE(Canvas::TakeDirty());

    text.GetRect().SetAnchoredPosition({0, -9000});  // where nobody asks for its mesh
    RunFrame();
    RunFrame();
    Canvas::TakeDirty();
    RunFrame();
    EXPECT_FALSE(Canvas::TakeDirty());
}

TEST_F(TextTest, IsDrawnSharpAgainOnceItRests) {
    RunFrame();
    text.GetMesh();
    const auto getWidth = [&] {
        // The distance in the texture tells how large the letter was drawn there, whatever its
        // size on the screen.
        return text.GetMesh().vertices.at(2).uv.x - text.GetMesh().vertices.at(0).uv.x;
    };
    const float width = getWidth();
    // While the scale changes with each frame, the letters already drawn are stretched. The first
    // frame without a change draws them anew for scale 2.
    for (const float scale : {1.2f, 1.5f, 2.0f}) {
        text.GetRect().SetScale({scale, scale});
        RunFrame();
        EXPECT_EQ(getWidth(), width);
    }
    RunFrame();
    EXPECT_GT(getWidth(), width * 1.5f);
}

TEST_F(TextTest, GivesWayInATightRowOnlyWhenItIsWrapped) {
    TextStyle style = text.GetStyle();
    for (const bool isWrapped : {true, false}) {
        style.isWrapped = isWrapped;
        text.SetStyle(style);
        const LayoutNeed need = text.GetNeededWidth();
        // Wrapped text can be narrower than it prefers; without wrapping both widths are the same.
        EXPECT_EQ(need.minimum == need.preferred, !isWrapped);
    }
}
