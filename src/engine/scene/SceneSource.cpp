/*
 * Parses a scene file ahead, together with the screens that its `include` elements lead to, and
 * keeps the documents by path until `Take` hands them out. A file that wasn't read ahead is read
 * by `Take` itself, which puts the path in front of the error.
 */
#include "scene/SceneSource.h"

#include "base/Files.h"
#include "base/Folders.h"

SceneSource::SceneSource(const std::string& path) { ReadAhead(path); }

std::unique_ptr<XmlDocument> SceneSource::Take(const std::string& path) {
    // The document leaves the store, so taking the same path twice reads the disk again.
    if (const auto entry = mDocuments.extract(path)) return std::move(entry.mapped());
    const auto text = Files::Read(path);
    if (!text) throw std::runtime_error(path + ": can't be read");
    try {
        return std::make_unique<XmlDocument>(*text);
    } catch (const std::exception& error) {
        throw std::runtime_error(path + ": " + error.what());
    }
}

std::string SceneSource::FindScreen(std::string_view name) {
    return Folders::FindAsset("screens/" + std::string(name) + ".xml");
}

void SceneSource::ReadAhead(const std::string& path) {
    if (mDocuments.contains(path)) return;
    std::unique_ptr<XmlDocument> document;
    try {
        document = Take(path);
    } catch (const std::exception&) {
        return;  // the builder meets it again, and knows the line that asked for the file
    }
    // Stored before its includes are followed, so that screens including each other stop at the
    // `contains` check.
    ReadIncludes((mDocuments[path] = std::move(document))->GetRoot());
}

void SceneSource::ReadIncludes(const XmlElement& element) {
    if (element.GetName() == "include" && element.HasAttribute("screen"))
        ReadAhead(FindScreen(element.GetAttribute("screen")));
    for (const XmlElement& child : element.GetChildren()) ReadIncludes(child);
}
