#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

class XmlDocument;

// A template declares parameters with their defaults in <params title="" …/> and writes {title} in its
// attributes.
namespace TemplateParameters {

using Arguments = std::vector<std::pair<std::string, std::string>>;

// "Tile(query=ShelfAll, depth=2)" gives its arguments and leaves "Tile".
Arguments TakeArguments(std::string_view& name);

// Throws for an argument that the document doesn't declare.
void Check(const XmlDocument& document, const Arguments& arguments);

// Leaves a document without parameters and conditions. Throws for an argument that isn't declared, and a
// `LineError` for what is wrong in the document.
void Substitute(XmlDocument& document, const Arguments& arguments);

}  // namespace TemplateParameters
