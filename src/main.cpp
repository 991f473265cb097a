#include <cstdlib>
#include <cstring>
#include <iostream>

#include "Engine.h"
#include "scene/Scene.h"

int main(int count, char** words) {
    std::string scene = "gallery";
    if (count == 3 && std::strcmp(words[1], "--scene") == 0) {
        scene = words[2];
    } else if (count > 1) {
        std::cerr << "Usage: ./run [--scene NAME]\n";
        return 2;
    }
    Engine::Start({.title = "Reader", .assets = ASSETS_FOLDER});
    Scene::Load(scene);
    Engine::Run();
    Engine::Stop();
    return 0;
}
