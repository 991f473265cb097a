/*
 * Loads scenes and prints their objects as an indented tree. A load counts as done only when the
 * loaded event has come, so a scene that can't be read fails the command.
 */
#include <ostream>
#include <stdexcept>

#include "driver/Command.h"
#include "driver/Driver.h"
#include "driver/Target.h"
#include "scene/ComponentType.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

namespace {

void LoadScene(const Command::Words& words) {
    bool isLoaded = false;
    const Subscriber listener;
    // Added before the load, or an event sent during it would be missed. The lambda refers to a
    // local variable, so the subscription must not outlast this call.
    Scene::EventLoaded().Add(listener, [&] { isLoaded = true; });
    if (words[0].ends_with(".xml")) {
        Scene::LoadFile(words[0]);
    } else {
        Scene::Load(words[0]);
    }
    Driver::RunFrames(2);  // what is drawn first may ask for pictures
    // Tested after the frames, so a load that ends during them counts too.
    if (!isLoaded) throw std::runtime_error("the scene can't be read; see the log");
}

// A line looks like "cat (inactive)  10,20 30x40  Image (off)": position, size, then the
// components, with "?" for one whose type isn't found.
void PrintTree(const SceneObject& object, const std::string& indent) {
    std::ostream& output = Driver::Output();
    const Rect place = object.GetRect().GetScreenRect();
    output << indent << object.GetName() << (object.IsActive() ? "" : " (inactive)") << "  "
           << std::lround(place.x) << "," << std::lround(place.y) << " " << std::lround(place.width) << "x"
           << std::lround(place.height) << " ";
    for (const Component* component : object.GetComponents()) {
        // The rectangle is left out, as its place is already printed.
        if (component == &object.GetRect()) continue;
        const ComponentType* type = ComponentType::Find(*component);
        output << " " << (type ? type->GetName() : "?") << (component->IsEnabled() ? "" : " (off)");
    }
    output << "\n";
    for (const SceneObject* child : object.GetChildren()) PrintTree(*child, indent + "  ");
}

void Tree(const Command::Words& words) {
    if (!words[0].empty()) return PrintTree(FindTarget(words[0]), "");
    for (const SceneObject* root : Scene::GetRoots()) PrintTree(*root, "");
}

const Command scene("scene", "NAME", LoadScene);
const Command tree("tree", "[TARGET]", Tree);

}  // namespace
