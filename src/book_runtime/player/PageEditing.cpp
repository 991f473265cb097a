/*
 * Changes the page's record and the objects built from it together, so that both describe the same
 * page. Removals search from the end of the object list, and a change to the game loads it again
 * from the type and data in the record.
 */
#include "base/Logging.h"
#include "base/Numbers.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/Page.h"
#include "scene/SceneObject.h"

namespace {

// Destroys and takes out the last object with that guid.
template <class T>
void RemoveLast(std::vector<Ref<T>>& objects, std::string_view guid) {
    const auto found = std::find_if(objects.rbegin(), objects.rend(),
                                    [&](auto& object) { return object && object->GetGuid() == guid; });
    if (found == objects.rend()) return;
    (*found)->GetObject().Destroy();
    // `found.base()` would point one past the match, hence the extra step: for a match at index 1
    // of 3, it gives index 2, and `std::next(found).base()` gives index 1.
    objects.erase(std::next(found).base());
}

}  // namespace

void Page::RemoveLayer(std::string_view aGuid) {
    if (aGuid.empty()) return;
    Xml::RemoveLastByGuid(mData->layers, aGuid);
    RemoveLast(mLayers, aGuid);
}

void Page::OnResourceDeleted(const std::string& aGuid) {
    // Loops over a copy, which stays valid if a layer's reaction changes `mLayers`.
    for (const auto& layer : std::vector(mLayers)) {
        if (layer) layer->ClearResource(aGuid);
    }
}

void Page::ResetLayerTransforms() {
    for (const auto& layer : std::vector(mLayers)) {
        if (layer) layer->ResetTransform();
    }
}

// The new object is built from the same record that the page's data now holds, so the two share
// it.
AudioEffect* Page::AddAudioEffect(const std::string& aResourceGuid, const std::string& aGuid) {
    const auto data = std::make_shared<Xml::AudioEffect>();
    data->resource = aResourceGuid;
    if (!aGuid.empty()) data->guid = aGuid;
    mData->effects.push_back(data);
    return LoadEffect(data, -1);
}

void Page::RemoveAudioEffect(std::string_view aGuid) {
    RemoveLast(mAudioEffects, aGuid);
    Xml::RemoveLastByGuid(mData->effects, aGuid);
}

void Page::SetNarration(const std::string& aGuid) {
    mData->narration = aGuid;
    // Must be set before `HasNarration` is asked and the sound's length is read. Without a
    // narration the page keeps the length it had.
    mAudioNarration = GetAudioEffect(aGuid);
    if (HasNarration()) SetLength(mAudioNarration->GetLength());
    EventNarrationChanged();
}

void Page::SetLength(float aLength) {
    mData->length = aLength;
    LogInfo("New length: " + Numbers::ToText(aLength));
}

void Page::SetGameType(const std::string& aType) {
    mData->gametype = aType;
    LoadGame(aType, std::string(mData->gamedata));
}

void Page::SetGameData(const std::string& aData) {
    mData->gamedata = aData;
    LoadGame(std::string(mData->gametype), aData);
}
