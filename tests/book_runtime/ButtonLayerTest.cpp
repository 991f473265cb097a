/*
 * Opens pages with a single button and checks its states, colors, size and caption. Each state is
 * a child object with its own image and canvas group, and the state shown is the one with alpha 1.
 * Touches go through the pointer and take effect as frames run, while setters act on the button at
 * once. A reference from OpenButton belongs to the page that is open, so tests that open several
 * buttons fetch it anew each time.
 */
#include "BookTest.h"
#include "book_runtime/layers/ButtonLayer.h"
#include "draw/RawImage.h"
#include "text/Text.h"
#include "ui/CanvasGroup.h"

class ButtonLayerTest : public BookTest {
protected:
    ButtonLayer& OpenButton(const std::string& variables,
                            const std::string& resources = "<string>picture</string>") {
        OpenLayers("<layer guid='it' type='3' interacttype='1'><size x='300' y='120'/><resources>" +
                   resources + "</resources><variables>" + variables + "</variables></layer>");
        return Get<ButtonLayer>("it");
    }
    static float AlphaOf(const ButtonLayer& button, const char* state) {
        return button.GetObject().FindChild(state)->Get<CanvasGroup>()->GetAlpha();
    }
    static Image& ImageOf(const ButtonLayer& button, const char* state) {
        return *button.GetObject().FindChild(state)->Get<Image>();
    }
};

TEST_F(ButtonLayerTest, FollowsTheFinger) {
    ButtonLayer& button = OpenButton("<Variable name='color_a' value='#FF0000'/>");
    // There is one picture, so the active state borrows that of the normal state.
    EXPECT_EQ(ImageOf(button, "Active").GetSprite(), ImageOf(button, "Normal").GetSprite());
    EXPECT_EQ(AlphaOf(button, "Normal"), 1);
    // Until then the loading screen would take the press in place of the button.
    WaitForTouches();
    Press(button.GetPosition());
    EXPECT_EQ(button.GetState(), ButtonLayer::State::Active);
    EXPECT_EQ(AlphaOf(button, "Normal"), 0);
    EXPECT_EQ(AlphaOf(button, "Active"), 1);
    EXPECT_EQ(button.TextComponent()->GetColor(), Color(1, 0, 0, 1));
    Release();
    EXPECT_EQ(button.GetState(), ButtonLayer::State::Normal);
    EXPECT_EQ(button.TextComponent()->GetColor(), Color(1, 1, 1, 1));
    Press(button.GetPosition());
    // The finger lifts while the book is paused, and the button must not stay pressed after that.
    Book::Instance->Pause();
    Release();
    Book::Instance->Resume();
    EXPECT_EQ(button.GetState(), ButtonLayer::State::Normal);
    button.DebugDisable();
    // A tap must not bring a disabled button back to another state.
    Tap("it");
    EXPECT_EQ(button.GetState(), ButtonLayer::State::Disabled);
}

TEST_F(ButtonLayerTest, TakesMarksOfGamesOffAgain) {
    ButtonLayer& button = OpenButton("<Variable name='bgcolor' value='#00FF00'/>");
    const auto shown = [&] { return ImageOf(button, "Normal").GetColor(); };
    EXPECT_EQ(shown(), Color(0, 1, 0, 1));
    button.SetStateColor(ButtonLayer::State::Normal, {1, 0, 0, 1});
    EXPECT_EQ(shown(), Color(1, 0, 0, 1));
    // Resetting returns to the color from the document and not to plain white.
    button.ResetStateColor(ButtonLayer::State::Normal);
    EXPECT_EQ(shown(), Color(0, 1, 0, 1));
}

TEST_F(ButtonLayerTest, GrowsWithItsCaption) {
    ButtonLayer& button = OpenButton(
        "<Variable name='text' value='Go'/><Variable name='fontsize' value='40'/>"
        "<Variable name='fitmodex' value='true'/><Variable name='padding_x' value='30'/>"
        "<Variable name='textalignment' value='4'/>");
    // The width now comes from the caption and no longer from the 300 of the document. It is over
    // 60 because of the padding of 30 on both sides. The height isn't fitted and stays 120.
    const float narrow = button.GetSize().x;
    EXPECT_GT(narrow, 60);
    EXPECT_LT(narrow, 200);
    EXPECT_EQ(button.GetSize().y, 120);
    button.SetText("Go home now");
    EXPECT_GT(button.GetSize().x, narrow + 60);
    // Turning the fit off must leave the alignment 4 from the document in place.
    button.SetVariableValue(Xml::VariableType::FitModeX, false, true);
    EXPECT_EQ(button.TextComponent()->GetStyle().align, Align::MiddleCenter);
}

TEST_F(ButtonLayerTest, ShowsRightToLeftCaptionsAsPictures) {
    struct Case {
        const char* align;
        float y;  // of the picture's top, above that of the button
    };
    // The text in the picture is 60 high, below a padding of 20. The button is 120 high.
    for (const Case& each : {Case{"0", 20}, Case{"1", -10}, Case{"2", -40}}) {
        // The text is 110 - 20 - 30 = 60 high. At the top, the picture rises 20 above the button
        // so that its padding lies outside. In the middle, the text starts (120 - 60) / 2 = 30
        // lower, at 20 - 30 = -10. At the bottom it starts 60 lower, at -40.
        ButtonLayer& button = OpenButton(
            std::string(
                "<Variable name='isarabic' value='true'/><Variable name='arabicmeasures' value='"
                "{\"height\":110,\"plainPaddingTop\":20,\"plainPaddingBottom\":30,\"vertAlignment\":") +
                each.align + "}'/>",
            "<string>picture</string><string/><string/><string/><string/><string>picture</string>");
        const auto& picture = *button.GetObject().GetBelow<RawImage>();
        EXPECT_TRUE(picture.IsRunning());
        EXPECT_FALSE(button.TextComponent()->IsRunning());
        EXPECT_FLOAT_EQ(picture.GetRect().GetAnchoredPosition().y, each.y) << each.align;
        EXPECT_EQ(picture.GetRect().GetSize(), picture.GetTexture()->GetRect().Size());
        Book::Instance->Reset();
    }
    // Without measures the picture can't be placed, so it stays hidden although the sixth resource
    // names it.
    const ButtonLayer& plain =
        OpenButton("<Variable name='isarabic' value='true'/>",
                   "<string/><string/><string/><string/><string/><string>picture</string>");
    EXPECT_FALSE(plain.GetObject().GetBelow<RawImage>()->IsRunning());
}
