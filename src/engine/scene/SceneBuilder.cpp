/*
 * Turns one XML file into detached objects and a list of what was wrong in it. Elements are built
 * from the top down; the templates and screens that they name are copied or built by further
 * builders. Finish then resolves links, runs the checks that element readers left for later and
 * takes out the objects that failed. A builder serves for one result, since Finish moves its roots
 * and problems out.
 */
#include "scene/SceneBuilder.h"

#include "base/Files.h"
#include "scene/AuthoredData.h"
#include "scene/ComponentFiller.h"
#include "scene/ComponentType.h"
#include "scene/LineError.h"
#include "scene/NearestName.h"
#include "scene/ObjectAttributes.h"
#include "scene/ObjectTree.h"
#include "scene/Scene.h"
#include "scene/SceneChange.h"
#include "scene/SceneObject.h"
#include "scene/SceneSource.h"
#include "scene/TemplateFiles.h"
#include "ui/RectTransform.h"

namespace {

struct ElementReader {
    SceneFile::Registration::Reader read;
    SceneFile::Registration::Reader check;
};

// The map is made at the first call, so a Registration that is a static object in another file can
// fill it whatever the order in which files are initialized.
std::map<std::string, ElementReader, std::less<>>& GetReaders() {
    static std::map<std::string, ElementReader, std::less<>> readers;
    return readers;
}

// Marks a file as being built, for as long as it lives.
class OpenFile {
public:
    explicit OpenFile(const std::string& path) {
        // Throws before the path is pushed. The destructor doesn't run for an object whose
        // constructor threw, so pushes and pops stay paired. If a.xml uses b.xml and that uses
        // a.xml, the second opening of a.xml ends here.
        if (std::ranges::count(paths, path) > 0) throw std::runtime_error(path + " uses itself");
        paths.push_back(path);
    }
    ~OpenFile() { paths.pop_back(); }

private:
    static inline std::vector<std::string> paths;
};

// What is neither the attribute that names the file nor one of the object's own is meant for a
// parameter of the template or screen.
TemplateParameters::Arguments ListArguments(const XmlElement& element) {
    const std::string_view fileAttribute = element.GetName() == "use" ? "template" : "screen";
    TemplateParameters::Arguments arguments;
    for (const auto& [name, value] : element.GetAttributes()) {
        if (name != fileAttribute && !ObjectAttributes::IsKnown(name)) arguments.emplace_back(name, value);
    }
    return arguments;
}

}  // namespace

SceneFile::Registration::Registration(std::string element, Reader read, Reader check) {
    GetReaders()[std::move(element)] = {std::move(read), std::move(check)};
}

SceneBuilder::SceneBuilder(const std::string& file, SceneSource& source)
    : mFile(std::make_shared<std::string>(file)), mSource(source) {}

void SceneBuilder::BuildAhead() {
    const OpenFile open(*mFile);
    mScene = mSource.Take(*mFile);
    const XmlElement root = mScene->GetRoot();
    // A file whose root isn't <scene> is taken as a single object.
    for (const XmlElement& element : root.GetName() == "scene" ? root.GetChildren() : std::vector{root}) {
        // An included scene may bring several roots, which join this file's. An include without
        // that attribute goes the usual way and gives one object.
        if (element.GetName() == "include" && element.HasAttribute("scene")) {
            Try(element.GetLine(), [&] { IncludeScene(element.GetAttribute("scene")); });
        } else {
            BuildChild(element, nullptr);
        }
    }
}

SceneFile::Content SceneBuilder::BuildScene() {
    // mScene is set once the file has been taken, so a scene that was built ahead is not built
    // twice.
    if (!mScene) BuildAhead();
    return Finish(Links::Unknown::IsProblem);
}

void SceneBuilder::IncludeScene(std::string_view name) {
    // The other builder has already put its own file and line before its problems, so they are
    // taken over unchanged.
    auto content = SceneBuilder(SceneChange::FindScene(name), mSource).BuildScene();
    std::ranges::move(content.objects, std::back_inserter(mRoots));
    std::ranges::move(content.problems, std::back_inserter(mProblems));
}

