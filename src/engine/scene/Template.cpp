#include "scene/Template.h"

#include "base/Files.h"
#include "base/Folders.h"
#include "base/Logging.h"
#include "scene/NearestName.h"
#include "scene/SceneFile.h"
#include "scene/SceneObject.h"

struct Template::Source {
    std::string name;
    std::shared_ptr<SceneObject> objects;
    bool isRead = false;
    bool isBeingRead = false;

    void Read();
};

namespace {

std::string FindFile(std::string_view name) {
    return Folders::FindAsset("templates/" + std::string(name) + ".xml");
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

}  // namespace

void Template::Source::Read() {
    if (isBeingRead) throw std::runtime_error("template " + name + " uses itself");
    if (std::exchange(isRead, true)) return;
    isBeingRead = true;
    try {
        auto file = SceneFile::Read(FindFile(name));
        for (const std::string& problem : file.problems) LogError(problem);
        if (!file.objects.empty()) objects = std::move(file.objects[0]);
    } catch (const std::exception& error) {
        LogError(error.what());
    }
    isBeingRead = false;
}

Template::Template(std::shared_ptr<SceneObject> objects)
    : mSource(std::make_shared<Source>(Source{"", std::move(objects), true})) {}

Template::Sources& Template::GetSources() {
    static Sources sources;
    return sources;
}

Template Template::Find(std::string_view name) {
    const Template found = FindLater(name);
    return found ? found : Template();
}

Template Template::FindLater(std::string_view name) {
    Template found;
    if (const auto known = GetSources().find(name); known != GetSources().end()) {
        found.mSource = known->second;
    } else {
        const std::string newName(name);
        if (!Files::Exists(FindFile(name))) FailUnknown("template", newName, ListNeighbours(newName));
        found.mSource = GetSources()[newName] = std::make_shared<Source>(Source{newName, nullptr});
    }
    return found;
}

void Template::ForgetAll() {
    const Sources forgotten = std::exchange(GetSources(), {});
    for (const auto& [name, source] : forgotten) source->objects = nullptr;  // they may name each other
}

const SceneObject* Template::Get() const {
    if (!mSource) return nullptr;
    mSource->Read();
    return mSource->objects.get();
}

Value ValueForm<Template>::ToValue(const Template& source) {
    return source ? Value(source->GetName()) : Value();
}

bool ValueForm<Template>::FromValue(const Value& value, Template& target) {
    const auto name = value.ToText();
    target = name && !name->empty() ? Template::FindLater(*name) : Template();
    return name.has_value();
}
