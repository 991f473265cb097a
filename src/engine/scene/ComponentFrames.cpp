/*
 * Starts components that have become active, then gives those with frames their step. The list is
 * kept between frames and gathered again only when the version of the object tree has changed. A
 * call may destroy or switch off components further down the list, so both loops check each entry
 * again.
 */
#include "scene/ComponentFrames.h"

#include "scene/CallGuarded.h"
#include "scene/ObjectTree.h"
#include "scene/SceneObject.h"

void ComponentFrames::Run() {
    static std::vector<Ref<Component>> stepping;
    static std::uint64_t version = 0;

    const auto refresh = [] {
        if (version == ObjectTree::GetVersion()) return false;
        version = ObjectTree::GetVersion();
        stepping.clear();
        Collect(ObjectTree::GetTop(), stepping);
        return true;
    };

    // What starts may bring up further objects, which start before the first frame step too.
    constexpr int mostRounds = 100;
    // refresh stands first, so the list is up to date even when the rounds run out; what is still
    // unstarted then gets no frame step.
    for (int round = 0; refresh() && round < mostRounds; ++round) {
        for (const auto& component : stepping) {
            if (!component || !component->IsRunning() || component->mIsStarted) continue;
            // Set before the call, so that a start that fails is not tried again.
            component->mIsStarted = true;
            CallGuarded(*component, [&] { component->OnStart(); });
        }
    }

    for (const auto& component : stepping) {
        if (!component || !component->IsRunning() || !component->mIsStarted || !component->mHasFrames)
            continue;
        CallGuarded(*component, [&] { component->OnFrame(); });
    }
}

// Hidden screens, most of a large program, are left out as a whole.
void ComponentFrames::Collect(const SceneObject& object, std::vector<Ref<Component>>& stepping) {
    if (!object.IsActiveInTree()) return;
    for (Component* component : object.GetComponents()) {
        if (component->mIsRunning && (component->mHasFrames || !component->mIsStarted)) {
            stepping.emplace_back(component);
        }
    }
    for (std::size_t i = 0; i < object.GetChildCount(); ++i) Collect(object.GetChild(i), stepping);
}
