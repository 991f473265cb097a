#include "scene/Template.h"

#include <map>

#include "base/Folders.h"
#include "base/Logging.h"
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

}  // namespace

Template Template::Find(std::string_view name) {
    auto [entry, isNew] = GetTemplates().try_emplace(std::string(name));
    NamedTemplate& known = entry->second;
    if (known.isBeingRead) throw std::runtime_error("template " + std::string(name) + " uses itself");
    if (!isNew) return known.content;
    known.isBeingRead = true;
    try {
        auto file = SceneFile::Read(Folders::FindAsset("templates/" + std::string(name) + ".xml"));
        for (const std::string& problem : file.problems) LogError(problem);
        if (!file.objects.empty()) known.content = Template(std::shared_ptr<SceneObject>(std::move(file.objects[0])));
    } catch (const std::exception& error) {
        LogError(error.what());
    }
    known.isBeingRead = false;
    return known.content;
}

void Template::ForgetAll() { GetTemplates().clear(); }

Value ValueForm<Template>::ToValue(const Template& source) { return source ? Value(source->GetName()) : Value(); }

bool ValueForm<Template>::FromValue(const Value& value, Template& target) {
    const auto name = value.ToText();
    target = name && !name->empty() ? Template::Find(*name) : Template();
    return target || (name && name->empty());
}
