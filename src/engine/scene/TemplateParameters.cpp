/*
 * Fills parameters into the parsed document of a template. `TakeArguments` splits them from the
 * name, and `Substitute` reads the defaults from the `params` element, lays the arguments over
 * them, removes that element and walks the tree from the root, dropping elements whose `if` isn't
 * met and expanding braces in attributes. `Check` does the declaring and setting alone, so a wrong
 * argument is noticed without changing a document.
 */
#include "scene/TemplateParameters.h"

#include <algorithm>
#include <map>

#include "base/Words.h"
#include "base/XmlDocument.h"
#include "scene/DeviceShape.h"
#include "scene/LineError.h"
#include "scene/NearestName.h"
#include "scene/ObjectAttributes.h"

namespace {

using Shape = std::optional<DeviceShape>;

bool IsName(std::string_view text) {
    // The casts matter: `std::isalpha` and `std::isalnum` are undefined for negative values, which
    // bytes of UTF-8 text can be.
    return !text.empty() && std::isalpha(static_cast<unsigned char>(text[0])) &&
           std::ranges::all_of(text,
                               [](unsigned char letter) { return std::isalnum(letter) || letter == '_'; });
}

// True for "{title}" but not for "{a}{b}", whose inside "a}{b" is no name.
bool IsOneParameter(std::string_view text) {
    return text.starts_with('{') && text.ends_with('}') && IsName(text.substr(1, text.size() - 2));
}

std::optional<XmlElement> FindDeclaration(const XmlDocument& document) {
    for (const XmlElement& child : document.GetRoot().GetChildren()) {
        if (child.GetName() == "params") return child;
    }
    return {};
}

// Holds, for each declared name, one text for both shapes under the empty `Shape` and further ones
// for single shapes that differ.
class Parameters {
public:
    void Declare(const XmlElement& element) {
        const auto attributes = element.GetAttributes();
        for (auto [name, value] : attributes) {
            // A prefixed attribute is a default for one shape and declares nothing. Without the
            // plain attribute beside it, `Set` fails to find the name.
            if (TakeShapePrefix(name)) continue;
            if (ObjectAttributes::IsKnown(name) || name == "template" || name == "screen" || name == "if")
                throw std::runtime_error("a parameter can't be called " + std::string(name));
            mValues[std::string(name)];
        }
        Set({attributes.begin(), attributes.end()});
    }

    void Set(const TemplateParameters::Arguments& arguments) {
        // Plain values go first, whatever their order in the list, because they clear those for
        // single shapes and would wipe out one given beside them.
        for (const bool isForOneShape : {false, true}) {
            for (const auto& [fullName, value] : arguments) {
                std::string_view name = fullName;
                const Shape shape = TakeShapePrefix(name);
                if (shape.has_value() != isForOneShape) continue;
                Values& values = Find(name, ObjectAttributes::GetNames());
                // A plain argument also overrides defaults for one shape: with 1 as the default
                // and 3 for tablets, the argument 2 gives 2 on both.
                if (!shape) values.clear();
                values[shape] = value;
            }
        }
    }

    void Substitute(XmlDocument& document, const XmlElement& element) {
        if (element.HasAttribute("if")) {
            const bool isKept = IsMet(element.GetAttribute("if"));
            // Leaves before the attributes and children are looked at, so an unknown parameter
            // inside a dropped element raises no error.
            if (!isKept) return document.Remove(element);
            document.RemoveAttribute(element, "if");
        }
        // Collected first, because substituting adds and removes attributes of this same element.
        std::vector<XmlElement::Attribute> open;
        std::ranges::copy_if(element.GetAttributes(), std::back_inserter(open), [](const auto& each) {
            return each.second.find('{') != std::string_view::npos;
        });
        for (const auto& [name, text] : open) SubstituteAttribute(document, element, std::string(name), text);
        for (const XmlElement& child : element.GetChildren()) {
            RunAtLine(child.GetLine(), [&] { Substitute(document, child); });
        }
    }

private:
    using Values = std::map<Shape, std::string>;

    // `others` only adds to the names suggested in the error; a match must be a declared
    // parameter.
    Values& Find(std::string_view name, const std::vector<std::string>& others = {}) {
        if (const auto found = mValues.find(name); found != mValues.end()) return found->second;
        std::vector<std::string> known = others;
        for (const auto& [each, values] : mValues) known.push_back(each);
        FailUnknown("parameter", name, known);
    }

