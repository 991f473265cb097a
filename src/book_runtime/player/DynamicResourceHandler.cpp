/*
 * Loads a set of pictures and sounds and reports when the whole set is done. LoadAll starts each
 * resource, which looks up its guid in the ResourceHandler, keeps the content that its callback
 * receives and raises OnLoaded. The handler listens to each of them and raises OnAllLoaded once
 * none is left unloaded.
 */
#include "book_runtime/player/DynamicResourceHandler.h"

#include <algorithm>

#include "book_runtime/player/ResourceHandler.h"

void DynamicResource::Load() {
    loaded = false;
    ResourceHandler* store = ResourceHandler::Instance.Get();
    resource = store ? store->Get(guid) : nullptr;
    if (resource && resource->GetType() == ResourceType::Image) {
        const auto answer = [this](const std::string&, std::shared_ptr<Texture> content) {
            texture = std::move(content);
            Finish();
        };
        store->LoadImage(*this, guid, answer, true);
    } else if (resource && resource->GetType() == ResourceType::AudioClip) {
        const auto answer = [this](const std::string&, std::shared_ptr<AudioClip> content) {
            audioClip = std::move(content);
            Finish();
        };
        store->LoadAudio(*this, guid, answer, true);
    } else {
        // An unknown guid, another type or a missing store finishes at once, so that the handler
        // doesn't wait for an answer that can't come.
        Finish();
    }
}

void DynamicResource::Finish() {
    // Must be set before the event, because the handler checks this flag in response; otherwise
    // the last resource would still look unloaded.
    loaded = true;
    OnLoaded();
}

void DynamicResourceHandler::AddResourceToLoad(const std::string& aGuid) {
    if (aGuid.empty() || Find(aGuid)) return;
    // Held by pointer so that a resource keeps its address when the vector grows; its callbacks
    // capture that address.
    auto& resource = resources.emplace_back(std::make_unique<DynamicResource>(aGuid));
    resource->OnLoaded.Add(this, &DynamicResourceHandler::OnResourceLoaded);
}

void DynamicResourceHandler::LoadAll() {
    // With an empty list no resource would ever report, so the check is called directly and raises
    // OnAllLoaded.
    if (resources.empty()) return OnResourceLoaded();
    // Answers can come inside this loop, so a listener must not add resources then: a growing
    // vector would invalidate the loop.
    for (const auto& resource : resources) resource->Load();
}

void DynamicResourceHandler::OnResourceLoaded() {
    if (std::all_of(resources.begin(), resources.end(),
                    [](const auto& resource) { return resource->loaded; })) {
        OnAllLoaded();
    }
}

const DynamicResource* DynamicResourceHandler::Find(std::string_view aGuid) const {
    const auto found = std::find_if(resources.begin(), resources.end(),
                                    [&](const auto& resource) { return resource->guid == aGuid; });
    return found == resources.end() ? nullptr : found->get();
}

std::shared_ptr<Texture> DynamicResourceHandler::GetTexture(std::string_view aGuid) const {
    const DynamicResource* resource = Find(aGuid);
    return resource ? resource->texture : nullptr;
}

std::shared_ptr<AudioClip> DynamicResourceHandler::GetAudioClip(std::string_view aGuid) const {
    const DynamicResource* resource = Find(aGuid);
    return resource ? resource->audioClip : nullptr;
}

std::vector<std::string> DynamicResourceHandler::GetResourceList() const {
    std::vector<std::string> guids;
    for (const auto& resource : resources) guids.push_back(resource->guid);
    return guids;
}
