/*
 * Checks that preferences are held in memory until the frame ends, then written to one file and
 * found again after a restart, and that colours are read from names or hex digits.
 */
#include "base/Preferences.h"

#include <gtest/gtest.h>

#include "base/Files.h"
#include "base/Folders.h"
#include "base/Value.h"
#include "scene/FrameLoop.h"

namespace {

// Looking at another folder in between makes the program forget what it holds in memory.
void Restart() {
    const std::string folder = Folders::GetData();
    Folders::SetData(folder + "/other");
    Preferences::Has("");
    Folders::SetData(folder);
}

TEST(Preferences, AreOnDiskBeforeTheFrameEnds) {
    Preferences::Set("name", "7\n");
    // Needs more than 32 bits, so a narrower number on the way to disk or back would show.
    Preferences::Set("count", std::int64_t{1} << 40);
    Preferences::Set("gone", 1);
    Preferences::Remove("gone");
    const std::string path = Folders::GetData() + "/preferences.json";
    EXPECT_FALSE(Files::Exists(path));
    FrameLoop::RunFrame(0);
    EXPECT_TRUE(Files::Exists(path));

    Restart();
    EXPECT_EQ(Preferences::GetText("name"), "7\n");
    EXPECT_EQ(Preferences::GetNumber("count"), std::int64_t{1} << 40);
    EXPECT_EQ(Preferences::GetNumber("gone", -1), -1);
    EXPECT_EQ(Preferences::GetText("gone", "none"), "none");

    // A damaged file counts as having no preferences; asking must not throw.
    Files::Write(path, "{broken");
    Restart();
    EXPECT_FALSE(Preferences::Has("name"));
}

TEST(Palette, ColoursHaveNames) {
    EXPECT_EQ(Value("card").ToColor(), Color());
    // The last two digits are the alpha: hex 80 is 128 of 255.
    EXPECT_EQ(Value("#FF000080").ToColor(), (Color{1, 0, 0, 128 / 255.0f}));
    EXPECT_FALSE(Value("nocolour").ToColor());
    EXPECT_FALSE(Value("#12345").ToColor());
}

}  // namespace
