/*
 * Checks two stores of the app's texts and region. Region data is read from the preferences, and
 * what can't be read is replaced there by a default. Translations are read from a folder named by
 * a manager object and then kept, so that object has to exist before the texts are asked for.
 */
#include <gtest/gtest.h>

#include "api/side/RegionProvider.h"
#include "api/side/TranslationDataManager.h"
#include "api/side/Translations.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Logging.h"
#include "base/Preferences.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"

namespace {

TEST(RegionProvider, KeepsWhatIsStoredAndReplacesWhatCannotBeRead) {
    const std::string initial =
        R"({"region":1,"location":"CN","expiration":"0001-01-01T00:00:00","origin":0})";
    // Neither broken JSON nor JSON of another shape may be kept; the default is written back to
    // the preferences.
    for (const char* stored : {"", "{", "[1]"}) {
        Preferences::Set(RegionProvider::PREFKEY, stored);
        RegionProvider::LoadData();
        EXPECT_EQ(Preferences::GetText(RegionProvider::PREFKEY), initial);
        EXPECT_EQ(RegionProvider::CurrentRegion(), RegionProvider::Region::Chinese);
    }
    Preferences::Set(RegionProvider::PREFKEY,
                     R"({"region":0,"location":"GB","expiration":"2030-05-01T00:00:00","origin":2})");
    RegionProvider::LoadData();
    EXPECT_EQ(RegionProvider::RegionInfo(),
              "Region: International, Location: GB, Expiration: 01/05/2030 00:00:00, Origin: DeviceRegion");
}

TEST(Translations, ReadsTheFilesOnceForEachManager) {
    EXPECT_TRUE(Translations::translations().empty());
    const std::string assets = Folders::GetAssets();
    // Points the assets at the data folder so that the test can write its own files, until the end
    // of the test.
    Folders::SetAssets(Folders::GetData());
    const std::string file = Folders::FindAsset("texts/a.json");
    Files::Write(file, R"({"yes": {"en": "Yes", "cn": "是"}, "no": {"en": "No"}})");
    Files::Write(Folders::FindAsset("texts/b.json"), R"({"way": {"cn": "a\nb"}})");
    auto& manager = SceneObject::Create("Texts").Add<TranslationDataManager>();
    manager.translationsFolder = "texts";
    using Translations::Lang;
    EXPECT_EQ(Translations::translations().find("yes")->second.find(Lang::cn)->second, "是");
    EXPECT_FALSE(Translations::translations().find("no")->second.contains(Lang::cn));
    // Changed after the first read. The count stays at 3, with yes, no and way, because the files
    // aren't read again.
    Files::Write(file, "{}");
    EXPECT_EQ(Translations::translations().size(), 3u);

    std::string log;
    Subscriber owner;
    EventLogged().Add(owner, [&](const LogLine& line) { log += line.text; });
    Translations::DebugLocalizations();
    // "no" is left out as it has no cn text, and the line break in "way" is written as an escape
    // to keep one entry to a line.
    EXPECT_EQ(log, "Localization:\n\"yes\"\t\"是\"\n\"way\"\t\"a\\nb\"\n");
    Scene::Clear();
    Folders::SetAssets(assets);
}

}  // namespace
