/*
 * Finds templates by name and builds their objects when they are first looked into. `FindLater`
 * checks the name and its arguments at once, but only registers a `Source`, shared by those who
 * ask for the same name. `Get` makes that `Source` read itself, and `Find` does so straight away
 * by testing the result.
 */
#include "scene/Template.h"

#include "base/Logging.h"
#include "scene/SceneBuilder.h"
#include "scene/SceneObject.h"
#include "scene/SceneSource.h"
#include "scene/TemplateFiles.h"

struct Template::Source {
    std::string name;
    std::shared_ptr<SceneObject> objects;
    bool isRead = false;
    bool isBeingRead = false;

    void Read();
};

void Template::Source::Read() {
    // Comes before the test of `isRead`, which is set during the read too: a template used inside
    // itself would otherwise pass for one without objects.
    if (isBeingRead) throw std::runtime_error("template " + name + " uses itself");
    // Stays set when reading fails, so a broken file isn't built and logged again at each look.
    if (std::exchange(isRead, true)) return;
    isBeingRead = true;
    try {
        std::string_view fileName = name;
        // Shortens `fileName` to "BookTile" while `name` keeps "BookTile(depth=2)" for the
        // messages.
        const auto arguments = TemplateParameters::TakeArguments(fileName);
        SceneSource source;
        auto file = SceneBuilder(TemplateFiles::FindPath(fileName), source)
                        .BuildPart(*TemplateFiles::Parse(fileName), arguments);
        for (const std::string& problem : file.problems) LogError(problem);
        if (!file.objects.empty()) objects = std::move(file.objects[0]);
    } catch (const std::exception& error) {
        LogError("template " + name + ": " + error.what());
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
        // The key includes the arguments, so "BookTile(depth=1)" and "BookTile(depth=2)" are
        // separate sources. Copied now because `TakeArguments` cuts them off `name`.
        const std::string newName(name);
        const auto arguments = TemplateParameters::TakeArguments(name);
        // Called for its exception: an unknown name fails here and not at the first look.
        TemplateFiles::FindPath(name);
        if (!arguments.empty()) TemplateParameters::Check(*TemplateFiles::Parse(name), arguments);
        found.mSource = GetSources()[newName] = std::make_shared<Source>(Source{newName, nullptr});
    }
    return found;
}

void Template::ForgetAll() {
    const Sources forgotten = std::exchange(GetSources(), {});
    // A `Template` still held somewhere, if it was read before, is none from here on.
    for (const auto& [name, source] : forgotten) source->objects = nullptr;  // they may name each other
    TemplateFiles::ForgetAll();
}

std::string Template::GetName() const { return mSource ? mSource->name : ""; }

const SceneObject* Template::Get() const {
    if (!mSource) return nullptr;
    mSource->Read();
    return mSource->objects.get();
}

Value ValueForm<Template>::ToValue(const Template& source) {
    if (!source.GetName().empty()) return source.GetName();
    return source ? Value(source->GetName()) : Value();
}

// Empty text clears the target and succeeds; a value without a text form clears it as well but
// gives false.
bool ValueForm<Template>::FromValue(const Value& value, Template& target) {
    const auto name = value.ToText();
    target = name && !name->empty() ? Template::FindLater(*name) : Template();
    return name.has_value();
}
