/*
 * Checks text layers: the style their variables give them, which variant of a text is seen, how
 * words are highlighted and scrolled to, and texts shown as pictures. A test writes its layers as
 * XML, opens them as a page, calls the layer or lets time run, and reads the Text, the
 * CanvasGroup, the highlight's bands or the scrolled content. The start and end of a text block
 * are places in the shown text, with the end left out. The syllable setting is shared by all
 * books, so the test that turns it on turns it off again.
 */
#include "BookTest.h"
#include "book_runtime/player/BookSettings.h"
#include "book_runtime/player/Config.h"
#include "book_runtime/text/MaskableHighlight.h"
#include "book_runtime/text/TextLayer.h"
#include "draw/Image.h"
#include "draw/RawImage.h"
#include "text/Text.h"
#include "ui/CanvasGroup.h"
#include "ui/ScrollView.h"

class TextLayerTest : public BookTest {
protected:
    static std::string Layer(const std::string& guid, const std::string& variables,
                             const std::string& more = "") {
        return "<layer guid='" + guid + "' type='2'><size x='400' y='200'/><variables>" + variables +
               "</variables>" + more + "</layer>";
    }
    // Each call also checks that a layer catches pointers exactly while it is seen, so that a
    // hidden variant can't take touches from the one shown in its stead.
    static bool IsSeen(const char* guid) {
        const CanvasGroup& group = Get(guid).GetCanvasGroup();
        EXPECT_EQ(group.GetAlpha() > 0, group.IsBlockingPointers());
        return group.GetAlpha() > 0;
    }
    // Takes the highlight that is active, as a layer can have one that isn't in use. Without a lit
    // word it is still active but has no bands, so an exception means that the highlight itself is
    // missing. The result refers to the highlight's own list: fetch it again after a change.
    static const std::vector<Rect>& BandsOf(const TextLayer& layer) {
        for (auto* highlight : layer.GetObject().GetAllBelow<MaskableHighlight>()) {
            if (highlight->GetObject().IsActiveInTree()) return highlight->GetBands();
        }
        throw std::runtime_error("no highlight");
    }
    // Grows as the text moves up.
    static float ScrolledBy(const TextLayer& layer) {
        return layer.GetObject().Get<ScrollView>()->GetContent()->GetAnchoredPosition().y;
    }
};

TEST_F(TextLayerTest, LooksAsItsVariablesSay) {
    OpenLayers(
        Layer("it",
              "<Variable name='text' value='&lt;size=60&gt;Hi&lt;/size&gt; you'/><Variable name='fontsize' "
              "value='40'/><Variable name='color' value='#FF0000'/><Variable name='fontstyle' value='3'/>"
              "<Variable name='textalignment' value='8'/><Variable name='linespacing' value='1.5'/>"
              "<Variable name='textbackgroundint' value='1'/>") +
        Layer("odd",
              "<Variable name='text' value='&lt;size=60&gt;Hi&lt;/size&gt;'/><Variable name='textalignment' "
              "value='-7'/><Variable name='linespacing' value='x'/>"));
    auto& layer = Get<TextLayer>("it");
    const Text& text = *layer.GetTextComponent();
    EXPECT_EQ(text.GetText(), "Hi you");
    // The tag is taken out of the text and its size wins over the fontsize of 40.
    EXPECT_EQ(text.GetStyle().size, 60);
    EXPECT_TRUE(text.GetStyle().isBold && text.GetStyle().isItalic);
    EXPECT_EQ(text.GetStyle().align, Align::LowerRight);
    EXPECT_EQ(text.GetColor(), Color(1, 0, 0, 1));
    EXPECT_TRUE(layer.IsBackgroundVisible());

    // A size set later replaces the one from the tag as well.
    layer.SetVariableValue(Xml::VariableType::FontSize, 30, true);
    layer.SetVariableValue(Xml::VariableType::TextBackgroundInt, 0, true);
    EXPECT_EQ(text.GetStyle().size, 30);
    EXPECT_FALSE(layer.IsBackgroundVisible());

    // Without a variable for it the size is lost; the template's holds.
    EXPECT_EQ(Get("odd").GetText(), "Hi");
    EXPECT_EQ(Get<TextLayer>("odd").GetTextComponent()->GetStyle().size, 64);
}

