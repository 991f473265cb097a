/*
 * Names the stored fields of a layer and of its actions and highlights, and makes deep copies of a
 * layer. Each `Describe` hands names and members to a `Fields`, so a name given here is the one
 * the document uses. The nested lists hold shared pointers, which is why `Copy` must rebuild them
 * item by item.
 */
#include "book_runtime/document/LayerRecord.h"

#include "base/Fields.h"

namespace Xml {

void Vector3::Describe(Fields& fields) { fields("x", x)("y", y)("z", z); }

void LayerAction::Describe(Fields& fields) {
    fields("guid", guid)("eventtype", eventtype)("eventcondition", eventcondition)("actiontype", actiontype)(
        "target", target)("value", value);
}

void TextHighlight::Describe(Fields& fields) { fields("time", time)("start", start)("end", end); }

void Layer::Describe(Fields& fields) {
    fields("guid", guid)("type", type)("startactive", startactive)("name", name)("index", index);
    fields("resources", resources).Items("string");
    fields("position", position)("rotation", rotation)("pivot", pivot)("scale", scale)("size", size);
    fields("interacttype", interacttype)("interactlimit", interactlimit)("target", target);
    fields("actions", actions).Items("LayerAction");
    fields("variables", variables).Items("Variable");
    fields("texttimers", texttimers).Items("textblock");
    fields("animations", animations).Items("animation");
}

// Adds the variables of `source` behind the layer's own, and replaces all else. Where both have a
// name, the layer's own is found first and wins. `source` must be another layer, as the lists are
// cleared or extended while it is read.
void Layer::Copy(const Layer& source) {
    VariableList ownVariables = variables;
    *this = source;
    // The assignment left the pointers of `source` here; appending to those would not give this
    // layer variables of its own.
    variables = std::move(ownVariables);
    for (const auto& variable : source.variables) Append(variables).Copy(*variable);
    // Until this point both layers share their actions; `CopyItems` drops the shared pointers and
    // makes new items.
    CopyItems(actions, source.actions);
    CopyItems(texttimers, source.texttimers);
    CopyItems(animations, source.animations);
}

std::vector<std::string> Layer::GetAnimationNames() const {
    std::vector<std::string> names;
    for (const auto& animation : animations) names.push_back(animation->name);
    return names;
}

}  // namespace Xml
