/*
 * Loads the program's main scene without starting it and checks that the names written in its
 * screens, translations and C++ sources exist. FindFiles and ForEachUse pull names out of the raw
 * files, and ScreenCheck gathers a problem for each that matches nothing. Such a problem does not
 * fail a test on the spot: TearDown fails with the whole report, so one run shows them all. Paths
 * are relative, so the tests must run from the project's root.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "ScreenCheck.h"
#include "api/side/Translations.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Json.h"
#include "base/Words.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneFile.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/queries/PresenterSourceManager.h"
#include "screens/framework/submission/ProcessResponseCode.h"

// The names in the program's own screens, texts and sources.
namespace {

// Searches subfolders too. The extension includes its dot, the order of the files is unspecified,
// and a missing folder throws.
std::vector<std::string> FindFiles(const char* folder, const char* extension) {
    std::vector<std::string> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (entry.path().extension() == extension) files.push_back(entry.path());
    }
    return files;
}

struct EveryScreen : testing::Test {
    void SetUp() override {
        // The order matters: the assets folder is needed by the load, and the listener must be in
        // place before it to catch the event.
        Folders::SetAssets("assets");
        // Loaded, but not started: nothing is opened, and nothing asks the service.
        Scene::EventLoaded().Add(listener, [] {
            for (SceneObject* root : Scene::GetRoots()) root->SetActive(false);
        });
        Scene::Load("app");
        FrameLoop::RunFrame(0);
        // A fatal failure here keeps the test's body from running, which matters because the
        // bodies use Instance unchecked.
        ASSERT_TRUE(PresenterNavigator::Instance);
    }
    void TearDown() override {
        EXPECT_TRUE(check.problems.empty()) << check.GetReport();
        // Runs after a failed test as well, so the next one doesn't load on top of this scene.
        Scene::Clear();
    }

    // Tells what stands between each `start` and the next `end` in these files.
    void ForEachUse(const std::vector<std::string>& files, std::string_view start, char end,
                    const std::function<void(std::string_view)>& tell) {
        for (const std::string& file : files) {
            const std::string text = Files::Read(file).value();
            for (auto at = text.find(start); at != std::string::npos; at = text.find(start, at)) {
                // Steps past the start text, so `at` is the name's first character and the next
                // search can't find the same place again.
                at += start.size();
                const auto line =
                    std::count(text.begin(), text.begin() + static_cast<std::ptrdiff_t>(at), '\n');
                check.place = file + ":" + std::to_string(line + 1);
                const std::size_t stop = text.find(end, at);
                // Passes over names that aren't whole: a literal that is continued, as in "day" +
                // number, and a value that opens with a brace.
                const bool isPieced = text.compare(stop + 1, 2, " +") == 0 || text[at] == '{';
                if (!isPieced) tell(std::string_view(text).substr(at, stop - at));
            }
        }
    }

    Subscriber listener;
    ScreenCheck check;
};

TEST_F(EveryScreen, BindsAndNamesOnlyWhatExists) {
    // This walk also gives lists their items, so it needs the living scene and not just its file.
    for (SceneObject* root : Scene::GetRoots()) check.CheckTree(*root);
    ForEachUse(FindFiles("assets", ".xml"), ".OpenScreen(", ')', [&](auto name) { check.Screen(name); });
    // No file stands behind these names, so the place is set by hand; otherwise they would be
    // filed under the last OpenScreen found.
    check.place = "persistentQueries";
    for (const std::string& query : PresenterSourceManager::Instance->persistentQueries) check.Query(query);

    for (const std::string& file : FindFiles("assets/scenes", ".xml")) {
        // The objects of app.xml were checked alive above. The other scenes are only read as data,
        // so their bindings stay unchecked.
        if (file.ends_with("/app.xml") || file.find("gallery") != std::string::npos) continue;
        for (const auto& root : SceneFile::Read(file).objects) check.CheckTexts(*root, file);
    }
}

TEST_F(EveryScreen, IsIncludedAndHasANameOfItsOwn) {
    const std::vector<std::string> names = PresenterNavigator::Instance->GetScreenNames();
    // Counts over the whole list for each name, so a name that stands twice is reported twice.
    for (const std::string& name : names)
        EXPECT_EQ(std::ranges::count(names, name), 1) << "screens called " << name;

    std::set<std::string> included;
    // An include of "home/Start" becomes "assets/screens/home/Start.xml", the same spelling that
    // FindFiles gives, so the two can be compared as text.
    ForEachUse(FindFiles("assets", ".xml"), "<include screen=\"", '"',
               [&](auto name) { included.insert("assets/screens/" + std::string(name) + ".xml"); });
    for (const std::string& file : FindFiles("assets/screens", ".xml")) {
        EXPECT_TRUE(included.contains(file)) << file << " needs a line in assets/scenes/app.xml";
    }
}

TEST_F(EveryScreen, TextIsDefinedOnceInBothLanguages) {
    // Lives across all the files, so an id that is repeated in another file is caught too. The
    // keys keep their quotes.
    std::map<std::string, std::string> fileOfId;
    for (const std::string& file : FindFiles("assets/translations", ".json")) {
        const std::string json = Files::Read(file).value();
        Translations::Table table;
        // Stops the whole test at the first file that can't be read, as there is no table to
        // compare with.
        ASSERT_NO_THROW(table = Json::Read<Translations::Table>(json)) << file;
        for (auto& [id, texts] : table) {
            EXPECT_NE(texts[Translations::Lang::en], "") << file << ": " << id << " has no English text";
            EXPECT_NE(texts[Translations::Lang::cn], "") << file << ": " << id << " has no Chinese text";
        }
        // Line by line, since the table can't show an id that stands twice in one file.
        std::size_t count = 0;
        for (const std::string_view line : SplitList(json, '\n')) {
            // An id must begin its line without indentation; other lines are passed over.
            if (!line.starts_with('"')) continue;
            // For a line that begins with "ok": the closing quote is at 3, so the first 4
            // characters are kept, quotes included.
            const auto [first, isNew] = fileOfId.emplace(line.substr(0, line.find("\":") + 1), file);
            EXPECT_TRUE(isNew) << file << ": " << first->first << " is in " << first->second << " already";
            count += isNew;
        }
        // An id that doesn't begin a line is in the table but not in the count, so the two differ.
        EXPECT_EQ(count, table.size()) << file << " must have one id a line";
    }
}

TEST_F(EveryScreen, TextThatCodeAsksForExists) {
    ForEachUse(FindFiles("src", ".cpp"), "GetTranslation(\"", '"', [&](auto id) { check.TextId(id); });
    for (const ProcessResponseCode& row : ProcessResponses::GetRows()) {
        check.place = "response " + std::to_string(static_cast<int>(row.responseCode));
        // A row may leave texts empty: TextId accepts what has no letters, and Screen accepts an
        // empty name.
        for (const auto& id :
             {row.header, row.message, row.closeButtonText, row.notNowText, row.tryAgainText}) {
            check.TextId(id);
        }
        check.Screen(row.resultModalName);
    }
}

TEST_F(EveryScreen, AndQueryThatCodeAsksForExists) {
    const auto sources = FindFiles("src", ".cpp");
    ForEachUse(sources, "OpenScreen(\"", '"', [&](auto name) { check.Screen(name); });
    // Sees only calls whose first argument is a literal right after the bracket; a name held in a
    // variable goes unchecked.
    for (const char* call : {"RunQuery(\"", "QueryParamList::Of(\"", "GetLastParam(\""}) {
        ForEachUse(sources, call, '"', [&](auto name) { check.Query(name); });
    }
}

}  // namespace
