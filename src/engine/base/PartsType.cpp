#include "base/PartsType.h"

#include "base/Fields.h"

namespace {

// Begins where its only member begins, so that a colour can be read as one of these.
struct ColorParts {
    Color color;
    void Describe(Fields& f) { f("r", color.r)("g", color.g)("b", color.b)("a", color.a); }
};

struct VectorParts {
    Vec2 vector;
    void Describe(Fields& f) { f("x", vector.x)("y", vector.y); }
};

}  // namespace

const FieldType& WithParts(const FieldType& type) {
    if (&type == &FieldTypeOf<Color>()) return FieldTypeOf<ColorParts>();
    if (&type == &FieldTypeOf<Vec2>()) return FieldTypeOf<VectorParts>();
    return type;
}