SceneFile::Content SceneBuilder::BuildPart(XmlDocument& document,
                                           const TemplateParameters::Arguments& arguments) {
    const OpenFile open(*mFile);
    try {
        TemplateParameters::Substitute(document, arguments);
    } catch (const LineError& error) {
        // No object comes back then, and BuildOther turns that into null.
        return {{}, {*mFile + ":" + std::to_string(error.line) + ": " + error.what()}};
    }
    BuildChild(document.GetRoot(), nullptr);
    return Finish(Links::Unknown::StaysOpen);
}

bool SceneBuilder::Try(int line, const std::function<void()>& build) {
    try {
        RunAtLine(line, build);
        return true;
    } catch (const LineError& error) {
        mProblems.push_back(*mFile + ":" + std::to_string(error.line) + ": " + error.what());
        return false;
    }
}

// Links are resolved here because an object may name another that stands further down in the file.
SceneFile::Content SceneBuilder::Finish(Links::Unknown unknown) {
    NameSearch search;
    for (const auto& root : mRoots) search.roots.push_back(root.get());
    // Persistent roots outlive the change of scene, so a scene may link to them. In a template or
    // screen, an unknown name is left open instead of being a problem.
    if (unknown == Links::Unknown::IsProblem) {
        std::ranges::copy_if(Scene::GetRoots(), std::back_inserter(search.roots), &SceneObject::IsPersistent);
    }

    // Removal waits until links and checks are through, as it would change mRoots and the trees
    // while they are walked. The Refs show which objects have gone in the meantime.
    std::vector<Ref<SceneObject>> broken;
    for (const auto& root : mRoots) {
        for (Links::Problem& problem : Links::Resolve(*root, search, unknown)) {
            broken.emplace_back(problem.object);
            mProblems.push_back(std::move(problem.text));
        }
    }
    for (const Check& check : mChecks) {
        // The object may have been given up while it was filled, after its check was noted; then
        // there is nothing to check.
        if (check.object && !Try(check.line, check.run)) broken.push_back(check.object);
    }
    for (const auto& object : broken) {
        if (!object) continue;  // went with one above it
        if (object->GetParent()) {
            // Detach hands over ownership, and dropping the result destroys the object with what
            // is below it.
            ObjectTree::Detach(*object);
        } else {
            std::erase_if(mRoots, [&](auto& root) { return object == root.get(); });
        }
    }
    return {std::move(mRoots), std::move(mProblems)};
}

// The object is attached after it has been built completely, so an error leaves no half-filled one
// in the tree. Since nested objects come through here too, a fault in one of them costs that one,
// while a fault in a component costs the object that holds it.
void SceneBuilder::BuildChild(const XmlElement& element, SceneObject* parent) {
    Try(element.GetLine(), [&] {
        auto object = BuildObject(element);
        if (!object) return;
        mAdded.insert(object.get());
        if (parent) {
            ObjectTree::Attach(std::move(object), parent);
        } else {
            mRoots.push_back(std::move(object));
        }
    });
}

std::unique_ptr<SceneObject> SceneBuilder::BuildObject(const XmlElement& element) {
    const auto kind = element.GetName();
    // Such an object arrives with parts and components of its own, which the element's children
    // may change instead of adding new ones.
    const bool isAdjusted = kind == "use" || kind == "include";
    if (!isAdjusted && kind != "object") FailUnknown("element", kind, {"object", "use", "include"});
    auto object = !isAdjusted     ? ObjectTree::CreateDetached("")
                  : kind == "use" ? Use(element)
                                  : Include(element);
    if (object) Fill(*object, element, isAdjusted);
    return object;
}

std::unique_ptr<SceneObject> SceneBuilder::Use(const XmlElement& element) {
    const auto name = element.GetAttribute("template");
    // With arguments the file is parsed afresh, because Substitute works on the document itself.
    // Without them a copy of the template will do.
    if (!ListArguments(element).empty()) {
        return BuildOther(TemplateFiles::FindPath(name), *TemplateFiles::Parse(name), element);
    }
    const Template source = Template::Find(name);
    if (!source) throw std::runtime_error("template " + std::string(name) + " can't be read");
    return ObjectTree::CopyDetached(*source);
}

