/*
 * Turns guids into files of the book's folder and loads pictures and sounds from them. `LoadImage`
 * and `LoadAudio` share `Load`, which goes from the entry to the cache and then to the disk, where
 * `SharedLoads` joins requests for the same path. Picture reads pass through `ReadImage`, which
 * during a page turn may put them into `mWaitingImages`; `EndPageTurn` starts them once the old
 * page's memory can be released. Unloading keeps what the current page needs.
 */
#include "book_runtime/player/ResourceHandler.h"

#include "base/Files.h"
#include "base/Replace.h"
#include "book_runtime/game_base/Game.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/Book.h"
#include "book_runtime/player/Page.h"
#include "book_runtime/text/AdditionalFontConfig.h"
#include "content_log/Log.h"
#include "device/Application.h"
#include "draw/OutsidePictures.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(ResourceHandler);

namespace {

// 25165824 bytes, which at four bytes per pixel is one picture of 3072 x 2048.
constexpr std::size_t mostImageBytes = 24 << 20;

// Everything that the page on show needs.
std::vector<std::string> FindNeededGuids() {
    std::vector<std::string> needed;
    const Page* page = Book::Instance ? Book::Instance->GetCurrentPage() : nullptr;
    // With no page on show nothing is needed, so `UnloadResources` then empties both caches.
    if (!page) return needed;
    for (const auto& layer : page->GetLayers()) {
        if (!layer || layer->GetType() == Layer::LayerType::Text ||
            layer->GetType() == Layer::LayerType::Video)
            continue;
        needed.insert(needed.end(), layer->GetData()->resources.begin(), layer->GetData()->resources.end());
    }
    for (const auto& effect : page->GetAudioEffects()) {
        if (effect && effect->HasClip() && effect->GetData()) needed.push_back(effect->GetData()->resource);
    }
    if (const Game* game = page->GetGame(); game && game->HasDynamicResources()) {
        const auto resources = game->GetDynamicResources();
        needed.insert(needed.end(), resources.begin(), resources.end());
    }
    return needed;
}

}  // namespace

// Pictures are read through `ReadImage`, so that a page turn can hold them back; sounds go
// straight to the file.
ResourceHandler::ResourceHandler()
    : mImageLoads([this](const Subscriber& owner, const std::string& path, auto answer) {
          ReadImage(owner, path, std::move(answer));
      }),
      mClipLoads(AudioClip::Load) {}

void ResourceHandler::OnCreate() {
    Instance = this;
    Application::EventLowMemory().Add(this, &ResourceHandler::UnloadResources);
}

void ResourceHandler::OnDestroy() {
    // Another handler may have taken over `Instance` by now, and must keep it.
    if (Instance == this) Instance = nullptr;
}

void ResourceHandler::Set(const std::string& aDirectory, std::shared_ptr<Xml::Resources> aResources,
                          bool aEditor) {
    mDirectory = aDirectory;
    mXml = std::move(aResources);
    mIsEditor = aEditor;
    AdditionalFontConfig::GetInstance().ClearAdditionalFonts();
    AdditionalFontConfig::GetInstance().UpdateAdditionalFonts(true);
}

void ResourceHandler::Reset() {
    mXml = nullptr;
    EndPageTurn();
    // Not a full clear: what the page on show needs stays in the caches.
    UnloadResources();
}

Xml::Resource* ResourceHandler::Find(std::string_view aGuid) const {
    return mXml ? Xml::FindByGuid(mXml->list, aGuid) : nullptr;
}

Xml::Resource* ResourceHandler::Get(std::string_view aGuid) const {
    Xml::Resource* resource = Find(aGuid);
    // A missing file is noted, but the entry is still returned, so a caller that needs the file
    // has to check for it.
    if (resource && FindFile(*resource).empty()) Log::Note("Resource file doesn't exist!", resource->name);
    return resource;
}

std::string ResourceHandler::GetFilePath(std::string_view aGuid) const {
    const Xml::Resource* resource = Get(aGuid);
    return resource ? FindFile(*resource) : "";
}

// Books that were packed on Windows have backslashes in their paths.
std::string ResourceHandler::GetPath(const Xml::Resource& aResource) const {
    return Files::JoinInside(mDirectory, ReplaceAll(aResource.path, "\\", "/"));
}

std::string ResourceHandler::FindFile(const Xml::Resource& aResource) const {
    const std::string path = GetPath(aResource);
    return !path.empty() && Files::Exists(path) ? path : "";
}

bool ResourceHandler::Exists(std::string_view aGuid) const { return Find(aGuid) != nullptr; }

std::vector<std::shared_ptr<Xml::Resource>> ResourceHandler::GetByType(ResourceType aType) const {
    std::vector<std::shared_ptr<Xml::Resource>> resources;
    if (!mXml) return resources;
    std::copy_if(mXml->list.begin(), mXml->list.end(), std::back_inserter(resources),
                 [&](const auto& resource) { return resource->GetType() == aType; });
    return resources;
}

bool ResourceHandler::IsAlreadyLoaded(std::string_view aGuid) const {
    return mLoadedImages.contains(aGuid) || mLoadedClips.contains(aGuid);
}

float ResourceHandler::GetSize() const {
    float size = 0;
    if (mXml) {
        // Adds up the sizes recorded in the list; the files themselves aren't measured.
        for (const auto& resource : mXml->list) size += resource->size;
    }
    return size;
}

