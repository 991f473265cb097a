/*
 * Resolves a name or a slash-separated path by walking outwards from a starting object: first that
 * object and its subtree, then each ancestor with the rest of its subtree, then the roots. One
 * pair of templates does the walking and takes the test as a parameter, stopping at the first
 * object that passes. Listing names runs the same walk with a test that fails for every object, so
 * it collects what a search for a single name can reach.
 */
#include "scene/NameSearch.h"

#include "scene/AuthoredData.h"
#include "scene/SceneObject.h"

namespace {

// Closes what lies below an object, not the object itself: the walks test an object before they
// ask this, so a closed one can still be found by its own name.
bool IsClosed(const NameSearch& search, const SceneObject& object) {
    const AuthoredData* data = AuthoredData::Find(object);
    return data && (data->isScreen || (data->isCopy && !search.entersCopies));
}

// Depth first. `skipped` is compared with direct children alone and isn't handed down.
template <class Test>
SceneObject* FindBelow(const NameSearch& search, const SceneObject& object, const Test& isWanted,
                       const SceneObject* skipped = nullptr) {
    for (std::size_t i = 0; i < object.GetChildCount(); ++i) {
        SceneObject& child = object.GetChild(i);
        if (&child == skipped) continue;
        if (isWanted(child)) return &child;
        if (IsClosed(search, child)) continue;
        if (SceneObject* found = FindBelow(search, child, isWanted)) return found;
    }
    return nullptr;
}

template <class Test>
SceneObject* FindOutwards(const NameSearch& search, const SceneObject& from, const Test& isWanted) {
    const SceneObject* searched = nullptr;
    // `searched` becomes the scope just finished, so the parent's walk leaves out that subtree.
    // After the loop it is the topmost ancestor, which the roots below must not repeat.
    for (const SceneObject* scope = &from; scope; searched = std::exchange(scope, scope->GetParent())) {
        if (isWanted(*scope)) return const_cast<SceneObject*>(scope);
        // The scopes themselves aren't checked with IsClosed: a search that starts inside a screen
        // or a copy sees all of its surroundings there.
        if (SceneObject* found = FindBelow(search, *scope, isWanted, searched)) return found;
    }
    for (SceneObject* root : search.roots) {
        if (root == searched) continue;
        if (isWanted(*root)) return root;
        if (IsClosed(search, *root)) continue;
        if (SceneObject* found = FindBelow(search, *root, isWanted)) return found;
    }
    return nullptr;
}

}  // namespace

SceneObject* NameSearch::Find(const SceneObject& from, std::string_view path) const {
    std::string_view name = path.substr(0, path.find('/'));
    // Captures `name` by reference, so the same test serves each part of the path.
    const auto hasName = [&](const SceneObject& object) { return object.GetName() == name; };
    SceneObject* found = name.empty() ? nullptr : FindOutwards(*this, from, hasName);
    while (found && name.size() < path.size()) {
        // A path can't lead into a closed object from outside, but may if the search began below
        // it.
        if (IsClosed(*this, *found) && !from.IsBelow(*found)) return nullptr;
        // Drops the name and its slash: "Next/Label" loses 5 characters and leaves "Label". That
        // part may then lie at any depth below, not just among the children.
        path.remove_prefix(name.size() + 1);
        name = path.substr(0, path.find('/'));
        found = FindBelow(*this, *found, hasName);
    }
    return found;
}

std::vector<std::string> NameSearch::ListNames(const SceneObject& from) const {
    std::vector<std::string> names;
    FindOutwards(*this, from,
                 [&](const SceneObject& object) { return names.push_back(object.GetName()), false; });
    return names;
}
