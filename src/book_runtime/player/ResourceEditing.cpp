/*
 * Changes the open book's resource list together with the files behind it. The entries live in
 * `mXml`, and without it these methods change nothing. A change to an entry's name or content ends
 * in `EventResourceChanged`, which for cached content waits until `ReloadResource` has an answer
 * for the fresh load.
 */
#include <filesystem>

#include "base/Files.h"
#include "base/Replace.h"
#include "book_runtime/player/ResourceHandler.h"
#include "content_log/Log.h"

void ResourceHandler::Add(std::shared_ptr<Xml::Resource> aResource) {
    if (!mXml || std::find(mXml->list.begin(), mXml->list.end(), aResource) != mXml->list.end()) return;
    mXml->list.push_back(std::move(aResource));
}

void ResourceHandler::Remove(const Xml::Resource* aResource) {
    if (!mXml) return;
    const auto found =
        std::ranges::find_if(mXml->list, [&](const auto& each) { return each.get() == aResource; });
    if (found == mXml->list.end()) return;
    // The file goes first: erasing the entry may free the resource that `aResource` points to.
    if (const std::string path = FindFile(*aResource); !path.empty()) Files::Remove(path);
    mXml->list.erase(found);
}

void ResourceHandler::Rename(std::string_view aGuid, const std::string& aName) {
    Xml::Resource* resource = Get(aGuid);
    if (!resource) return;
    resource->name = aName;
    EventResourceChanged(resource->guid);
}

void ResourceHandler::Replace(const std::string& aGuid, const std::string& aSourcePath, bool aKeepName) {
    const std::string source = ReplaceAll(ReplaceAll(aSourcePath, "file://", ""), "%20", " ");
    Xml::Resource* resource = Find(aGuid);
    const std::string target = resource ? GetPath(*resource) : "";
    // The target is empty for an unknown guid and for a path that leads out of the book's folder.
    if (target.empty() || source == target) return;
    // The source is read whole before anything is written, so an unreadable source leaves the old
    // file as it was.
    const auto content = Files::Read(source);
    if (!content || !Files::Write(target, *content)) return;
    if (!aKeepName) resource->name = std::filesystem::path(source).filename().string();
    // In units of 1024 * 1024 bytes: 3145728 bytes give 3.
    resource->size = static_cast<float>(content->size()) / 1024 / 1024;
    if (ShouldReloadResource(resource->GetType(), aGuid)) {
        ReloadResource(aGuid);
    } else {
        EventResourceChanged(aGuid);
    }
}

bool ResourceHandler::ShouldReloadResource(ResourceType aType, std::string_view aGuid) const {
    switch (aType) {
        case ResourceType::Image:
        case ResourceType::ArabicText:
            return mLoadedImages.contains(aGuid);
        case ResourceType::AudioClip:
            return mLoadedClips.contains(aGuid);
        default:
            return false;
    }
}

void ResourceHandler::ReloadResource(const std::string& aGuid) {
    const Xml::Resource* resource = Find(aGuid);
    if (!resource || !ShouldReloadResource(resource->GetType(), aGuid)) return;
    // Holds its own copy of the guid, since the answer comes on a later frame, and tells of the
    // change even when the load failed.
    const auto tell = [this, aGuid](const std::string&, const auto&) { EventResourceChanged(aGuid); };
    if (resource->GetType() == ResourceType::AudioClip) {
        // Must come before the load, which would otherwise answer with the old content from the
        // cache.
        mLoadedClips.erase(aGuid);
        LoadAudio(*this, aGuid, tell, true);
    } else {
        mLoadedImages.erase(aGuid);
        LoadImage(*this, aGuid, tell, true);
    }
}

// Older books name the folder of a kind in the path although its files lie in the book's own folder.
void ResourceHandler::ValidateResources() {
    if (!mXml) return;
    constexpr std::string_view folders[] = {"image", "video", "audio"};
    for (const auto& resource : mXml->list) {
        // The type serves as an index into `folders`, so other values are skipped. With type 1,
        // "video/intro.mp4" becomes "intro.mp4".
        if (resource->type >= 0 && resource->type < std::ssize(folders)) {
            const std::string folder(folders[resource->type]);
            ClearResourcePath(*resource, folder + "/");
            ClearResourcePath(*resource, folder + "\\");
        }
        if (FindFile(*resource).empty()) Log::Note("Resource file doesn't exist!", resource->name);
    }
}

void ResourceHandler::ClearResourcePath(Xml::Resource& aResource, std::string_view aText) {
    if (aResource.path.find(aText) == std::string::npos) return;
    // Looked up before the path changes, because the lookup goes by that path.
    const std::string oldPath = FindFile(aResource);
    aResource.path = ReplaceAll(aResource.path, aText, "");
    const std::string newPath = GetPath(aResource);
    if (!oldPath.empty() && !newPath.empty()) {
        std::error_code ignored;  // the file stays where it was, and is told as missing
        std::filesystem::rename(oldPath, newPath, ignored);
    }
}
