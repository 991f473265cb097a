#include <gtest/gtest.h>

#include <filesystem>

#include "base/Folders.h"
#include "scene/Scene.h"
#include "scene/SceneFile.h"
#include "scene/SceneObject.h"

// Whatever a scene file names must be there.
TEST(SceneFilesTest, AllCanBeRead) {
    Folders::SetAssets("assets");
    int count = 0;
    for (const char* folder : {"assets/scenes", "assets/screens", "assets/templates"}) {
        if (!std::filesystem::exists(folder)) continue;
        const auto read = folder == std::string("assets/scenes") ? SceneFile::Read : SceneFile::ReadPart;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            if (entry.path().extension() != ".xml") continue;
            const auto file = read(entry.path());
            EXPECT_TRUE(file.problems.empty()) << file.problems.front();
            EXPECT_FALSE(file.objects.empty()) << entry.path();
            ++count;
        }
    }
    EXPECT_GT(count, 0);
    Scene::Clear();
}
