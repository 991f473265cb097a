#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Event.h"
#include "draw/Texture.h"
#include "media/AudioClip.h"

namespace Xml {
struct Resource;
}

// A picture or sound that a game loads for itself.
class DynamicResource : public Subscriber {
public:
    explicit DynamicResource(std::string aGuid) : guid(std::move(aGuid)) {}

    void Load();

    const std::string guid;
    Xml::Resource* resource = nullptr;
    bool loaded = false;  // also when there is nothing to load, or it can't be read
    std::shared_ptr<Texture> texture;
    std::shared_ptr<AudioClip> audioClip;
    Event<> OnLoaded;

private:
    void Finish();
};

// The pictures and sounds that a game shows besides its page's layers. Add them, load them all, wait for
// `OnAllLoaded`, which may come inside `LoadAll`.
class DynamicResourceHandler : public Subscriber {
public:
    void AddResourceToLoad(const std::string& aGuid);  // each only once
    void LoadAll();
    Event<> OnAllLoaded;

    std::shared_ptr<Texture> GetTexture(std::string_view aGuid) const;
    std::shared_ptr<AudioClip> GetAudioClip(std::string_view aGuid) const;
    std::vector<std::string> GetResourceList() const;

private:
    void OnResourceLoaded();
    const DynamicResource* Find(std::string_view aGuid) const;

    std::vector<std::unique_ptr<DynamicResource>> resources;
};
