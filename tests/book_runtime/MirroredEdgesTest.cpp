/*
 * Draws pages on screens of several widths and reads the pixels back to check what fills the space
 * beside the page. A test first writes the pictures it needs with Paint, under the names that the
 * pages use as resources. It then opens a screen, opens a page built mostly from WriteLayer and
 * lets it run for half a second before Screen::Read.
 */
#include "BookTest.h"
#include "draw/Screen.h"

namespace {

class MirroredEdgesTest : public BookTest {
protected:
    // Closes the screen even when a test stops early. After the test that closes its own screens,
    // this is a second Close in a row.
    ~MirroredEdgesTest() override { Screen::Close(); }

    static void Paint(const std::string& name, const std::function<Color(int x, int y)>& paint) {
        Texture picture(64, 48, std::vector<std::uint8_t>(64 * 48 * 4));
        for (int y = 0; y < 48; ++y) {
            for (int x = 0; x < 64; ++x) picture.SetPixel(x, y, paint(x, y));
        }
        Pictures::WritePng(picture, testing::TempDir() + "book/" + name);
    }

    // x is the middle of the layer, counted from the middle of the page: at -512 and 512, two
    // layers 1024 wide cover -1024 to 0 and 0 to 1024 and meet without a gap.
    static std::string WriteLayer(const std::string& resource, int x, int width,
                                  const std::string& variables = "", const std::string& color = "#FFFFFF") {
        return "<layer type='" + std::string(resource == "film" ? "0" : "1") + "'><position x='" +
               std::to_string(x) + "'/><size x='" + std::to_string(width) +
               "' y='1536'/><resources><string>" + resource +
               "</string></resources><variables><Variable name='color' value='" + color + "'/>" + variables +
               "</variables></layer>";
    }
};

// The page ends some 700 pixels before the screen does, on both sides.
TEST_F(MirroredEdgesTest, SceneryGoesOnBesideThePageWhateverItIsMadeOf) {
    const Color red{1, 0, 0};
    Paint("disc", [&](int, int) { return red; });
    // Each quarter has one colour, so with two rows and two columns each frame of the sheet is
    // plain. A side filled from the whole sheet would show other colours than the frame on the
    // page.
    Paint("picture", [&](int x, int y) { return x < 32 && y >= 24 ? red : Color{0, 0, x < 32 ? 1.0f : 0}; });
    Screen::Open("test", {3440, 1080}, true);
    const std::string sheet =
        "<Variable name='type' value='1'/><Variable name='texturerows' value='2'/>"
        "<Variable name='texturecols' value='2'/><Variable name='framecount' value='4'/>";
    const struct {
        const char* name;
        std::string page;
        // False for a piece that lies at the side without being scenery: its red must not turn up
        // beside the page.
        bool goesOn = true;
    } cases[] = {
        {"two halves",
         "<layers>" + WriteLayer("disc", -512, 1024) + WriteLayer("disc", 512, 1024) + "</layers>"},
        {"a piece before the scenery",
         "<layers>" + WriteLayer("disc", 0, 2048) + WriteLayer("picture", 850, 150) + "</layers>"},
        {"tiles",
         "<layers>" + WriteLayer("disc", 0, 2048, "<Variable name='type' value='4'/>") + "</layers>"},
        {"a sheet of frames", "<layers>" + WriteLayer("picture", 0, 2048, sheet) + "</layers>"},
        {"a film", "<layers>" + WriteLayer("film", 0, 2048) + "</layers>"},
        {"the board of a game",
         "<gametype>wordconnect</gametype><gamedata>{\"bgImgRes\":\"disc\"}</gamedata>"},
        {"a piece at the side", "<layers>" + WriteLayer("disc", 900, 300) + "</layers>", false},
    };
    for (const auto& [name, page, goesOn] : cases) {
        SCOPED_TRACE(name);
        Open("<page>" + page + "</page>");
        Run(0.5f);
        const auto shown = Screen::Read();
        const auto isSame = [&](int inside, int beside, int y) {
            const Color a = shown->GetPixel(inside, y);
            const Color b = shown->GetPixel(beside, y);
            return std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) < 0.1f;
        };
        for (const int y : {270, 810}) {
            EXPECT_TRUE(isSame(800, 5, y)) << y;
            EXPECT_TRUE(isSame(800, 600, y)) << y;
            // These two points lie 100 pixels to either side of 2740, about where the page ends.
            EXPECT_EQ(isSame(2640, 2840, y), goesOn) << y;
        }
    }
}

