#include <iostream>
#include <string>
#include <vector>

#include "Engine.h"
#include "app/BookLaunch.h"
#include "scene/Scene.h"

int main(int count, char** arguments) {
    const std::vector<std::string> words(arguments + 1, arguments + count);
    const bool isScene = words.size() == 2 && words[0] == "--scene";
    if (words.size() != 1 && !isScene) {
        std::cerr << "Usage: reader BOOK-FOLDER | --scene NAME\n";
        return 2;
    }
    Engine::Start({.title = "Reader", .assets = ASSETS_FOLDER});
    if (isScene) {
        Scene::Load(words[1]);
    } else {
        BookLaunch::Open(words[0]);
    }
    Engine::Run();
    Engine::Stop();
    return 0;
}