TEST_F(TextLayerTest, ShowsTheVariantThatTheReaderChose) {
    struct Case {
        const char* type;
        bool isNormal;     // seen without syllables
        bool isSyllables;  // seen with them
    };
    // A text without a type, or with an empty or negative one, belongs to both variants. Types 0
    // and 1 are seen only without syllables, type 2 only with them.
    const Case cases[] = {{"", true, true},
                          {"<Variable name='texttype' value=''/>", true, true},
                          {"<Variable name='texttype' value='-1'/>", true, true},
                          {"<Variable name='texttype' value='0'/>", true, false},
                          {"<Variable name='texttype' value='1'/>", true, false},
                          {"<Variable name='texttype' value='2'/>", false, true}};
    for (const Case& each : cases) {
        Page& page = OpenLayers(Layer("it", each.type));
        EXPECT_EQ(IsSeen("it"), each.isNormal) << each.type;
        page.SetTextType(static_cast<int>(TextLayer::TextType::SyllableText));
        EXPECT_EQ(IsSeen("it"), each.isSyllables) << each.type;

        BookSettings::SetSyllabication(true);
        // Making a layer active must not bring back a variant that isn't chosen.
        Get("it").SetActive(true);
        EXPECT_EQ(IsSeen("it"), each.isSyllables) << each.type;
        // Left on, it would decide how the next case's layer is first seen.
        BookSettings::SetSyllabication(false);
    }
    // This hides even a text without a type, which is otherwise seen in both variants.
    Config::Instance->mHideTextLayers = true;
    OpenLayers(Layer("it", ""));
    EXPECT_FALSE(IsSeen("it"));
}

TEST_F(TextLayerTest, HighlightsWordAfterWord) {
    const std::string text = "<Variable name='text' value='one two six'/>";
    const std::string times =
        "<texttimers><textblock time='0' start='0' end='3'/><textblock time='1' start='4' end='7'/>"
        "<textblock time='2' start='8' end='11'/></texttimers>";
    OpenLayers(Layer("it", text, times) + Layer("other", text, times) +
               Layer("syllables", text + "<Variable name='texttype' value='2'/>", times));
    // Otherwise the running page would move the highlight on between the steps.
    Book::Instance->Pause();
    auto& layer = Get<TextLayer>("it");
    struct Step {
        float time;
        bool isJump;
        int word;  // -1: none
    };
    // Without a jump a word is lit once the time is past its start, and a call goes at most one
    // word on: at 0 there is none yet, at 1 still word 0, and 9 has to be given twice to get from
    // word 1 to word 2. A jump goes straight to the word of its time, forwards or back, and counts
    // the start itself: 1 gives word 1.
    const Step steps[] = {{-1, true, -1}, {0, false, -1}, {0.1f, false, 0}, {1, false, 0},   {9, false, 1},
                          {9, false, 2},  {9, false, 2},  {1, true, 1},     {0.5f, true, 0}, {3, true, 2}};
    for (const Step& step : steps) {
        layer.SetHighlight(step.time, step.isJump);
        const auto& bands = BandsOf(layer);
        // This has to end the test, because the first band is read below.
        ASSERT_EQ(bands.size(), step.word < 0 ? 0u : 1u) << step.time;
        if (step.word < 0) continue;
        // Words of three letters and a space start at every fourth character: "six", word 2, at 8.
        const auto& first =
            layer.GetTextComponent()->GetLayout().characters[static_cast<std::size_t>(step.word) * 4];
        EXPECT_FLOAT_EQ(bands[0].x, first.cursorX) << step.time;
    }

    EXPECT_GT(layer.GetObject().FindBelow("Highlight")->Get<MaskableHighlight>()->GetColor().a, 0)
        << "unseen without a colour of its own";

    // One text of a variant at a time.
    auto& syllables = Get<TextLayer>("syllables");
    // Lighting the syllable text clears the one without a type, but not the other way round:
    // neither "it" nor "other" puts out the syllables, while "other" does put out "it".
    syllables.SetHighlight(1, true);
    EXPECT_EQ(BandsOf(layer).size(), 0u);
    layer.SetHighlight(1, true);
    Get<TextLayer>("other").SetHighlight(1, true);
    EXPECT_EQ(BandsOf(layer).size(), 0u);
    EXPECT_EQ(BandsOf(syllables).size(), 1u);

    layer.SetText("new words");
    // The time belonged to the old words. Without going back to 0 it would stay at the 1 of the
    // last highlight.
    EXPECT_EQ(layer.GetLastHighlightTime(), 0);
}