TEST_F(MirroredEdgesTest, ABackdropOfOneColourFillsTheScreenEvenly) {
    Paint("disc", [](int, int) { return Color{1, 0, 0}; });
    // The second tint is half transparent. Where the page and what is drawn beside it overlapped,
    // the colour would be laid on twice and stand out.
    const std::string pages[] = {
        "<layers>" + WriteLayer("disc", 0, 2048) + "</layers>",
        "<layers>" + WriteLayer("disc", 0, 2048, "", "#FFFFFF80") + "</layers>",
    };
    for (const Vec2 size : {Vec2{1280, 800}, Vec2{1920, 1080}, Vec2{2400, 1080}}) {
        Screen::Open("test", size, true);
        Device::Get().SetScreen(size);
        for (const std::string& page : pages) {
            Open("<page>" + page + "</page>");
            Run(0.5f);
            const auto shown = Screen::Read();
            const Color middle = shown->GetPixel(int(size.x) / 2, 1);
            int others = 0;
            for (const int y : {1, int(size.y) - 2}) {
                for (int x = 0; x < int(size.x); ++x) {
                    others += std::abs(shown->GetPixel(x, y).g - middle.g) > 0.05f;
                }
            }
            // Two rows with two seams each allow 4 pixels.
            EXPECT_LE(others, 4) << page << " on " << size.x << " x " << size.y;  // a seam on each side
        }
        Screen::Close();
    }
}

TEST_F(MirroredEdgesTest, OutlinesAreAsClearBesideABackdropAsOnIt) {
    // Bands two rows high, black and white in turn. Comparing column 5 at the side with column
    // 1280 in the middle, row by row, finds a blur that softens them.
    Paint("picture", [](int, int y) { return y / 2 % 2 == 0 ? Color{0, 0, 0} : Color{1, 1, 1}; });
    Screen::Open("test", {2560, 1080}, true);
    OpenLayers(WriteLayer("picture", 0, 2560));
    Run(0.5f);
    const auto shown = Screen::Read();
    int others = 0;
    for (int y = 0; y < 1080; ++y) {
        others += std::abs(shown->GetPixel(5, y).r - shown->GetPixel(1280, y).r) > 0.05f;
    }
    EXPECT_EQ(others, 0);
}

TEST_F(MirroredEdgesTest, OnTheWidestScreenNothingCanBeReadBesideABackdrop) {
    Paint("picture", [](int x, int) { return x / 2 % 2 == 0 ? Color{0, 0, 0} : Color{1, 1, 1}; });
    Screen::Open("test", {3440, 1080}, true);
    OpenLayers(WriteLayer("picture", 0, 2560));
    Run(0.5f);
    const auto shown = Screen::Read();
    // Shows first that the strokes are clear on the backdrop itself; otherwise the count below
    // would also pass on an empty picture.
    EXPECT_GT(std::abs(shown->GetPixel(1000, 540).r - shown->GetPixel(1056, 540).r), 0.8f);
    const auto isDark = [&](int x) { return shown->GetPixel(x, 540).r < 0.5f; };
    int strokes = 0;
    // Counts the changes between dark and light. One is allowed in 500 pixels, where clear strokes
    // would give several.
    for (int x = 1; x < 500; ++x) strokes += isDark(x) != isDark(x - 1);
    EXPECT_LE(strokes, 1);
}

}  // namespace
