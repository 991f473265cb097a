/*
 * Writes the reference page of components by creating one of each type and asking its field table.
 * Whether a type is in use comes from searching the scene and source files for its name. That
 * search runs once, at the first type listed, and its result is kept for the others.
 */
#include "driver/ComponentList.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <set>

#include "base/CastToBase.h"
#include "base/Files.h"
#include "base/Regex.h"
#include "scene/ComponentType.h"

namespace {

std::set<std::string> GetCommonNames() {
    class Plain : public Component {
    } plain;
    std::set<std::string> names;
    // The table is asked for as Component's, so it gives just what every component inherits.
    for (const Field& field : Fields::TableOf<Component>(plain).GetFields()) names.insert(field.name);
    return names;
}

std::string GetDefault(const Field& field, const Component& component) {
    std::string text;
    // Empty for operations, fields that can only be read and kinds other than plain ones; the
    // table cell then stays blank.
    if (!field.IsSettable() || field.type->GetKind() != FieldType::Kind::Plain) return text;
    field.Read(&component,
               [&](const void* value) { text = static_cast<const PlainType&>(*field.type).ToText(value); });
    return text;
}

// One of each type that a scene file names, or that code adds to an object.
std::map<const ComponentType*, std::unique_ptr<Component>> CreateUsed() {
    // The look-behind refuses a "<" right after a word, so `vector<Image>` doesn't count, while
    // `<Image/>` does. After a word, only Add and make_unique are accepted.
    const Regex use(R"((?:(?<!\w)|\bAdd|\bmake_unique)<([A-Z]\w*))");  // <Image/>, Add<Image>()
    std::map<const ComponentType*, std::unique_ptr<Component>> used;
    // Relative paths: the program has to be started in the folder that holds both, as the iterator
    // throws when one is missing.
    for (const char* folder : {"assets", "src"}) {
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            const auto ending = entry.path().extension();
            if (ending != ".xml" && ending != ".cpp") continue;
            const std::string text = Files::Read(entry.path()).value_or("");
            for (const auto& match : use.FindAll(text)) {
                const auto* type = ComponentType::Find(text.substr(match[1].start, match[1].length));
                // Other names in angle brackets match the pattern too; those that are no component
                // type are dropped here. One instance of each type is enough.
                if (type && !used.contains(type)) used[type] = type->Create();
            }
        }
    }
    return used;
}

// Directly, or as the base of one that is.
bool IsUsed(const Component& component) {
    static const auto all = CreateUsed();
    return std::ranges::any_of(all, [&](const auto& entry) {
        const Component& used = *entry.second;
        void* none = nullptr;
        // No object is converted, hence the null pointer: just the answer whether the cast exists
        // counts. A type that nobody names is still used when a used one derives from it.
        return CastToBase(typeid(used), typeid(component), none);
    });
}

std::string ListMembers(const ComponentType& type) {
    static const std::set<std::string> common = GetCommonNames();
    const auto component = type.Create();
    std::string fields;
    std::string operations;
    for (const Field& field : Fields::TableOf(*component).GetFields()) {
        // The page's introduction names these once for all components.
        if (common.contains(field.name)) continue;
        if (field.IsOperation()) {
            operations += (operations.empty() ? "" : ", ") + ("`" + field.name + "`");
            continue;
        }
        const std::string initial = GetDefault(field, *component);
        // One table row: name, type and initial value. The heading row is added below only if
        // there is at least one.
        fields += "| `" + field.name + "` | " + field.type->GetName() +
                  (field.IsSettable() ? "" : ", only read") + " | " +
                  (initial.empty() ? "" : "`" + initial + "`") + " |\n";
    }
    std::string text = "\n## " + type.GetName() + (IsUsed(*component) ? "" : " (unused)") + "\n";
    if (!fields.empty()) text += "\n| field | takes | at first |\n|---|---|---|\n" + fields;
    if (!operations.empty()) text += "\nOperations: " + operations + "\n";
    return text;
}

}  // namespace

std::string ListComponents() {
    std::string text = R"(# Components

What scene files can put on objects. `tools/drive --components > docs/components.md` writes this page from the code.
Every component has the field `enabled` and the operation `SetEnabled` too.
Those marked as unused stand in no scene file; they are kept on purpose.
)";
    for (const ComponentType* type : ComponentType::GetAll()) text += ListMembers(*type);
    return text;
}