TEST_F(TextLayerTest, ScrollsToTheWordThatIsRead) {
    std::string words;
    for (int i = 0; i < 30; ++i) words += "word&#10;";
    // A line is "word" and its break, five characters, so place 70 begins the fifteenth of the
    // thirty lines. That is far enough from both ends to be brought to the middle of the view.
    const std::string times = "<texttimers><textblock time='0.5' start='70' end='74'/></texttimers>";
    for (const char* align : {"0", "3", "6"}) {
        OpenLayers(Layer("it",
                         "<Variable name='text' value='" + words +
                             "'/><Variable name='fontsize' value='40'/>"
                             "<Variable name='textalignment' value='" +
                             align + "'/>",
                         times));
        auto& layer = Get<TextLayer>("it");
        // The word is lit after half a second; the rest is time for the scrolling to come to rest.
        Run(12);
        const Rect view = layer.GetRect().GetScreenRect();
        const Rect word = layer.GetObject().GetBelow<MaskableHighlight>()->GetBands().at(0);
        // Bands are measured in the text's own space, which moves as it scrolls, so the place has
        // to be turned into one on the screen first.
        const float middle = layer.GetTextComponent()->GetRect().ToScreen(word.Center()).y;
        EXPECT_NEAR(middle, view.Center().y, 1) << align;

        // A finger that scrolls has its way until it is lifted.
        WaitForTouches();
        Press(view.Center());
        Move(view.Center() + Vec2{0, 40});
        Move(view.Center() + Vec2{0, 90});
        const float held = ScrolledBy(layer);
        Run(1);
        EXPECT_TRUE(layer.IsInteracting());
        // The word is still being read, yet the text must not move under the finger.
        EXPECT_EQ(ScrolledBy(layer), held);
        Release();
        Run(8);
        // Once the finger is lifted, the text goes back down towards the word by itself.
        EXPECT_LT(ScrolledBy(layer), held - 30);

        // A pause takes the text from the finger.
        Press(view.Center());
        Move(view.Center() + Vec2{0, 90});
        // The finger is still down here and is lifted only during the pause, so the pause itself
        // has to end the scrolling. Otherwise the layer would go on waiting for the finger after
        // Resume.
        Book::Instance->Pause();
        Release();
        Book::Instance->Resume();
        EXPECT_FALSE(layer.IsInteracting());
    }
}

TEST_F(TextLayerTest, ScrollsPastItsFirstLineOnlyWhenAlignedToTheMiddle) {
    // A std::string and not a pointer, so that the comparison with "3" below compares the text.
    for (const std::string align : {"0", "3", "6"}) {
        OpenLayers(Layer("it",
                         "<Variable name='text' value='a&#10;b&#10;c&#10;d'/>"
                         "<Variable name='textalignment' value='" +
                             align + "'/>",
                         "<texttimers><textblock time='0' start='0' end='1'/></texttimers>"));
        auto& layer = Get<TextLayer>("it");
        Run(6);
        // Above zero when the top of the text has come down below the top of the view, as it must
        // to bring the first line to the middle. With the other alignments the text stops at the
        // edge.
        const float gap =
            layer.GetRect().GetScreenRect().Top() - layer.GetTextComponent()->GetRect().GetScreenRect().Top();
        EXPECT_EQ(gap > 1, align == "3") << align << ": " << gap;
    }
}

