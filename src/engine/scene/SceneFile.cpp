/*
 * Reads a scene or a part by itself with a fresh source, and offers small helpers for names,
 * attributes and flags to the readers of single elements.
 */
#include "scene/SceneFile.h"

#include "scene/NearestName.h"
#include "scene/SceneBuilder.h"
#include "scene/SceneObject.h"
#include "scene/SceneSource.h"

SceneFile::Content SceneFile::Read(const std::string& path) {
    SceneSource source;
    return SceneBuilder(path, source).BuildScene();
}

SceneFile::Content SceneFile::ReadPart(const std::string& path) {
    SceneSource source;
    return SceneBuilder(path, source).BuildPart(*source.Take(path), {});
}

std::string SceneFile::GetName(const std::string& path) {
    // Without a slash, rfind gives npos and adding 1 wraps to 0, so the whole path is kept.
    // "scenes/Town.2.xml" becomes "Town.2.xml" and then "Town.2".
    const auto name = path.substr(path.rfind('/') + 1);
    return name.substr(0, name.rfind('.'));
}

void SceneFile::CheckAttributes(const XmlElement& element, const std::vector<std::string>& known) {
    for (const auto& [name, value] : element.GetAttributes()) CheckKnown("attribute", name, known);
}

bool SceneFile::ParseFlag(std::string_view text) {
    const auto flag = Value(text).ToFlag();
    if (!flag) throw std::runtime_error("not a flag: " + std::string(text));
    return *flag;
}
