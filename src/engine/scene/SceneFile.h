#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/XmlDocument.h"

class SceneObject;

// Reads scenes and templates. What is wrong in them costs the object in which it stands, and is logged in one
// line with file, line and the nearest known name.
namespace SceneFile {

struct Content {
    std::vector<std::unique_ptr<SceneObject>> objects;  // not yet created
    std::vector<std::string> problems;
};

// Throw when the file can't be read at all. In a template or screen, read by itself with the defaults of its
// parameters, names of objects that are not in it stay open.
Content Read(const std::string& path);
Content ReadPart(const std::string& path);

std::string GetName(const std::string& path);  // without folder and extension

// A lower-case element that another module reads, for example <clip>. `read` throws what is wrong, and so
// does `check`, which runs when all objects of the file are there.
struct Registration {
    using Reader = std::function<void(SceneObject& object, const XmlElement& element)>;
    Registration(std::string element, Reader read, Reader check = {});
};

// For such readers. Throw when the element has other attributes, and when the text is neither true nor false.
void CheckAttributes(const XmlElement& element, const std::vector<std::string>& known);
bool ParseFlag(std::string_view text);

}  // namespace SceneFile