    // Empty text and "false" count as not met, and a leading "!" turns that round: "!{big}" holds
    // when `big` is "false". Values for single shapes play no part, since an element is kept or
    // dropped for both.
    bool IsMet(std::string_view condition) {
        const bool isNegated = condition.starts_with('!');
        const std::string value = Expand(condition.substr(isNegated ? 1 : 0), {});
        return (value.empty() || value == "false") == isNegated;
    }

    std::string Expand(std::string_view text, Shape shape) {
        std::string result;
        for (auto open = text.find('{'); open != std::string_view::npos; open = text.find('{')) {
            result += text.substr(0, open);
            text.remove_prefix(open);
            // Without a closing brace this is empty, as `npos` + 1 is 0, and the brace is then
            // copied as plain text. So is one around something that isn't a name: "{0} of {count}"
            // with a count of 5 gives "{0} of 5".
            const auto braced = text.substr(0, text.find('}') + 1);
            if (IsOneParameter(braced)) {
                Values& values = Find(braced.substr(1, braced.size() - 2));
                // Falls back to the plain value when this shape has none. What is inserted isn't
                // searched for braces again.
                result += values[values.contains(shape) ? shape : Shape()];
                text.remove_prefix(braced.size());
            } else {
                result += '{';
                text.remove_prefix(1);
            }
        }
        return result += text;
    }

    // A parameter that differs by shape makes the attributes differ in which it stands.
    void SubstituteAttribute(XmlDocument& document, const XmlElement& element, const std::string& name,
                             std::string_view text) {
        std::string_view plainName = name;
        const Shape own = TakeShapePrefix(plainName);
        const std::string value = Expand(text, own);
        // An attribute made of one empty parameter goes away, as if it had not been written. With
        // other text around it, as in "{n}px", it stays as "px".
        if (value.empty() && IsOneParameter(text)) {
            document.RemoveAttribute(element, name);
        } else {
            document.SetAttribute(element, name, value);
        }
        if (own) return;
        // With `w` being 10, and 20 for tablets, width="{w}" becomes 10 and gets a second
        // attribute for tablets with 20. The phone text equals the plain one and adds nothing.
        for (const DeviceShape shape : {DeviceShape::Phone, DeviceShape::Tablet}) {
            const std::string other = Expand(text, shape);
            if (other == value) continue;
            const std::string otherName = std::string(GetShapePrefix(shape)) + name;
            // An attribute that the element already has for this shape takes precedence.
            if (!element.HasAttribute(otherName)) document.SetAttribute(element, otherName, other);
        }
    }

    std::map<std::string, Values, std::less<>> mValues;
};

}  // namespace

TemplateParameters::Arguments TemplateParameters::TakeArguments(std::string_view& name) {
    const auto bracket = name.find('(');
    if (bracket == std::string_view::npos || !name.ends_with(')')) return {};
    Arguments arguments;
    // For "Tile(query=ShelfAll, depth=2)" the bracket is at 4 of 29 characters, which leaves the
    // 23 between the brackets. Each part is cut at its first "=", so a value may contain another.
    for (const std::string_view each : SplitList(name.substr(bracket + 1, name.size() - bracket - 2), ',')) {
        const auto sign = each.find('=');
        if (sign == std::string_view::npos) throw std::runtime_error("not name=value: " + std::string(each));
        arguments.emplace_back(TrimBlanks(each.substr(0, sign)), TrimBlanks(each.substr(sign + 1)));
    }
    name = TrimBlanks(name.substr(0, bracket));
    return arguments;
}

void TemplateParameters::Check(const XmlDocument& document, const Arguments& arguments) {
    Parameters parameters;
    if (const auto declaration = FindDeclaration(document)) parameters.Declare(*declaration);
    parameters.Set(arguments);
}

void TemplateParameters::Substitute(XmlDocument& document, const Arguments& arguments) {
    const auto declaration = FindDeclaration(document);
    // Nothing is replaced in a document without `params`, but an argument given to it still fails.
    if (!declaration) return Check(document, arguments);

    Parameters parameters;
    RunAtLine(declaration->GetLine(), [&] { parameters.Declare(*declaration); });
    // Outside `RunAtLine`, since a wrong argument comes from the user of the template and not from
    // a line of this document.
    parameters.Set(arguments);
    // Removed before the walk, so that the declaration is neither expanded nor left among the
    // elements to build.
    document.Remove(*declaration);
    const XmlElement root = document.GetRoot();
    RunAtLine(root.GetLine(), [&] {
        // An unmet condition removes its element, and the document can't do without its root.
        if (root.HasAttribute("if")) throw std::runtime_error("the outermost element can't have a condition");
        parameters.Substitute(document, root);
    });
}
