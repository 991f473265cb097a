/*
 * Checks where a tapped link leads: to a screen, to the browser, or just to the closing of its
 * dialog. The fixture puts a folder with an empty xdg-open script at the front of PATH, so that
 * opening a web address starts nothing real, and restores PATH afterwards.
 */
#include <filesystem>

#include "FrameworkTest.h"
#include "api/side/RegionProvider.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "local_db/DatabaseTables.h"

namespace {

// With a browser that does nothing.
struct Links : FrameworkTest {
    Links() {
        const std::string folder = testing::TempDir() + "/no-browser";
        Files::Write(folder + "/xdg-open", "#!/bin/sh\n");
        std::filesystem::permissions(folder + "/xdg-open", std::filesystem::perms::owner_all);
        setenv("PATH", (folder + ":" + path).c_str(), 1);
    }
    ~Links() override { setenv("PATH", path.c_str(), 1); }

    // Initialized before the constructor body runs, so it holds the PATH from before the change.
    const std::string path = getenv("PATH");
};

TEST_F(Links, OfAWindowOpenAScreenOrTheBrowserOrCloseIt) {
    auto& table = DatabaseTables::Get().mBookTable;
    Files::Write(Folders::GetData() + "/" + table.GetName().GetFile(),
                 R"({"mElements": {"en": {"11": {"id": "11"}}}})");
    // ReadFile returns a function, and the second call runs it. Afterwards book 11 is known and
    // book 0 is not.
    table.ReadFile()();
    Load(
        R"(<object name="Login"><PresenterScreen/></object><object name="BookDetails"><PresenterScreen/></object>
        <object name="Promo"><PresenterScreen type="Modal"/><Button/><AppUrlOpenPresenter urlToOpen="Tiles.title"/></object>)");
    // The links that open a screen come last: Promo is a modal, so a screen opened earlier would
    // stay visible beneath it and the closing cases would not end with an empty canvas.
    const std::pair<const char*, const char*> cases[] = {{"", ""},
                                                         {"app://close", ""},
                                                         {"file:///etc/passwd", ""},
                                                         {"app://book/0", ""},
                                                         {"https://example.org", "Promo"},
                                                         {"app://login", "Login"},
                                                         {"app://book/11", "BookDetails"}};
    for (const auto& [link, shown] : cases) {
        sample::tiles.model->title = link;
        PresenterNavigator::OpenScreen("Promo");
        Tap("Promo");
        EXPECT_EQ(Shown(), shown) << link;
    }
    EXPECT_EQ(PresenterNavigator::screenStack.back().queryParams->GetParam("BookDetails", "bookId"), "11");
}

TEST_F(Links, OfATextOpenOnlyWebAddresses) {
    WriteAsset("translations/test.json",
               R"({"t_web": {"en": "https://example.org/{COUNTRYCODE}?c={COUNTRYCODE}"},
        "t_mail": {"en": "mailto:a@example.org"}})");
    RegionProvider::DeviceRegionCountry3Letter = "GBR";
    Show(R"(<object name="Mail"><Button/><UrlOpenPresenter translationId="t_mail"/></object>
        <object name="Web"><Button/><ParameterdUrlOpenPresenter translationId="t_web"/></object>)");
    Tap("Mail");
    Tap("Web");
    // The comparison runs from the first "Opened link" to the end of the log, so a line for the
    // mail link, tapped first, would fail it.
    EXPECT_EQ(log.substr(log.find("Opened link")), "Opened link: https://example.org/GBR?c=GBR\n");
}

}  // namespace
