/*
 * Gives a test a small scene built around its own markup, loaded from a separate asset folder and
 * advanced frame by frame. The constructor prepares assets, screen, language, sample queries and
 * log capture, and Load writes the scene file and opens it. The lookups start at the navigator's
 * canvas, so they need a loaded scene. The destructor fails a test that leaves text in errors,
 * then resets the state that tests share.
 */
#include "FrameworkTest.h"

#include <filesystem>

#include "base/Files.h"
#include "base/Folders.h"
#include "base/Logging.h"
#include "data_model/providers/IAppSettingsDatabase.h"
#include "device/Device.h"
#include "local_db/LocalData.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "text/Text.h"
#include "ui/Button.h"

namespace fs = std::filesystem;

FrameworkTest::FrameworkTest() : mAssets(Folders::GetAssets()) {
    const fs::path assets = fs::path(testing::TempDir()) / "framework-assets";
    // create_directory is true only when it makes the folder, so the filling happens once and
    // later tests reuse it together with what earlier tests wrote there. A test must therefore
    // write the assets it depends on itself.
    if (fs::create_directory(assets)) {
        for (const auto& entry : fs::directory_iterator(fs::absolute("assets"))) {
            const fs::path name = entry.path().filename();
            // These three are copied because writing through a link would change the real assets.
            // The rest is linked, with absolute targets, since a relative one would be resolved
            // from the link's own folder.
            const bool isWritten = name == "templates" || name == "translations" || name == "scenes";
            if (isWritten) fs::copy(entry, assets / name, fs::copy_options::recursive);
            if (!isWritten) fs::create_symlink(entry, assets / name);
        }
    }
    Folders::SetAssets(assets);
    Device::Get().SetScreen({1000, 750}, {});
    LocalData::settingsDatabase().Settings().language = Translations::Lang::en;
    sample::tiles = {};
    sample::otherTiles = {};
    EventLogged().Add(mListener, [this](const LogLine& line) {
        (line.level == LogLevel::Error ? errors : log) += line.text + "\n";
    });
}

FrameworkTest::~FrameworkTest() {
    // The scene goes first, so that errors logged while it is torn down still count in the check
    // below.
    Scene::Clear();
    EXPECT_EQ(errors, "");
    Template::ForgetAll();
    PresenterNavigator::screenStack.clear();
    sample::tiles = {};
    Folders::SetAssets(mAssets);
}

void FrameworkTest::WriteAsset(const std::string& path, const std::string& text) {
    Files::Write(Folders::FindAsset(path), text);
}

void FrameworkTest::Load(const std::string& objects, const std::string& navigatorFields) {
    WriteAsset("scenes/test.xml", R"(<scene>
        <object name="Texts"><TranslationDataManager/></object>
        <object name="Services">
            <TranslationManager/><PresenterSourceManager/>
            <PresenterProcess canvas="Canvas" mainProcessModal="Busy" mainProcessResultModal="ProcessResult"/>
            <PresenterNavigator screenCanvas="Canvas" loaderScreen="Loader" )" +
                                      navigatorFields + R"(/>
        </object>
        <object name="Canvas"><Canvas/>)" +
                                      objects + R"(
            <include screen="common/ProcessResult"/>
            <object name="Busy" active="false"><ProcessModal/></object>
            <object name="Loader" active="false"/>
        </object></scene>)");
    Scene::Load("test");
    Run(0.1f);
}

void FrameworkTest::Show(const std::string& content) {
    Load(R"(<object name="Main" size="400 400"><PresenterScreen/>)" + content + "</object>",
         R"(firstScreen="Main")");
}

SceneObject& FrameworkTest::Find(const std::string& name) {
    SceneObject* found = PresenterNavigator::Instance->screenCanvas->FindBelow(name);
    if (!found) throw std::runtime_error("no object " + name);
    return *found;
}

std::string FrameworkTest::TextOf(const std::string& name) { return Get<Text>(name).GetText(); }

std::string FrameworkTest::TextsBelow(const std::string& name) {
    std::string texts;
    for (const Text* label : Find(name).GetAllBelow<Text>()) {
        if (label->GetObject().IsActive()) texts += (texts.empty() ? "" : " ") + label->GetText();
    }
    return texts;
}

std::string FrameworkTest::Shown() {
    // Names follow the order of the canvas's children, not the order of opening.
    std::string shown;
    for (const SceneObject* object : PresenterNavigator::Instance->screenCanvas->GetChildren()) {
        if (object->IsActive()) shown += (shown.empty() ? "" : " ") + object->GetName();
    }
    return shown;
}

void FrameworkTest::Tap(const std::string& button) { Get<Button>(button).Click(); }

void FrameworkTest::Run(float seconds) {
    // At 30 frames a second, 0.1 gives 3 frames; 0 still gives one.
    for (int frames = std::max(1, static_cast<int>(seconds * 30)); frames > 0; --frames) {
        FrameLoop::RunFrame(1.0f / 30);
    }
}
