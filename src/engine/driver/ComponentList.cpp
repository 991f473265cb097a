#include "driver/ComponentList.h"

#include <set>

#include "scene/ComponentType.h"

namespace {

std::set<std::string> GetCommonNames() {
    class Plain : public Component {
    } plain;
    std::set<std::string> names;
    for (const Field& field : Fields::TableOf<Component>(plain).GetFields()) names.insert(field.name);
    return names;
}

std::string GetDefault(const Field& field, const Component& component) {
    std::string text;
    if (!field.IsSettable() || field.type->GetKind() != FieldType::Kind::Plain) return text;
    field.Read(&component,
               [&](const void* value) { text = static_cast<const PlainType&>(*field.type).ToText(value); });
    return text;
}

std::string ListMembers(const ComponentType& type) {
    static const std::set<std::string> common = GetCommonNames();
    const auto component = type.Create();
    std::string fields;
    std::string operations;
    for (const Field& field : Fields::TableOf(*component).GetFields()) {
        if (common.contains(field.name)) continue;
        if (field.IsOperation()) {
            operations += (operations.empty() ? "" : ", ") + ("`" + field.name + "`");
            continue;
        }
        const std::string initial = GetDefault(field, *component);
        fields += "| `" + field.name + "` | " + field.type->GetName() +
                  (field.IsSettable() ? "" : ", only read") + " | " +
                  (initial.empty() ? "" : "`" + initial + "`") + " |\n";
    }
    std::string text = "\n## " + type.GetName() + "\n";
    if (!fields.empty()) text += "\n| field | takes | at first |\n|---|---|---|\n" + fields;
    if (!operations.empty()) text += "\nOperations: " + operations + "\n";
    return text;
}

}  // namespace

std::string ListComponents() {
    std::string text = R"(# Components

What scene files can put on objects. `tools/drive --components > docs/components.md` writes this page from the code.
Every component has the field `enabled` and the operation `SetEnabled` too.
)";
    for (const ComponentType* type : ComponentType::GetAll()) text += ListMembers(*type);
    return text;
}
