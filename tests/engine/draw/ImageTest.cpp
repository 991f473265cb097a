/*
 * Compares how an Image is drawn with sketches made of letters. Each entry of the table gives a
 * place, a picture, a change to the image and the expected sketch, and one parameterized test runs
 * them all on the white screen of DrawTest. Paint turns letters into a texture and Sketch turns
 * the screen back into letters, so both sides use the same alphabet. A colour outside it shows up
 * as a question mark, so edges in these cases lie on multiples of 10 pixels or away from the
 * middles of the squares.
 */
#include "DrawTest.h"

namespace {

// The name becomes part of the test's name, so it must be unique and made of letters, digits or
// underscores.
struct Case {
    const char* name;
    // Counted from the lower left, while the sketch runs from the top: {10, 20, 50, 30} covers y
    // from 20 to 50, which is rows 5 to 7 of the sketch, counted from 0.
    Rect place;
    std::vector<std::string> picture;  // none: a plain rectangle
    // Runs once the sprite is set, so it can build a new sprite from the present one.
    std::function<void(Image&)> change;
    // Starts with a line break, because Sketch puts one before each row.
    const char* sketch;
};

// Painted with 10 pixels to a letter, this is 20 x 20 pixels with red in the upper left.
const std::vector<std::string> corners{"rg", "by"};
// 30 x 30 pixels, so a border of 10 cuts it just where the colours change. Cropped to 90 x 20 it
// is drawn three times as large, and the middle 20 of its 90 rows remain.
const std::vector<std::string> frame{"rgy", "bkb", "ygr"};

// Makes a new sprite of the same texture and part, now with a border. The image must already have
// a sprite, so this is for cases with a picture.
std::shared_ptr<Sprite> WithBorder(const Image& image, Margins border) {
    return Sprite::Create(image.GetSprite()->texture, image.GetSprite()->rect, border);
}

const std::vector<Case> cases{
    {"Plain",
     {10, 20, 50, 30},
     {},
     [](Image& image) {
         image.SetColor({0, 0, 1, 1});
     },
     R"(
..........
..........
..........
..........
..........
.bbbbb....
.bbbbb....
.bbbbb....
..........
..........)"},
    {"Simple", {10, 10, 80, 80}, corners, [](Image&) {}, R"(
..........
.rrrrgggg.
.rrrrgggg.
.rrrrgggg.
.rrrrgggg.
.bbbbyyyy.
.bbbbyyyy.
.bbbbyyyy.
.bbbbyyyy.
..........)"},
    {"Tinted",
     {0, 0, 100, 100},
     corners,
     [](Image& image) {
         // Colours are multiplied: red loses its one channel and turns black, yellow (1, 1, 0)
         // turns green, and green and blue stay.
         image.SetColor({0, 1, 1, 1});
     },
     R"(
kkkkkggggg
kkkkkggggg
kkkkkggggg
kkkkkggggg
kkkkkggggg
bbbbbggggg
bbbbbggggg
bbbbbggggg
bbbbbggggg
bbbbbggggg)"},
    {"PreservesAspect", {10, 20, 80, 40}, corners, [](Image& image) { image.SetPreservingAspect(true); }, R"(
..........
..........
..........
..........
...rrgg...
...rrgg...
...bbyy...
...bbyy...
..........
..........)"},
    {"PartOfASheet",
     {10, 10, 80, 80},
     corners,
     [](Image& image) {
         // The part is counted from the lower left of the texture as well, so this is the lower
         // right square, the yellow one.
         image.SetSprite(Sprite::Create(image.GetSprite()->texture, {10, 0, 10, 10}));
     },
     R"(
..........
.yyyyyyyy.
.yyyyyyyy.
.yyyyyyyy.
.yyyyyyyy.
.yyyyyyyy.
.yyyyyyyy.
.yyyyyyyy.
.yyyyyyyy.
..........)"},
    {"Sliced",
     {10, 10, 80, 60},
     frame,
     [](Image& image) {
         // The corners keep their 10 pixels, and what lies between them stretches to 60 x 40.
         image.SetSprite(WithBorder(image, {10, 10, 10, 10}));
         image.SetType(Image::Type::Sliced);
     },
     R"(
..........
..........
..........
.rggggggy.
.bkkkkkkb.
.bkkkkkkb.
.bkkkkkkb.
.bkkkkkkb.
.yggggggr.
..........)"},
    {"SlicedWithLargerPixels",
     {10, 10, 80, 80},
     frame,
     [](Image& image) {
         image.SetSprite(WithBorder(image, {10, 10, 10, 10}));
         image.SetType(Image::Type::Sliced);
         // Half the pixels per unit make each pixel twice as large, so the border is 10 / 0.5 = 20
         // wide, two letters.
         image.SetPixelsPerUnitFactor(0.5f);
     },
     R"(
..........
.rrggggyy.
.rrggggyy.
.bbkkkkbb.
.bbkkkkbb.
.bbkkkkbb.
.bbkkkkbb.
.yyggggrr.
.yyggggrr.
..........)"},
    {"SlicedIntoLessThanItsBorder",
     {10, 10, 20, 80},
     frame,
     [](Image& image) {
         image.SetSprite(WithBorder(image, {10, 10, 10, 10}));
         image.SetType(Image::Type::Sliced);
         // Two borders of 20 don't fit into a width of 20, so each gets 10 and no middle column is
         // left. The height of 80 has room, so there they keep their 20.
         image.SetPixelsPerUnitFactor(0.5f);
     },
     R"(
..........
.ry.......
.ry.......
.bb.......
.bb.......
.bb.......
.bb.......
.yr.......
.yr.......
..........)"},
    {"Tiled", {10, 10, 80, 50}, corners, [](Image& image) { image.SetType(Image::Type::Tiled); }, R"(
..........
..........
..........
..........
.bybybyby.
.rgrgrgrg.
.bybybyby.
.rgrgrgrg.
.bybybyby.
..........)"},
    {"TiledWithLargerPixels",
     {10, 10, 70, 40},
     corners,
     [](Image& image) {
         image.SetType(Image::Type::Tiled);
         // A tile is now 20 / 0.5 = 40 pixels wide. Tiles start in the lower left, so a width of
         // 70 holds one whole tile and 30 pixels of the next, cut on the right.
         image.SetPixelsPerUnitFactor(0.5f);
     },
     R"(
..........
..........
..........
..........
..........
.rrggrrg..
.rrggrrg..
.bbyybby..
.bbyybby..
..........)"},
    {"TiledInsideABorder",
     {10, 10, 80, 40},
     {"kkkk", "krgk", "kbyk", "kkkk"},
     [](Image& image) {
         // The picture has 40 x 40 pixels, so its inside is 20 x 20. That part is repeated three
         // times over the inner width of 60, while the border stays at the rim.
         image.SetSprite(WithBorder(image, {10, 10, 10, 10}));
         image.SetType(Image::Type::Tiled);
     },
     R"(
..........
..........
..........
..........
..........
.kkkkkkkk.
.krgrgrgk.
.kbybybyk.
.kkkkkkkk.
..........)"},
    {"FilledFromTheLeft",
     {10, 10, 80, 20},
     corners,
     [](Image& image) {
         image.SetType(Image::Type::Filled);
         // Shows 0.75 * 80 = 60 pixels. The picture is cut and not squeezed: red keeps its 40 and
         // green has 20 left.
         image.SetFillAmount(0.75f);
     },
     R"(
..........
..........
..........
..........
..........
..........
..........
.rrrrgg...
.bbbbyy...
..........)"},
    {"FilledFromAbove",
     {10, 10, 20, 80},
     {},
     [](Image& image) {
         image.SetColor({1, 0, 0, 1});
         image.SetType(Image::Type::Filled);
         // With true, the vertical fill starts at the top: 0.25 * 80 = 20 pixels, two rows.
         image.SetFill(Image::Fill::Vertical, true);
         image.SetFillAmount(0.25f);
     },
     R"(
..........
.rr.......
.rr.......
..........
..........
..........
..........
..........
..........
..........)"},
    {"FilledClockwise",
     {0, 0, 100, 100},
     corners,
     [](Image& image) {
         image.SetType(Image::Type::Filled);
         // Starts at the top and with false turns clockwise, so a half fills the right side.
         image.SetFill(Image::Fill::Radial, false);
         image.SetFillAmount(0.5f);
     },
     R"(
.....ggggg
.....ggggg
.....ggggg
.....ggggg
.....ggggg
.....yyyyy
.....yyyyy
.....yyyyy
.....yyyyy
.....yyyyy)"},
    {"Cropped", {0, 40, 90, 20}, frame, [](Image& image) { image.SetCropped(true); }, R"(
..........
..........
..........
..........
bbbkkkbbb.
bbbkkkbbb.
..........
..........
..........
..........)"},
    {"Outline",
     {10, 30, 80, 40},
     {},
     [](Image& image) {
         image.SetColor({0, 0, 1, 1});
         image.SetOutline(10);
         // Too small to show here: the middle of a corner's square lies 5 pixels in from both
         // sides, which a radius of 4 still leaves covered.
         image.SetRadius(4);
     },
     R"(
..........
..........
..........
.bbbbbbbb.
.b......b.
.b......b.
.bbbbbbbb.
..........
..........
..........)"},
    {"QuarterOfARing",
     {30, 30, 40, 40},
     {},
     [](Image& image) {
         image.SetColor({0, 0, 1, 1});
         // The ring lies between 10 and 20 pixels from the middle at (50, 50). The square at (55,
         // 65) is 15.8 away and blue, the one at (65, 65) is 21.2 away and stays white.
         image.SetOutline(10);
         image.SetType(Image::Type::Filled);
         image.SetFill(Image::Fill::Radial);
         image.SetFillAmount(0.25f);
     },
     R"(
..........
..........
..........
.....b....
......b...
..........
..........
..........
..........
..........)"},
    {"FillThatIsNoNumber",
     {0, 0, 100, 100},
     corners,
     [](Image& image) {
         image.SetType(Image::Type::Filled);
         // An endless amount draws nothing, rather than counting as full.
         image.SetFillAmount(INFINITY);
     },
     R"(
..........
..........
..........
..........
..........
..........
..........
..........
..........
..........)"},
    {"SizeThatIsNoNumber",
     {0, 0, 100, 100},
     corners,
     [](Image& image) {
         // NaN is taken as a width of 0, so no NaN gets into the layout.
         image.GetRect().SetWidth(NAN);
         EXPECT_EQ(image.GetRect().GetWidth(), 0);
     },
     R"(
..........
..........
..........
..........
..........
..........
..........
..........
..........
..........)"},
};

class ImageTest : public DrawTest, public testing::WithParamInterface<Case> {};

TEST_P(ImageTest, IsDrawn) {
    const Case& test = GetParam();
    auto& image = Add<Image>(test.place);
    // Without a picture the image keeps having no sprite and is a plain rectangle in its colour.
    if (!test.picture.empty()) image.SetSprite(Sprite::Create(Paint(test.picture)));
    test.change(image);
    EXPECT_EQ(Sketch(*Draw()), test.sketch);
}

// The empty prefix gives names such as ImageTest.IsDrawn/Plain.
INSTANTIATE_TEST_SUITE_P(, ImageTest, testing::ValuesIn(cases),
                         [](const auto& info) { return info.param.name; });

}  // namespace
