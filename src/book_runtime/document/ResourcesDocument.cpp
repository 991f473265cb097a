/*
 * Names the stored fields of resources and looks up a resource's settings by kind.
 */
#include "book_runtime/document/ResourcesDocument.h"

#include "base/Fields.h"

namespace Xml {

void Resource::Describe(Fields& fields) {
    fields("guid", guid)("type", type)("name", name)("path", path)("size", size)("settings", settings)
        .Items("Variable");
}

// Never null when `isCreated` is set; otherwise a missing setting gives null and the list stays
// unchanged.
Variable* Resource::GetVariable(VariableType kind, bool isCreated) {
    return isCreated ? &FindOrAddVariable(settings, kind) : FindVariable(settings, kind);
}

void Resources::Describe(Fields& fields) { fields("list", list).Items("resource"); }

}  // namespace Xml
