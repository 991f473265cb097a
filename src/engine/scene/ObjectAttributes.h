#pragma once

#include <string>
#include <string_view>
#include <vector>

class SceneObject;
class XmlElement;

// The attributes of <object>, <use> and <include> that concern the object itself: its name and its rectangle.
namespace ObjectAttributes {

const std::vector<std::string>& GetNames();
bool IsKnown(std::string_view name);  // also with the prefix of a shape

// An object that is adjusted keeps its size, whatever its new anchors are.
void Set(SceneObject& object, const XmlElement& element, bool isAdjusted);

}  // namespace ObjectAttributes
