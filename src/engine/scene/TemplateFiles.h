#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/XmlDocument.h"

// The files under assets/templates, each read from the disk once.
namespace TemplateFiles {

// Throw with the nearest known name when there is no such file.
const std::string& FindPath(std::string_view name);
std::unique_ptr<XmlDocument> Parse(std::string_view name);

// The names of the files in the same folder as the one that has this path and name.
std::vector<std::string> ListNeighbours(const std::string& path, std::string_view name);

void ForgetAll();

}  // namespace TemplateFiles
