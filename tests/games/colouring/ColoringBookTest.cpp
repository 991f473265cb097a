/*
 * Plays a colouring page as a child would: it opens a book with three discs, touches them and the
 * tools beside them, and reads the paint back from the pixels of the layers. The fixture builds
 * the page and finds layers and tools by name. Layers all show one image, so a test can tell
 * whether paint on one leaks into another. Further tests watch when the tools are in sight and
 * which files the screenshots leave behind.
 */
#include "games/colouring/ColoringBook.h"

#include <cstdlib>
#include <filesystem>

#include "base/Clock.h"
#include "book_runtime/layers/ImageLayer.h"
#include "draw/Screen.h"
#include "games/colouring/ColoringBookOverlay.h"
#include "games/common/GameTest.h"
#include "reader/controls/BookController.h"
#include "ui/Toggle.h"

namespace {

const Color white;
const Color red{1, 0, 0};
const Color green{0, 1, 0};

// Three discs: two side by side, and one that lies half over the second.
class ColoringBookTest : public GameTest {
protected:
    // The list of layers also names "none", which no layer on the page has, so the game has to
    // cope with a name it can't find.
    ColoringBook& OpenPictures() {
        const auto disc = [](const std::string& guid, int x) {
            return "<layer guid='" + guid +
                   "' type='1'><resources><string>disc</string></resources><position><x>" +
                   std::to_string(x) +
                   "</x><y>0</y><z>0</z></position><size><x>400</x><y>400</y></size><pivot><x>0.5</x>"
                   "<y>0</y></pivot><variables><Variable name='color' value='#FFFFFF'/></variables></layer>";
        };
        return OpenGame<ColoringBook>(
            "coloringbook",
            R"({"layers":["left","right","top","none"],"colors":[{"r":1,"g":0,"b":0,"a":1},)"
            R"({"r":0,"g":1,"b":0,"a":1}]})",
            disc("left", -500) + disc("right", 100) + disc("top", 400));
    }