float ResourceHandler::GetSizeByType(ResourceType aType) const {
    float size = 0;
    for (const auto& resource : GetByType(aType)) size += resource->size;
    return size;
}

template <class Content>
void ResourceHandler::Load(const Subscriber& aOwner, std::string_view aKind, Cache<Content>& aCache,
                           SharedLoads<Content>& aLoads, const std::string& aGuid,
                           const std::function<void(const std::string&, std::shared_ptr<Content>)>& aCallback,
                           bool aKeepLoaded) {
    // Lets the code below answer without checking for an empty callback each time.
    const auto answer = [aCallback](const std::string& guid, std::shared_ptr<Content> content) {
        if (aCallback) aCallback(guid, std::move(content));
    };
    const Xml::Resource* resource = aGuid.empty() ? nullptr : Get(aGuid);
    if (!resource) return answer("", nullptr);
    // Without `aKeepLoaded` the cache is passed over, even if it holds the content, and the file
    // is read again.
    if (const auto loaded = aCache.find(aGuid); aKeepLoaded && loaded != aCache.end()) {
        return answer(aGuid, loaded->second);
    }
    const std::string path = FindFile(*resource);
    if (path.empty()) {
        Log::Note("Resource [" + resource->name + "] can't be loaded, file is missing!", aGuid);
        return answer("", nullptr);
    }
    // This runs on a later frame. The cache is a member of this handler, and `aKind` views a
    // string literal, so both are still valid then.
    aLoads.Load(
        aOwner, path, [&aCache, answer, aKind, aGuid, aKeepLoaded, path](std::shared_ptr<Content> content) {
            if (!content) {
                const std::string address = "file://" + path;
                Log::Note(
                    std::string(aKind) + " from path [" + address + "] can't be loaded, file is missing!",
                    aGuid);
                return answer("", nullptr);
            }
            // The cache takes its share before the next line moves the content away. An entry that
            // is already there stays.
            if (aKeepLoaded) aCache.try_emplace(aGuid, content);
            answer(aGuid, std::move(content));
        });
}

void ResourceHandler::LoadImage(const Subscriber& aOwner, const std::string& aGuid, TextureCallback aCallback,
                                bool aKeepLoaded) {
    // Marked before the load starts, since `ReadImage` looks the picture up by this same path to
    // decide whether it may wait.
    if (const auto* resource = Find(aGuid); resource && !aKeepLoaded)
        mUrgentImages.insert(FindFile(*resource));
    Load(aOwner, "Image", mLoadedImages, mImageLoads, aGuid, aCallback, aKeepLoaded);
}

void ResourceHandler::LoadAudio(const Subscriber& aOwner, const std::string& aGuid, ClipCallback aCallback,
                                bool aKeepLoaded) {
    Load(aOwner, "AudioClip", mLoadedClips, mClipLoads, aGuid, aCallback, aKeepLoaded);
}

void ResourceHandler::ReadImage(const Subscriber& aOwner, const std::string& aPath,
                                SharedLoads<Texture>::Answer aAnswer) {
    // The owner is `mImageLoads`, which passes itself, so the reference still holds when a waiting
    // read runs.
    const auto read = [&aOwner, aPath, aAnswer] { OutsidePictures::Load(aOwner, aPath, aAnswer); };
    if (!mIsTurningPage) return read();
    OutsidePictures::LoadWhole(aOwner, aPath, [this, read, aPath, aAnswer](std::shared_ptr<Texture> texture) {
        if (texture) return aAnswer(std::move(texture));
        if (mUrgentImages.contains(aPath)) return read();
        mWaitingImages.push_back(read);
        // The turn may have ended while the picture was being read. `EndPageTurn` has then already
        // run, and nothing else would start this read.
        if (!mIsTurningPage) StartRoutine(ReadWaitingImages());
    });
}

void ResourceHandler::BeginPageTurn() {
    mIsTurningPage = true;
    // Marks from before this turn no longer let a picture skip the wait.
    mUrgentImages.clear();
}

void ResourceHandler::EndPageTurn() {
    mIsTurningPage = false;
    if (!mWaitingImages.empty()) StartRoutine(ReadWaitingImages());
}

Routine ResourceHandler::ReadWaitingImages() {
    UnloadResources();
    co_await NextFrame();  // what was destroyed keeps its memory until then
    // Takes the list out in one step. The routine may have been started more than once, and a
    // later run then finds nothing to read twice.
    for (const auto& read : std::exchange(mWaitingImages, {})) read();
}

void ResourceHandler::SaveMemory() {
    std::size_t bytes = 0;
    for (const auto& [guid, texture] : mLoadedImages) {
        // Widened before multiplying, so that the product of a large picture doesn't overflow an
        // int. 1000 x 500 pixels count as 2000000 bytes.
        bytes += std::size_t(4) * std::size_t(texture->GetWidth()) * std::size_t(texture->GetHeight());
    }
    if (bytes > mostImageBytes) UnloadResources();
}

void ResourceHandler::UnloadResources() {
    const auto needed = FindNeededGuids();
    const auto isUnneeded = [&](const auto& entry) {
        return std::find(needed.begin(), needed.end(), entry.first) == needed.end();
    };
    // Drops only the cache's share; a texture that someone else still holds lives on.
    std::erase_if(mLoadedImages, isUnneeded);
    std::erase_if(mLoadedClips, isUnneeded);
}
