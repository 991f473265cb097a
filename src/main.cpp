/*
 * Chooses from the command line what to run: the whole app, perhaps with a link, a scene or a book
 * by itself, or the reminder command. RunApp claims the link service and the data folder, while
 * RunApart works in a temporary folder and offline. Both end in Run, which starts the engine,
 * calls begin for the first content and stays in the engine's loop. Wrong arguments end with code
 * 2.
 */
#include <csignal>
#include <cstdlib>
#include <iostream>
#include <string>
#include <vector>

#include "Engine.h"
#include "api/engine/ServiceSettings.h"
#include "api/engine/SettingsFile.h"
#include "app/BookLaunch.h"
#include "app/links/ActivationLink.h"
#include "app/links/ProcessDeeplinkManager.h"
#include "app/start/DesktopLanguage.h"
#include "app/start/HeadStart.h"
#include "base/Folders.h"
#include "base/TemporaryFolder.h"
#include "book_runtime/document/ReadDocuments.h"
#include "desktop/LinkService.h"
#include "device/Application.h"
#include "notifications/reminders/PendingReminders.h"
#include "scene/Scene.h"

namespace {

constexpr const char* applicationId = "org.picturebooks.Reader";

int Run(Engine::Settings settings, const std::function<void()>& begin) {
    settings.title = "Picture Books";
    settings.id = applicationId;
    settings.icon = "art/app-icon.svg";
    try {
        Engine::Start(settings);
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        Engine::Stop();
        Application::TellFailure(
            settings.title, std::string("The window can't be opened. Is a graphics driver installed?\n(") +
                                error.what() + ")");
        return 1;
    }
    // Called between Start and Run, so the first content is loaded with the engine up but before
    // its loop begins.
    begin();
    Engine::Run();
    Engine::Stop();
    return 0;
}

void TellOfMissingService() {
    if (std::getenv(serviceVariable) ||
        !ServiceSettings::Get().productionAddress.starts_with(standInAddress)) {
        return;
    }
    std::cerr << "No service is set, so the app asks " << standInAddress << ": name one in "
              << Folders::GetConfiguration().back() << "/service.xml\n";
}

int RunApp(const std::string& link) {
    // A refused claim ends with 0, as a success, whereas a data folder that is taken ends with 1.
    if (!LinkService::Claim(applicationId, link)) return 0;
    if (!Folders::ClaimData()) {
        std::cerr << "Picture Books is running already, with the data in " << Folders::GetData() << "\n";
        return 1;
    }
    TellOfMissingService();
    return Run({}, [&] {
        TakeHeadStart();
        // Stored before the first scene loads, so that the link is already there for it.
        ProcessDeeplinkManager::deepLinkUrl = link;
        Scene::Load("Consent");
    });
}

// A book or a scene by itself touches nothing of the user's: nobody is signed in, and nothing is sent or
// kept.
int RunApart(const std::function<void()>& begin) {
    // Declared outside the try block so that the folder object outlives Run, which returns only
    // after the engine's loop.
    std::optional<TemporaryFolder> data;
    try {
        data.emplace("picture-books");
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
    Folders::SetData(data->GetPath());
    TakeDesktopLanguage();
    return Run({.isOffline = true}, begin);
}

}  // namespace

int main(int count, char** arguments) {
    // Whoever reads the messages may go away. Programs that this one starts don't inherit a handler.
    std::signal(SIGPIPE, [](int) {});
    const std::vector<std::string> words(arguments + 1, arguments + count);
    const std::string first = words.empty() ? "" : words[0];
    Folders::SetAssets(Folders::FindBesideProgram("assets"));
    Folders::UseDesktopFolders("picture-books");
    // Tested before the number of words, so that --remind may carry more of them, which go to
    // RunCommand.
    if (first == "--remind")
        return PendingReminders::RunCommand({words.begin() + 1, words.end()}, Folders::GetData());
    // Without exactly one name this falls through to the usage message: "--scene" alone is caught
    // by its dash, "--scene a b" by its three words.
    if (first == "--scene" && words.size() == 2) {
        if (Folders::ReadAsset("scenes/" + words[1] + ".xml"))
            return RunApart([&] { Scene::Load(words[1]); });
        std::cerr << "There is no scene " << words[1] << "\n";
        return 2;
    }
    if (words.size() > 1 || first.starts_with('-')) {
        std::cerr << "Usage: picture-books [LINK | BOOK-FOLDER | --scene NAME | --remind]\n";
        return 2;
    }
    if (first.empty() || ActivationLink::IsLink(first)) return RunApp(first);
    if (!Xml::IsBook(first)) {
        std::cerr << first << " holds no book\n";
        return 2;
    }
    return RunApart([&] { BookLaunch::Open(first); });
}
