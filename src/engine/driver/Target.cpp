/*
 * Finds objects and points on the screen by the texts that scripts use. FindAll collects objects
 * by the last name of the path, keeps those whose parents fit the rest and puts active ones first;
 * FindTarget picks one of them by number, and FindPoint turns it into a place.
 */
#include "driver/Target.h"

#include <algorithm>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "base/Numbers.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

namespace {

// Compares from the end upwards, so a path may begin anywhere in the tree, but without gaps:
// "Page/cat" fits Root/Page/cat and not Page/box/cat.
bool IsCalled(const SceneObject& object, std::string_view path) {
    const auto slash = path.rfind('/');
    if (slash == std::string_view::npos) return object.GetName() == path;
    return object.GetName() == path.substr(slash + 1) && object.GetParent() &&
           IsCalled(*object.GetParent(), path.substr(0, slash));
}

void Collect(SceneObject& object, std::string_view name, std::vector<SceneObject*>& found) {
    if (object.GetName() == name) found.push_back(&object);
    for (std::size_t i = 0; i < object.GetChildCount(); ++i) Collect(object.GetChild(i), name, found);
}

std::vector<SceneObject*> FindAll(std::string_view path) {
    std::vector<SceneObject*> found;
    // Without a slash rfind gives npos, and npos + 1 wraps to 0, so the whole path is the name.
    for (SceneObject* root : Scene::GetRoots()) Collect(*root, path.substr(path.rfind('/') + 1), found);
    std::erase_if(found, [&](const SceneObject* object) { return !IsCalled(*object, path); });
    // Must be stable: the numbers in FindTarget count in tree order within the active and the
    // inactive ones.
    std::ranges::stable_partition(found, &SceneObject::IsActiveInTree);
    return found;
}

std::optional<Vec2> ParsePoint(std::string_view text) {
    const auto comma = text.find(',');
    if (comma == std::string_view::npos) return {};
    const auto x = Numbers::ParseNumber(text.substr(0, comma));
    const auto y = Numbers::ParseNumber(text.substr(comma + 1));
    if (!x || !y) return {};
    return Vec2{static_cast<float>(*x), static_cast<float>(*y)};
}

}  // namespace

SceneObject& FindTarget(std::string_view text) {
    std::string_view path = text;
    std::size_t number = 1;
    const auto mark = text.rfind('#');
    if (mark != std::string_view::npos) {
        // Without a positive whole number behind it the mark belongs to the name, so "cat#x" looks
        // for an object called just that.
        if (const auto parsed = Numbers::ParseInteger(text.substr(mark + 1)); parsed && *parsed > 0) {
            path = text.substr(0, mark);
            number = static_cast<std::size_t>(*parsed);
        }
    }
    const auto found = FindAll(path);
    if (found.empty()) throw std::invalid_argument("there is no object " + std::string(path));
    if (number > found.size()) {
        throw std::invalid_argument("there are only " + std::to_string(found.size()) + " objects " +
                                    std::string(path));
    }
    return *found[number - 1];
}

Vec2 FindPoint(std::string_view text) {
    if (text.starts_with('@')) {
        const auto point = ParsePoint(text.substr(1));
        if (!point) throw std::invalid_argument("a point is written @x,y");
        return *point;
    }
    Vec2 offset;
    const auto plus = text.rfind('+');
    if (plus != std::string_view::npos) {
        // Only a plus before two numbers begins an offset, so names may contain one. It is cut off
        // before the search, which lets "cat#2+10,-5" work; to the left it is "cat+-10,5".
        if (const auto parsed = ParsePoint(text.substr(plus + 1))) {
            offset = *parsed;
            text = text.substr(0, plus);
        }
    }
    const SceneObject& object = FindTarget(text);
    if (!object.IsActiveInTree()) throw std::invalid_argument(object.GetPath() + " is not active");
    return object.GetRect().GetScreenRect().Center() + offset;
}
