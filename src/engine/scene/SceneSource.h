#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "base/XmlDocument.h"

// The parsed files of a scene and of the screens that it includes. Nothing in it belongs to the main loop, so
// it can be read in the background.
class SceneSource {
public:
    SceneSource() = default;
    // Never throws: what can't be read is told when it is taken.
    explicit SceneSource(const std::string& path);

    // Reads the file now unless that was done ahead. Throws when it can't be read.
    std::unique_ptr<XmlDocument> Take(const std::string& path);

    static std::string FindScreen(std::string_view name);

private:
    void ReadAhead(const std::string& path);
    void ReadIncludes(const XmlElement& element);

    std::map<std::string, std::unique_ptr<XmlDocument>> mDocuments;
};
