/*
 * Loads fonts through the resources of a book and checks that they go when the resources are
 * replaced. A valid font bundle is saved first, then damaged copies are made from it.
 * ResourceHandler reads them all in one go and hands the usable one to the shared
 * AdditionalFontConfig, where the font given at its creation has to survive both calls of Set.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "base/Base64.h"
#include "base/Files.h"
#include "book_runtime/player/ResourceHandler.h"
#include "book_runtime/text/AdditionalFontConfig.h"
#include "book_runtime/text/FontBundle.h"
#include "engine/scene/Probe.h"

using BookFontsTest = SceneTest;

TEST_F(BookFontsTest, StayAsLongAsTheirBook) {
    const std::string folder = testing::TempDir();
    FontBundle bundle;
    bundle.assetPath = "Curly";
    bundle.AddAssetBundle("/usr/share/fonts/truetype/andika/Andika-Regular.ttf",
                          FontBundle::Platform::Android);
    ASSERT_TRUE(bundle.SaveToFile(folder + "/font.json"));
    Files::Write(folder + "/torn.json", Files::Read(folder + "/font.json")->substr(0, 5000));
    Files::Write(folder + "/huge.json", *Files::Read(folder + "/font.json"));
    // The file begins with a valid bundle and is stretched to 1 GiB, so it has to be turned down
    // by its size.
    std::filesystem::resize_file(folder + "/huge.json", 1 << 30);
    Files::Write(folder + "/empty.json", "{\"assetBundles\": [\"\"]}");
    Files::Write(folder + "/noise.json", "{\"assetBundles\": [\"" + ToBase64("no font") + "\"]}");

    auto& resources = SceneObject::Create("Resources").Add<ResourceHandler>();
    auto xml = std::make_shared<Xml::Resources>();
    for (const char* name : {"lost", "torn", "empty", "noise", "huge", "font"}) {
        auto resource = std::make_shared<Xml::Resource>();
        resource->guid = name;
        resource->type = static_cast<int>(ResourceType::Font);
        resource->path = std::string(name) + ".json";
        // The top spacing of 4 comes back below as the x of the highlight spacing.
        Xml::FindOrAddVariable(resource->settings, Xml::VariableType::SpacingTop).Set<float>(4);
        xml->list.push_back(resource);
    }
    auto& fonts = AdditionalFontConfig::GetInstance();
    fonts.CreateInstance(nullptr, {FontData{"own", "Own", Font::GetDefault(), {}}});
    resources.Set(folder, xml, false);
    EXPECT_EQ(fonts.GetAddedFontIDs(), std::vector<std::string>{"[ADDED]font"});
    // An error that names this file would mean that its content was looked at.
    for (const std::string& error : errors) EXPECT_EQ(error.find("huge"), error.npos) << "it was read";
    ASSERT_TRUE(fonts.GetFont("[ADDED]font"));
    EXPECT_EQ(fonts.GetFontData("[ADDED]font")->mName, "Curly");
    EXPECT_EQ(fonts.GetFontData("[ADDED]font")->mHighlightSpacing, Vec2(4, 0));
    EXPECT_EQ(fonts.GetDefaultFont(), Font::GetDefault());

    // A list without fonts takes away the added one but not the book-independent "own".
    resources.Set(folder, std::make_shared<Xml::Resources>(), false);
    EXPECT_TRUE(fonts.GetAddedFontIDs().empty());
    EXPECT_TRUE(fonts.GetFont("own"));
}