std::unique_ptr<SceneObject> SceneBuilder::Include(const XmlElement& element) {
    const auto name = element.GetAttribute("screen");
    const std::string file = SceneSource::FindScreen(name);
    if (!Files::Exists(file)) FailUnknown("screen", name, TemplateFiles::ListNeighbours(file, name));
    const auto document = mSource.Take(file);
    const XmlElement root = document->GetRoot();
    // Done before the screen is built, so that the name is there as if the file had given it.
    if (!root.HasAttribute("name")) document->SetAttribute(root, "name", SceneFile::GetName(file));
    auto screen = BuildOther(file, *document, element);
    if (screen) AuthoredData::Of(*screen).isScreen = true;
    return screen;
}

// None when the other file's problems have cost all of it.
std::unique_ptr<SceneObject> SceneBuilder::BuildOther(const std::string& file, XmlDocument& document,
                                                      const XmlElement& element) {
    auto content = SceneBuilder(file, mSource).BuildPart(document, ListArguments(element));
    for (std::string& problem : content.problems) {
        // The text so far points into the template. With the place of use it reads like "t.xml:3:
        // ... (used at s.xml:12)", and nested uses add one such note for each level.
        if (element.GetName() == "use")
            problem += " (used at " + *mFile + ":" + std::to_string(element.GetLine()) + ")";
        mProblems.push_back(std::move(problem));
    }
    return content.objects.empty() ? nullptr : std::move(content.objects[0]);
}

void SceneBuilder::Fill(SceneObject& object, const XmlElement& element, bool isAdjusted) {
    ObjectAttributes::Set(object, element, isAdjusted);
    for (const XmlElement& child : element.GetChildren()) {
        // Runs without Try, so an error in a child isn't noted here but goes up and ends the
        // filling of this object.
        RunAtLine(child.GetLine(), [&] { FillChild(object, child, isAdjusted); });
    }
}

void SceneBuilder::FillChild(SceneObject& object, const XmlElement& child, bool isAdjusted) {
    const auto name = child.GetName();
    // An upper-case first letter means a component. The cast is needed because isupper is
    // undefined for negative values, which a plain char can have.
    if (std::isupper(static_cast<unsigned char>(name[0]))) {
        return ComponentFiller(FindOrAdd(object, name, isAdjusted), mFile).Fill(child);
    }
    if (const auto reader = GetReaders().find(name); reader != GetReaders().end()) {
        reader->second.read(object, child);
        if (const auto& check = reader->second.check) {
            // The references held by the check stay good: map entries don't move when others are
            // added, and Finish tests the Ref to the object before it runs the check.
            mChecks.push_back({&object, child.GetLine(), [&object, child, &check] { check(object, child); }});
        }
        return;
    }
    const bool canAdjust = isAdjusted && name == "object";
    // Inside <use> or <include>, an <object> with the name of an existing part changes that part
    // in place; without a match it becomes a new child.
    if (SceneObject* part = canAdjust ? FindTemplatePart(object, child.GetAttribute("name")) : nullptr) {
        return Fill(*part, child, true);
    }
    BuildChild(child, &object);
}

SceneObject* SceneBuilder::FindTemplatePart(const SceneObject& object, std::string_view name) const {
    if (name.empty()) return nullptr;
    for (SceneObject* child : object.GetChildren()) {
        // Skips what this file has added, with everything below it. Otherwise the second of two
        // new objects with the same name would be poured into the first.
        if (mAdded.contains(child)) continue;
        if (child->GetName() == name) return child;
        if (SceneObject* part = FindTemplatePart(*child, name)) return part;
    }
    return nullptr;
}

Component& SceneBuilder::FindOrAdd(SceneObject& object, std::string_view type, bool isAdjusted) {
    const ComponentType* wanted = ComponentType::Find(type);
    if (!wanted) {
        std::vector<std::string> known;
        for (const ComponentType* each : ComponentType::GetAll()) known.push_back(each->GetName());
        FailUnknown("component", type, known);
    }
    // An object has its rect from the start, so the element fills that one and no second is added.
    if (wanted == ComponentType::Find(object.GetRect())) return object.GetRect();
    if (!isAdjusted) return object.Add(type);
    for (Component* component : object.GetComponents()) {
        // Insertion succeeds once per component, so a repeated element moves on to the next of its
        // type. If the template has one and the file lists two, the first changes it and the
        // second adds another.
        if (ComponentType::Find(*component) == wanted && mAdjusted.insert(component).second)
            return *component;
    }
    Component& added = object.Add(type);
    // Noted as well, or the next element of this type would change the component just added.
    mAdjusted.insert(&added);
    return added;
}
