#include <iostream>
#include <string>
#include <vector>

#include "Engine.h"
#include "app/BookLaunch.h"
#include "app/links/ProcessDeeplinkManager.h"
#include "app/start/HeadStart.h"
#include "base/Folders.h"
#include "desktop/LinkService.h"
#include "notifications/reminders/PendingReminders.h"
#include "scene/Scene.h"

namespace {

constexpr const char* applicationId = "org.picturebooks.Reader";

}  // namespace

int main(int count, char** arguments) {
    const std::vector<std::string> words(arguments + 1, arguments + count);
    Folders::SetAssets(Folders::FindBesideProgram("assets"));
    Folders::UseDesktopFolders("picture-books");
    if (!words.empty() && words[0] == "--remind")
        return PendingReminders::RunCommand({words.begin() + 1, words.end()}, Folders::GetData());
    const bool isScene = words.size() == 2 && words[0] == "--scene";
    const std::string argument = words.empty() ? "" : words[0];
    if (!isScene && (words.size() > 1 || argument.starts_with('-'))) {
        std::cerr << "Usage: picture-books [LINK | BOOK-FOLDER | --scene NAME | --remind]\n";
        return 2;
    }
    const bool isApp = argument.empty() || argument.find("://") != std::string::npos;
    if (isApp && !LinkService::Claim(applicationId, argument)) return 0;
    try {
        Engine::Start({.title = "Picture Books",
                       .id = applicationId,
                       .icon = "art/app-icon.svg",
                       .meanwhile = isApp ? TakeHeadStart : nullptr});
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        Engine::Stop();
        return 1;
    }
    if (isApp) {
        ProcessDeeplinkManager::deepLinkUrl = argument;
        Scene::Load("Consent");
    } else if (isScene) {
        Scene::Load(words[1]);
    } else {
        BookLaunch::Open(argument);
    }
    Engine::Run();
    Engine::Stop();
    return 0;
}
