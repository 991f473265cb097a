#pragma once

#include <string>
#include <vector>

#include "scene/NameSearch.h"

// Turns the names in references and handlers into the objects that they mean.
namespace Links {

struct Problem {
    SceneObject* object = nullptr;
    std::string text;  // with file and line
};

// A template or screen may name what is outside of it: such names stay open until it stands in a scene.
enum class Unknown { StaysOpen, IsProblem };

// For `root` and all below it.
std::vector<Problem> Resolve(SceneObject& root, const NameSearch& search, Unknown unknown);

}  // namespace Links
