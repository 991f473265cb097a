#pragma once

#include <string>
#include <string_view>
#include <vector>

class SceneObject;

// Finds what a scene file means by a name: the object itself, one below it, or else one below an ancestor or
// one of `roots`. Other screens are known by their own names only.
struct NameSearch {
    std::vector<SceneObject*> roots;
    bool entersCopies = false;  // those of templates, made at run time: the rows of a list

    // Also "Next/Label": a name, and one below that.
    SceneObject* Find(const SceneObject& from, std::string_view path) const;
    std::vector<std::string> ListNames(const SceneObject& from) const;
};