TEST_F(TextLayerTest, ShowsRightToLeftTextsAsPictures) {
    const std::string isArabic =
        "<Variable name='isarabic' value='true'/><Variable name='arabicmeasures' value='";
    // The boxes run from right to left: the first character is at 20, the second at 12. Of the
    // height of 110, 20 above and 30 below are padding.
    const std::string measures =
        R"({"height":110,"plainPaddingTop":20,"plainPaddingBottom":30,"characterBoundings":[)"
        R"({"x":20,"y":20,"width":8,"height":60},{"x":12,"y":20,"width":8,"height":60}]})";
    const std::string times = "<texttimers><textblock time='0' start='0' end='2'/></texttimers>";
    const auto picture = [&](const char* guid) {
        // The picture is the sixth resource, after five empty ones.
        return times + "<resources><string/><string/><string/><string/><string/><string>" + guid +
               "</string></resources>";
    };
    OpenLayers(Layer("it", isArabic + measures + "'/>", picture("picture")) +
               Layer("unmeasured", isArabic + "'/>", picture("picture")) +
               Layer("torn", isArabic + measures.substr(0, 60) + "'/>", picture("picture")) +
               Layer("lost", isArabic + measures + "'/>", picture("lost")) +
               Layer("broken", isArabic + measures + "'/>", picture("broken")) +
               Layer("none", isArabic + measures + "'/>"));
    // Each of these lacks readable measures or a picture that loads, and without both no picture
    // is shown.
    for (const char* guid : {"unmeasured", "torn", "lost", "broken", "none"}) {
        EXPECT_FALSE(Get(guid).GetObject().GetBelow<RawImage>()->IsRunning()) << guid;
    }
    auto& layer = Get<TextLayer>("it");
    layer.SetHighlight(1, true);
    const auto& image = *layer.GetObject().GetBelow<RawImage>();
    EXPECT_TRUE(image.IsRunning());
    EXPECT_FALSE(layer.GetTextComponent()->IsRunning());
    // The picture begins higher than the layer by its upper padding, so that the writing in it
    // starts at the layer's top.
    EXPECT_EQ(image.GetRect().GetScreenRect().Top(), layer.GetRect().GetScreenRect().Top() + 20);
    const float left = image.GetRect().GetLocalRect().x;
    // One band joins both boxes: from 12 to 28 is a width of 16. Boxes count downwards and bands
    // upwards, so a top of 20 and a height of 60 put the lower edge at -80.
    EXPECT_EQ(BandsOf(layer), (std::vector<Rect>{{left + 12, -80, 16, 60}}));
}

TEST_F(TextLayerTest, MayGoWhileItsPictureLoads) {
    OpenLayers(Layer("it", "<Variable name='isarabic' value='true'/>"));
    auto& layer = Get<TextLayer>("it");
    layer.SetResource("picture", Layer::ArabicResourceIndex);
    EXPECT_FALSE(layer.IsLoaded());
    // The picture is still on its way, and its answer comes during the frames below to a layer
    // that is gone. The reference must not be used from here on.
    layer.GetObject().Destroy();
    RunFrames(5);
    EXPECT_TRUE(errors.empty()) << errors[0];
}

TEST_F(BookTest, PlayingAPageLeavesTheStyleOfItsTextsAlone) {
    Page& page = OpenLayers("<layer guid='it' type='2'/>");
    // Set by hand and not by a variable, so it would be lost if playing applied the variables
    // again.
    Get<TextLayer>("it").SetAlignment(Align::LowerRight);
    page.Play();
    EXPECT_EQ(Get<TextLayer>("it").GetAlignment(), Align::LowerRight);
}
