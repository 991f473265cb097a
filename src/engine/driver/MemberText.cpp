/*
 * Turns a field into text by the kind of its type, going down through optionals and lists, and
 * compares such texts word by word.
 */
#include "driver/MemberText.h"

#include <cmath>

#include "base/Numbers.h"
#include "base/Words.h"
#include "scene/Member.h"

namespace {

// The extra 1e-6 lets a difference of 0.01 pass despite rounding: in doubles, 1.01 - 1 comes out
// slightly above 0.01.
constexpr double tolerance = 0.01 + 1e-6;

std::string ToText(const FieldType& type, const void* field) {
    switch (type.GetKind()) {
        case FieldType::Kind::Plain:
            return static_cast<const PlainType&>(type).ToText(field);
        case FieldType::Kind::Optional: {
            const auto& optional = static_cast<const OptionalType&>(type);
            const void* inner = optional.Find(field);
            // An optional without a value reads as an empty text, as a reference to nothing does
            // below.
            return inner ? ToText(optional.GetInner(), inner) : "";
        }
        case FieldType::Kind::Reference: {
            const Subscriber* object = static_cast<const ReferenceType&>(type).Get(field);
            return object ? object->GetPath() : "";
        }
        case FieldType::Kind::List: {
            const auto& list = static_cast<const ListType&>(type);
            std::string text;
            for (std::size_t i = 0; i < list.GetSize(field); ++i) {
                text += (i ? "; " : "") + ToText(list.GetItemType(), list.GetItem(field, i));
            }
            return text;
        }
        default:
            return "(" + type.GetName() + ")";
    }
}

bool IsNear(double a, double b) { return std::abs(a - b) <= tolerance; }

bool IsSameWord(std::string_view actual, std::string_view expected) {
    if (actual == expected) return true;
    // Numbers are tried first; only when one of the words is no number are both read as colours,
    // whose four channels must each be near.
    const auto a = Numbers::ParseNumber(actual);
    const auto b = Numbers::ParseNumber(expected);
    if (a && b) return IsNear(*a, *b);
    const auto x = Value(actual).ToColor();
    const auto y = Value(expected).ToColor();
    return x && y && IsNear(x->r, y->r) && IsNear(x->g, y->g) && IsNear(x->b, y->b) && IsNear(x->a, y->a);
}

}  // namespace

std::string ToText(const Member& member) {
    std::string text;
    // The field's address is known only inside the callback, so the text is made there.
    member.Read([&](const void* field) { text = ToText(*member.GetField().type, field); });
    return text;
}

bool IsSameText(std::string_view actual, std::string_view expected) {
    const auto a = SplitWords(actual);
    const auto b = SplitWords(expected);
    // With both ends given, std::equal also fails when the counts of words differ.
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), IsSameWord);
}
