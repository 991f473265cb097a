/*
 * Reads the scene files and looks for names in them that lead nowhere. The first test loads each
 * XML file and reports the problems found on reading. The second goes further: it copies the
 * templates that components name in their fields into the loaded tree and resolves the links of
 * each copy there, as some links can be judged only in that place.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "base/Folders.h"
#include "scene/Links.h"
#include "scene/ObjectTree.h"
#include "scene/Scene.h"
#include "scene/SceneFile.h"
#include "scene/SceneObject.h"

// Whatever a scene file names must be there.
TEST(SceneFilesTest, AllCanBeRead) {
    Folders::SetAssets("assets");
    int count = 0;
    for (const char* folder : {"assets/scenes", "assets/screens", "assets/templates"}) {
        if (!std::filesystem::exists(folder)) continue;
        // A scene is read as a whole, the other files as parts. The `std::string` makes this a
        // comparison of text instead of pointers.
        const auto read = folder == std::string("assets/scenes") ? SceneFile::Read : SceneFile::ReadPart;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            if (entry.path().extension() != ".xml") continue;
            const auto file = read(entry.path());
            EXPECT_TRUE(file.problems.empty()) << file.problems.front();
            EXPECT_FALSE(file.objects.empty()) << entry.path();
            ++count;
        }
    }
    // Missing folders are skipped above, so without this line the test would pass in a wrong
    // working folder.
    EXPECT_GT(count, 0);
    Scene::Clear();
}

namespace {

// Puts a copy of each template that a field names below the object that has the field, as a list would.
void CheckTemplatesInFields(SceneObject& root, const NameSearch& search, int depth) {
    for (Component* component : root.GetAllBelow<Component>()) {
        for (const Field& field : Fields::TableOf(*component).GetFields()) {
            // Field types are told apart by the address of their descriptor.
            if (field.type != &FieldTypeOf<Template>() || !field.Find(component)) continue;
            const Template& named = *static_cast<Template*>(field.Find(component));
            if (named.GetName().empty()) continue;
            // A failed ASSERT leaves only this call; the callers go on with their other templates.
            ASSERT_TRUE(named) << named.GetName();
            auto owned = ObjectTree::CopyDetached(*named);
            // The reference is taken first because `owned` is moved away in the next step.
            SceneObject& copy = *owned;
            ObjectTree::Attach(std::move(owned), &component->GetObject());
            for (const auto& problem : Links::Resolve(copy, search, Links::Unknown::IsProblem)) {
                ADD_FAILURE() << problem.text << " (copied by " << component->GetPath() << ")";
            }
            // A template may name itself, so the depth bounds the copying: starting at 3, copies
            // nest at most four deep.
            if (depth > 0) CheckTemplatesInFields(copy, search, depth - 1);
            ObjectTree::Detach(copy);
        }
    }
}

}  // namespace

// What they name outside themselves would otherwise be missed until a person sees such a row.
TEST(SceneFilesTest, TemplatesCopiedAtRunTimeFindWhatTheyName) {
    Folders::SetAssets("assets");
    for (const auto& entry : std::filesystem::directory_iterator("assets/scenes")) {
        const auto scene = SceneFile::Read(entry.path());
        NameSearch search;
        // All roots are gathered before the first check, since a name may lead to another root of
        // the scene.
        for (const auto& root : scene.objects) search.roots.push_back(root.get());
        for (const auto& root : scene.objects) CheckTemplatesInFields(*root, search, 3);
    }
    Scene::Clear();
}
