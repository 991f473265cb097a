#include "scene/SceneFile.h"

#include "base/Files.h"
#include "scene/NearestName.h"
#include "scene/SceneBuilder.h"
#include "scene/SceneObject.h"

SceneFile::Content SceneFile::Read(const std::string& path) {
    const auto text = Files::Read(path);
    if (!text) throw std::runtime_error(path + ": can't be read");
    try {
        return SceneBuilder(path).Build(XmlDocument(*text).GetRoot());
    } catch (const std::exception& error) {
        throw std::runtime_error(path + ": " + error.what());
    }
}

void SceneFile::CheckAttributes(const XmlElement& element, const std::vector<std::string>& known) {
    for (const auto& [name, value] : element.GetAttributes()) CheckKnown("attribute", name, known);
}

bool SceneFile::ParseFlag(std::string_view text) {
    const auto flag = Value(text).ToFlag();
    if (!flag) throw std::runtime_error("not a flag: " + std::string(text));
    return *flag;
}
