#include "base/DocumentForm.h"

#include "base/Fields.h"
#include "base/Numbers.h"
#include "base/Words.h"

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

const FieldType& DocumentForm::WithParts(const FieldType& type) {
    if (&type == &FieldTypeOf<Color>()) return FieldTypeOf<ColorParts>();
    if (&type == &FieldTypeOf<Vec2>()) return FieldTypeOf<VectorParts>();
    return type;
}

std::string DocumentForm::GetName(const FieldType& type) {
    const bool isWhole = type.GetKind() == FieldType::Kind::Plain &&
                         static_cast<const PlainType&>(type).GetForm() == PlainType::Form::Whole;
    return isWhole ? "whole number" : type.GetName();
}

bool DocumentForm::SetFromText(const PlainType& type, void* field, std::string_view text) {
    switch (type.GetForm()) {
        case PlainType::Form::Flag: {
            const auto number = Numbers::ParseInteger(text);
            const std::string_view word = TrimBlanks(text);
            const bool isTrue = word == "true" || number == 1;
            return (isTrue || word == "false" || number == 0) && type.Set(field, isTrue);
        }
        case PlainType::Form::Whole: {
            const auto number = Numbers::ParseInteger(text);
            return number && type.Set(field, *number);
        }
        case PlainType::Form::Number: {
            const auto number = Numbers::ParseNumber(text);
            return number && type.Set(field, *number);
        }
        default:
            return type.Set(field, text);
    }
}
