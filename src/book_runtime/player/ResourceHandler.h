#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "book_runtime/document/ResourcesDocument.h"
#include "book_runtime/player/SharedLoads.h"
#include "draw/Texture.h"
#include "media/AudioClip.h"
#include "scene/Component.h"

// The open book's media: finds files by guid, loads them without blocking the frame, keeps them until they
// are unloaded. A path that leaves the book's folder counts as a missing file.
class ResourceHandler : public Component {
public:
    using TextureCallback = std::function<void(const std::string& guid, std::shared_ptr<Texture>)>;
    using ClipCallback = std::function<void(const std::string& guid, std::shared_ptr<AudioClip>)>;

    static inline Ref<ResourceHandler> Instance;

    ResourceHandler();

    void Set(const std::string& aDirectory, std::shared_ptr<Xml::Resources> aResources, bool aEditor);
    void Reset();

    Xml::Resource* Get(std::string_view aGuid) const;
    std::string GetFilePath(std::string_view aGuid) const;
    bool Exists(std::string_view aGuid) const;
    std::vector<std::shared_ptr<Xml::Resource>> GetByType(ResourceType aType) const;
    const std::shared_ptr<Xml::Resources>& GetXml() const { return mXml; }
    bool HasResources() const { return mXml != nullptr; }
    bool IsAlreadyLoaded(std::string_view aGuid) const;
    float GetSize() const;
    float GetSizeByType(ResourceType aType) const;

    // Answered exactly once, with the guid "" and no content when there is none: cached content, unknown
    // guids and missing files inside the call, everything read from disk on a later frame. Dropped when
    // `aOwner` is gone.
    void LoadImage(const Subscriber& aOwner, const std::string& aGuid, TextureCallback aCallback,
                   bool aKeepLoaded);
    void LoadAudio(const Subscriber& aOwner, const std::string& aGuid, ClipCallback aCallback,
                   bool aKeepLoaded);
    // Drops what the page on show doesn't need.
    void UnloadResources();
    // The same once the pictures take up more than a page does. When a new page is on show.
    void SaveMemory();

    // While a page makes way for the next, pictures wait for its memory rather than being scaled down or left
    // out. Those that are loaded without being kept don't wait: the loading screen shows them during the
    // turn.
    void BeginPageTurn();
    void EndPageTurn();  // the old page has gone

    // Editing: the player itself doesn't.
    void Add(std::shared_ptr<Xml::Resource> aResource);
    void Remove(std::string_view aGuid) { Remove(Get(aGuid)); }
    void Remove(const Xml::Resource* aResource);  // with its file
    void Rename(std::string_view aGuid, const std::string& aName);
    void Replace(const std::string& aGuid, const std::string& aSourcePath, bool aKeepName);
    bool ShouldReloadResource(ResourceType aType, std::string_view aGuid) const;
    void ReloadResource(const std::string& aGuid);
    void ValidateResources();
    void ClearResourcePath(Xml::Resource& aResource, std::string_view aText);
    Event<std::string> EventResourceChanged;

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    template <class Content>
    using Cache = std::map<std::string, std::shared_ptr<Content>, std::less<>>;

    Xml::Resource* Find(std::string_view aGuid) const;
    void ReadImage(const Subscriber& aOwner, const std::string& aPath, SharedLoads<Texture>::Answer aAnswer);
    Routine ReadWaitingImages();
    std::string GetPath(const Xml::Resource& aResource) const;   // "" when it leads out of the folder
    std::string FindFile(const Xml::Resource& aResource) const;  // "" when it doesn't exist
    template <class Content>
    void Load(const Subscriber& aOwner, std::string_view aKind, Cache<Content>& aCache,
              SharedLoads<Content>& aLoads, const std::string& aGuid,
              const std::function<void(const std::string&, std::shared_ptr<Content>)>& aCallback,
              bool aKeepLoaded);

    bool mIsEditor = false;
    std::shared_ptr<Xml::Resources> mXml;
    std::string mDirectory;
    Cache<Texture> mLoadedImages;
    Cache<AudioClip> mLoadedClips;
    SharedLoads<Texture> mImageLoads;
    bool mIsTurningPage = false;
    std::set<std::string> mUrgentImages;
    std::vector<std::function<void()>> mWaitingImages;
    SharedLoads<AudioClip> mClipLoads;
};
