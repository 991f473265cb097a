/*
 * Tests reading, loading and writing pictures, and sprites found by path. Reading answers at once.
 * Loading works in the background and answers in a later frame, so those tests wait for the
 * background and then run frames. Broken files must give an empty answer and one line in the log.
 */
#include <gtest/gtest.h>

#include "base/Background.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Logging.h"
#include "draw/Pictures.h"
#include "draw/Sprite.h"
#include "scene/FrameLoop.h"

namespace {

const std::string folder = "tests/engine/draw/pictures/";

// Colours get more leeway than alpha, since lossy formats shift them by a few steps of 255.
bool IsNear(Color color, Color wanted) {
    return std::abs(color.r - wanted.r) < 0.03f && std::abs(color.g - wanted.g) < 0.03f &&
           std::abs(color.b - wanted.b) < 0.03f && std::abs(color.a - wanted.a) < 0.01f;
}

TEST(PicturesTest, ReadsEveryFormat) {
    for (const char* name : {"flat.png", "photo.jpg", "printed.jpg", "printed-plainly.jpg", "lossy.webp",
                             "lossless.webp", "seethrough.webp", "drawing.svg"}) {
        const auto texture = Pictures::Read(folder + name);
        ASSERT_TRUE(texture) << name;
        EXPECT_EQ(texture->GetRect(), (Rect{0, 0, 6, 4})) << name;
        const float alpha = std::string_view(name) == "seethrough.webp" ? 128 / 255.0f : 1;
        EXPECT_TRUE(IsNear(texture->GetPixel(2, 2), {0.753f, 0.125f, 0.251f, alpha})) << name;
    }
    // A drawing has no fixed pixels and is drawn at the width asked for: 300 * 4 / 6 = 200 high.
    EXPECT_EQ(Pictures::Read(folder + "drawing.svg", 300)->GetRect(), (Rect{0, 0, 300, 200}));
}

TEST(PicturesTest, AnswersOnceOnTheMainLoopAlsoWhenAFileIsBroken) {
    std::vector<std::string> lines;
    const Subscriber owner;
    EventLogged().Add(owner, [&](const LogLine& line) { lines.push_back(line.text); });
    const std::string text = std::string(getenv("TEST_TMPDIR")) + "/text.png";
    Files::Write(text, "no picture");

    std::map<std::string, int> answers;
    for (const std::string& path : {folder + "cut.png", folder + "huge.png", folder + "missing.png", text}) {
        Pictures::Load(owner, path, [&answers, path](std::shared_ptr<Texture> texture) {
            // An empty answer adds 1 and a texture 100, so a total of 1 proves a single answer of
            // the right kind. The good file below counts the other way round.
            answers[path] += texture ? 100 : 1;
        });
    }
    Pictures::Load(owner, folder + "flat.png",
                   [&](std::shared_ptr<Texture> texture) { answers["good"] += texture ? 1 : 100; });
    // This owner is gone when the statement ends, so its answer must never come. It would be a
    // sixth entry where five are expected.
    Pictures::Load(Subscriber(), folder + "flat.png",
                   [&](std::shared_ptr<Texture>) { answers["ownerless"] = 1; });
    // No frame has run yet, so even files that fail at once must not have answered.
    EXPECT_TRUE(answers.empty());
    Background::Wait();
    FrameLoop::RunFrame(0.1f);
    // A second frame would bring out an answer that is given twice.
    FrameLoop::RunFrame(0.1f);

    EXPECT_EQ(answers.size(), 5u);
    for (const auto& [path, count] : answers) {
        EXPECT_EQ(count, 1) << path;
        const auto names = [&path = path](const std::string& line) {
            return line.find(path) != std::string::npos;
        };
        EXPECT_EQ(std::count_if(lines.begin(), lines.end(), names), path == "good" ? 0 : 1) << path;
    }
}

TEST(PicturesTest, WritesWhatItReads) {
    // The first pixel is almost clear, with alpha 4, and must still keep its exact colour.
    const Texture texture(2, 1, {1, 2, 3, 4, 250, 251, 252, 255});
    const std::string path = std::string(getenv("TEST_TMPDIR")) + "/new/written.png";
    ASSERT_TRUE(Pictures::WritePng(texture, path));
    EXPECT_EQ(Pictures::Read(path)->GetPixels(), texture.GetPixels());
}

TEST(SpriteTest, IsFoundByItsPath) {
    const std::string assets = Folders::GetAssets();
    Folders::SetAssets("tests/engine/draw");
    std::shared_ptr<Sprite> sprite;
    EXPECT_TRUE(ValueForm<std::shared_ptr<Sprite>>::FromValue("pictures/drawing.svg", sprite));
    ASSERT_TRUE(sprite);
    EXPECT_EQ(sprite->border, (Margins{1, 2, 1, 0}));
    // The same object and not an equal one, so a sprite in use is shared.
    EXPECT_EQ(Sprite::Find("pictures/drawing.svg"), sprite);
    EXPECT_EQ(ValueForm<std::shared_ptr<Sprite>>::ToValue(sprite).ToText(), "pictures/drawing.svg");

    // A path that fails leaves the old sprite in place, while an empty value below succeeds and
    // clears it.
    EXPECT_FALSE(ValueForm<std::shared_ptr<Sprite>>::FromValue("pictures/missing.svg", sprite));
    EXPECT_TRUE(sprite);
    EXPECT_TRUE(ValueForm<std::shared_ptr<Sprite>>::FromValue({}, sprite));
    EXPECT_FALSE(sprite);
    // The folder is shared by the whole program, so later tests need the old one back.
    Folders::SetAssets(assets);
}

}  // namespace
