/*
 * Checks a request body against a shape written in JSON and refuses with 422 at the first
 * mismatch, naming the place. The constructor first merges inherited members into the named
 * shapes, so the checks needn't know about inheritance. CheckValue and CheckMembers then call each
 * other down through the body.
 */
#include "http/Shapes.h"

#include <functional>

#include "store/Time.h"

namespace {

using Test = std::function<bool(const Json&)>;

// These are looked up before the named shapes, so a kind hides a shape of the same name. "digest"
// takes 32 hex digits in small letters, the form that Secrets::PasswordDigest gives.
const std::map<std::string, Test> kinds{
    {"text", [](const Json& value) { return value.is_string(); }},
    {"integer", [](const Json& value) { return value.is_number_integer(); }},
    {"number", [](const Json& value) { return value.is_number(); }},
    {"flag", [](const Json& value) { return value.is_boolean(); }},
    {"yes", [](const Json& value) { return value == true; }},
    {"nothing", [](const Json& value) { return value.is_null(); }},
    {"time", [](const Json& value) { return value.is_string() && Time::Parse(value.get<std::string>()); }},
    {"digest",
     [](const Json& value) {
         return value.is_string() && value.get<std::string>().size() == 32 &&
                value.get<std::string>().find_first_not_of("0123456789abcdef") == std::string::npos;
     }},
};

// "..." in a shape names another one whose members it has too, unless it says otherwise.
Json WithInherited(const Json& shapes, const Json& shape) {
    if (!shape.is_object() || !shape.contains("...")) return shape;
    Json members = WithInherited(shapes, shapes.at(shape["..."].get<std::string>()));
    for (const auto& [name, kind] : shape.items()) {
        // A member replaces the inherited one in either form. With "name?" inherited and "name"
        // declared here, "name?" has to go, or both entries would stand side by side.
        members.erase(name.ends_with("?") ? name.substr(0, name.size() - 1) : name + "?");
        members[name] = kind;
    }
    // The loop copied this key too; left in, bodies would have to have a member of that name.
    members.erase("...");
    return members;
}

}  // namespace

Shapes::Shapes(Json shapes) : mShapes(std::move(shapes)) {
    for (auto& [name, shape] : mShapes.items()) shape = WithInherited(mShapes, shape);
}

void Shapes::CheckValue(const Json& value, const Json& shape, const std::string& place) const {
    if (shape.is_object()) return CheckMembers(value, shape, place);
    if (shape.is_array()) {
        if (!value.is_array()) throw Refusal(422, place + " must be a list");
        // One entry describes all items, so an empty list passes. An id inside is reported as
        // "body.books[].id".
        for (const Json& item : value) CheckValue(item, shape[0], place + "[]");
        return;
    }
    const std::string name = shape.get<std::string>();
    const auto kind = kinds.find(name);
    if (kind == kinds.end()) return CheckValue(value, mShapes.at(name), place);
    if (!kind->second(value)) throw Refusal(422, place + " must be: " + name);
}

void Shapes::CheckMembers(const Json& value, const Json& members, const std::string& place) const {
    if (!value.is_object()) throw Refusal(422, place + " must be an object");
    for (const auto& [name, member] : value.items()) {
        if (!members.contains(name) && !members.contains(name + "?")) {
            throw Refusal(422, place + " has an unknown member " + name);
        }
    }
    for (const auto& [key, shape] : members.items()) {
        const bool isOptional = key.ends_with("?");
        const std::string name = isOptional ? key.substr(0, key.size() - 1) : key;
        if (!value.contains(name) || value[name].is_null()) {
            // Null counts as absent: an optional member may be null, a required one only if its
            // kind is "nothing", and then it must still be there.
            if (isOptional || (value.contains(name) && shape == "nothing")) continue;
            throw Refusal(422, place + " lacks " + name);
        }
        CheckValue(value[name], shape, place + "." + name);
    }
}
