/*
 * Remembers the path of each template asked for and its parsed document, until `ForgetAll`.
 * `FindFile` enters a name once its file is known to exist, and `Parse` reads the file at the
 * first request.
 */
#include "scene/TemplateFiles.h"

#include <map>

#include "base/Files.h"
#include "base/Folders.h"
#include "scene/NearestName.h"
#include "scene/SceneSource.h"

namespace {

struct File {
    std::string path;
    std::unique_ptr<const XmlDocument> document;
};

std::map<std::string, File, std::less<>> files;

File& FindFile(std::string_view name) {
    if (const auto known = files.find(name); known != files.end()) return known->second;
    const std::string path = Folders::FindAsset("templates/" + std::string(name) + ".xml");
    if (!Files::Exists(path)) FailUnknown("template", name, TemplateFiles::ListNeighbours(path, name));
    // References into a `std::map` survive later insertions, so the path that `FindPath` returns
    // holds until `ForgetAll`.
    return files[std::string(name)] = {path, {}};
}

}  // namespace

const std::string& TemplateFiles::FindPath(std::string_view name) { return FindFile(name).path; }

std::unique_ptr<XmlDocument> TemplateFiles::Parse(std::string_view name) {
    File& file = FindFile(name);
    if (!file.document) file.document = SceneSource().Take(file.path);
    // A copy, since filling in parameters changes the document and the next use needs it as it was
    // read.
    return std::make_unique<XmlDocument>(*file.document);
}

std::vector<std::string> TemplateFiles::ListNeighbours(const std::string& path, std::string_view name) {
    // "shop/Tile" gives "shop/". Without a slash `rfind` gives `npos`, and adding 1 wraps to 0, so
    // the folder is empty.
    const std::string folder(name.substr(0, name.rfind('/') + 1));
    std::vector<std::string> names;
    for (const std::string& file : Files::List(path.substr(0, path.rfind('/')))) {
        if (file.ends_with(".xml")) names.push_back(folder + file.substr(0, file.size() - 4));
    }
    return names;
}

void TemplateFiles::ForgetAll() { files.clear(); }
