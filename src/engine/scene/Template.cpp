#include "scene/Template.h"

#include <map>

#include "base/Files.h"
#include "base/Folders.h"
#include "base/Logging.h"
#include "scene/NearestName.h"
#include "scene/SceneFile.h"
#include "scene/SceneObject.h"

namespace {

struct NamedTemplate {
    Template content;
    bool isBeingRead = false;  // seen again meanwhile, the template uses itself
};

std::map<std::string, NamedTemplate, std::less<>>& GetTemplates() {
    static std::map<std::string, NamedTemplate, std::less<>> templates;
    return templates;
}

// The names of the templates in the same folder as this one.
std::vector<std::string> ListNeighbours(const std::string& name) {
    const std::string folder = name.substr(0, name.rfind('/') + 1);
    std::vector<std::string> names;
    for (const std::string& file : Files::List(Folders::FindAsset("templates/" + folder))) {
        if (file.ends_with(".xml")) names.push_back(folder + file.substr(0, file.size() - 4));
    }
    return names;
}

Template Read(const std::string& name) {
    const std::string path = Folders::FindAsset("templates/" + name + ".xml");
    if (!Files::Exists(path)) FailUnknown("template", name, ListNeighbours(name));
    NamedTemplate& entry = GetTemplates()[name];
    entry.isBeingRead = true;
    try {
        auto file = SceneFile::Read(path);
        for (const std::string& problem : file.problems) LogError(problem);
        if (!file.objects.empty())
            entry.content = Template(std::shared_ptr<SceneObject>(std::move(file.objects[0])));
    } catch (const std::exception& error) {
        LogError(error.what());
    }
    entry.isBeingRead = false;
    return entry.content;
}

}  // namespace

Template Template::Find(std::string_view name) {
    const auto known = GetTemplates().find(name);
    if (known == GetTemplates().end()) return Read(std::string(name));
    if (known->second.isBeingRead) throw std::runtime_error("template " + std::string(name) + " uses itself");
    return known->second.content;
}

void Template::ForgetAll() { GetTemplates().clear(); }

Value ValueForm<Template>::ToValue(const Template& source) {
    return source ? Value(source->GetName()) : Value();
}

bool ValueForm<Template>::FromValue(const Value& value, Template& target) {
    const auto name = value.ToText();
    target = name && !name->empty() ? Template::Find(*name) : Template();
    return target || (name && name->empty());
}
