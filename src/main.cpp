#include <cstdlib>
#include <iostream>
#include <string>
#include <vector>

#include "Engine.h"
#include "app/BookLaunch.h"
#include "notifications/reminders/PendingReminders.h"
#include "scene/Scene.h"

namespace {

std::string FindDataFolder() {
    const char* shared = std::getenv("XDG_DATA_HOME");
    if (shared && *shared) return std::string(shared) + "/reader";
    const char* home = std::getenv("HOME");
    return std::string(home ? home : ".") + "/.local/share/reader";
}

}  // namespace

int main(int count, char** arguments) {
    const std::vector<std::string> words(arguments + 1, arguments + count);
    if (!words.empty() && words[0] == "--remind")
        return PendingReminders::RunCommand({words.begin() + 1, words.end()}, FindDataFolder());
    const bool isScene = words.size() == 2 && words[0] == "--scene";
    if (words.size() != 1 && !isScene) {
        std::cerr << "Usage: reader BOOK-FOLDER | --scene NAME | --remind\n";
        return 2;
    }
    try {
        Engine::Start({.title = "Reader", .assets = ASSETS_FOLDER, .data = FindDataFolder()});
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
    if (isScene) {
        Scene::Load(words[1]);
    } else {
        BookLaunch::Open(words[0]);
    }
    Engine::Run();
    Engine::Stop();
    return 0;
}