    // Layers stand on the middle of their lower edge, so half their height of 400 leads to the
    // centre.
    static Vec2 GetPlace(const char* guid, Vec2 offset = {}) {
        return Get(guid).GetPosition() + Vec2{0, 200} + offset;
    }
    static void Touch(Vec2 place) { Press(place), Release(); }
    // By default a pixel near the middle of the disc. y counts from the bottom, so 90 is close to
    // the upper edge.
    static Color GetPaint(const char* guid, int x = 48, int y = 48) {
        return Get<ImageLayer>(guid).Texture()->GetPixel(x, y);
    }
    // Searches below the toolbar only, as the name might occur elsewhere. Both names must exist,
    // because the results are dereferenced.
    static SceneObject& FindTool(const char* name) {
        return *BookController::Instance->GetObject().FindBelow("ColoringTools")->FindBelow(name);
    }
    static void TapTool(const char* name) { Touch(FindTool(name).GetRect().GetScreenRect().Center()); }
};

TEST_F(ColoringBookTest, PaintFollowsTheFingerOnOnePictureAlone) {
    const ColoringBook& game = OpenPictures();
    Press(GetPlace("left", {-150, 0}));
    EXPECT_TRUE(Book::Instance->GetCurrentPage()->IsInteracting());
    // One long move across the disc. The middle turns red although no touch was reported there, so
    // the stroke has to be filled in between the two places.
    Move(GetPlace("left", {150, 0}));
    Move(GetPlace("right"));  // paint stays where it began
    Release();
    EXPECT_EQ(GetPaint("left"), red);
    EXPECT_EQ(GetPaint("left", 48, 90), white);
    // The corner lies outside the disc and has to stay transparent under the paint.
    EXPECT_EQ(GetPaint("left", 0, 0).a, 0);
    EXPECT_EQ(GetPaint("right"), white) << "it shows the same picture";
    EXPECT_TRUE(game.WasVictorious());

    // Leaving the page takes the paint away and reports the result.
    Book::Instance->GetCurrentPage()->Stop(false);
    RunFrames(1);
    EXPECT_EQ(GetPaint("left"), white);
    EXPECT_EQ(results, std::vector<std::string>{"coloringbook : Succes"});
}

TEST_F(ColoringBookTest, TouchesGoThroughWhatIsTransparent) {
    OpenPictures();
    // 400 - 190 = 210, which is 110 to the right of the middle of "right". Pixel 73, 88 lies close
    // to that place.
    Touch(GetPlace("top", {-190, 170}));  // the corner of its square lies on the disc below
    EXPECT_EQ(GetPaint("top"), white);
    EXPECT_NE(GetPaint("right", 73, 88), white);
    Touch(GetPlace("top"));
    EXPECT_EQ(GetPaint("top"), red);
}

TEST_F(ColoringBookTest, EveryToolDoesItsWork) {
    const ColoringBook& game = OpenPictures();
    using Mode = ColoringBook::Mode;
    TapTool("Fill");
    // One touch colours the whole disc, even the pixel at 90 that a stroke through the middle left
    // white.
    Touch(GetPlace("left"));
    EXPECT_EQ(GetPaint("left", 48, 90), red);

    TapTool("Eraser");
    EXPECT_EQ(game.GetPaintMode(), Mode::Erase);
    // The eraser works with the size of the brush: the middle is white again, and the pixel at 90
    // keeps its red.
    Touch(GetPlace("left"));
    EXPECT_EQ(GetPaint("left"), white);
    EXPECT_EQ(GetPaint("left", 48, 90), red);

    TapTool("SelectColor");
    // Gives the list time to open before a swatch in it is touched.
    Run(0.1f);
    // The swatches stand in the order of the page's colours, so the last one is green.
    Touch(FindTool("Palette").FindBelow("Content")->GetChildren().back()->GetRect().GetScreenRect().Center());
    EXPECT_EQ(game.GetPaintMode(), Mode::Paint) << "a colour is there to paint with";
    EXPECT_EQ(game.GetCurrentColor(), green);
    TapTool("Large");
    EXPECT_EQ(game.GetBrushIndex(), 2);
    TapTool("Fill");
    // This size is in use already, but choosing it again must still lead from filling back to
    // painting.
    TapTool("Large");
    EXPECT_EQ(game.GetPaintMode(), Mode::Paint);
    Touch(GetPlace("left"));
    EXPECT_EQ(GetPaint("left"), green);

    TapTool("Reset");
    EXPECT_EQ(GetPaint("left"), white);
    EXPECT_EQ(GetPaint("left", 48, 90), white);
}

TEST_F(ColoringBookTest, TheColourInUseCanBeTakenUpAgain) {
    const ColoringBook& game = OpenPictures();
    // A copy of the list of children. The page's two colours come last, so the one before the last
    // is red.
    const auto swatches = FindTool("Palette").FindBelow("Content")->GetChildren();
    const SceneObject& first = *swatches.at(swatches.size() - 2);
    const auto chooseFirst = [&] {
        TapTool("SelectColor");
        Run(0.1f);
        EXPECT_TRUE(FindTool("ColorList").IsActive());
        // While the eraser is in use no colour counts as chosen, so the swatch is off and can be
        // switched on again.
        EXPECT_EQ(first.Get<Toggle>()->IsOn(), game.GetPaintMode() != ColoringBook::Mode::Erase);
        Touch(first.GetRect().GetScreenRect().Center());
        EXPECT_FALSE(FindTool("ColorList").IsActive());
        EXPECT_TRUE(first.Get<Toggle>()->IsOn());
    };
    const SceneObject& ring = *FindTool("SelectColor").FindBelow("Ring");
    TapTool("Eraser");
    EXPECT_FALSE(ring.IsActive());
    chooseFirst();
    EXPECT_EQ(game.GetPaintMode(), ColoringBook::Mode::Paint);
    EXPECT_TRUE(ring.IsActive());
    // The swatch is on already, so its value doesn't change. The list has to close all the same.
    chooseFirst();  // which only closes the list
}

TEST_F(ColoringBookTest, ToolsStandOnlyOnPagesToColour) {
    OpenPictures();
    EXPECT_TRUE(FindTool("Fill").IsActiveInTree());
    Book::Instance->Pause();
    EXPECT_FALSE(FindTool("Fill").IsActiveInTree());
    Book::Instance->Resume();
    EXPECT_TRUE(FindTool("Fill").IsActiveInTree());
    Book::Instance->ShowNextPage();
    WaitForPage();
    EXPECT_FALSE(FindTool("Fill").IsActiveInTree());
    // Resuming must not simply switch the tools on: it has to ask whether the current page is one
    // to colour.
    Book::Instance->Pause();
    Book::Instance->Resume();
    EXPECT_FALSE(FindTool("Fill").IsActiveInTree());
}

TEST_F(ColoringBookTest, KeepsPicturesOfTheScreenAndNeverOverwritesOne) {
    const std::string home = testing::TempDir() + "home";
    std::filesystem::remove_all(home);
    // Copied into a string, because the pointer from `getenv` may not survive the `setenv` that
    // follows.
    const std::string before = std::getenv("HOME") ? std::getenv("HOME") : "";
    setenv("HOME", home.c_str(), 1);
    setenv("XDG_CONFIG_HOME", home.c_str(), 1);
    // The documents folder is looked up in this file. Its name isn't plain ASCII, so the path has
    // to get through unharmed.
    Files::Write(home + "/user-dirs.dirs", "XDG_DOCUMENTS_DIR=\"$HOME/文档\"\n");
    Screen::Open("test", {200, 100}, true);
    // A fixed date makes the name of the file predictable. Its parts are written without leading
    // zeros: 2024, 3, 5 and 9, 7 give "202435_97".
    Clock::SetDate(DateTime::FromDate(2024, 3, 5, 9, 7, 2, DateTime::Zone::Local));
    OpenPictures().TakeScreenshot();
    const std::string time = BookController::GetTimeStamp(Clock::GetNow());
    EXPECT_TRUE(time.starts_with("202435_97")) << time;
    for (int i = 0; i < 2; ++i) {
        // The same name twice. The folder part is dropped, so nothing lands outside "My
        // Paintings"; the ending becomes png, and the second picture gets _2 instead of replacing
        // the first.
        BookController::Instance->TakeScreenshot("My Paintings", "../Painting_1.jpg", true);
        RunFrames(2);
    }
    int failures = 0;
    BookController::Instance->EventScreenshotFailed.Add(*BookController::Instance, [&] { ++failures; });
    // A plain file now stands where the folder should be made, so saving has to fail.
    Files::Write(home + "/文档/Reader/file", "");
    BookController::Instance->TakeScreenshot("file", "1.jpg", true);  // as on a full disk
    RunFrames(2);
    EXPECT_EQ(failures, 1);
    Clock::UseSystemDate();
    Screen::Close();
    setenv("HOME", before.c_str(), 1);
    const std::string folder = home + "/文档/Reader/My Paintings";
    // Compares the whole folder, so a surplus or missing file would show as well.
    EXPECT_EQ(Files::List(folder),
              (std::vector<std::string>{"Painting_1.png", "Painting_1_2.png", "Painting_" + time + ".png"}));
}

}  // namespace
