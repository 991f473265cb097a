/*
 * Builds a page from its record and takes it through loading and unloading. Load copies templates
 * for the layers, effects and game, and each of these then loads by itself; IsLoadingFinished asks
 * them all, and OnLoaded makes the page ready and connects highlighting and narration. Reset and
 * Leave share Unload, which puts the layers, effects and clock back to their start. The lookups
 * search the same lists and pass over references that have become empty.
 */
#include "book_runtime/player/Page.h"

#include "base/Logging.h"
#include "book_runtime/game_base/Game.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/Book.h"
#include "book_runtime/player/Config.h"
#include "book_runtime/player/Track.h"
#include "book_runtime/text/TextLayer.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(Page);

Page::Page() = default;
Page::~Page() = default;

void Page::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("layerRoot", mLayerRoot)("audioRoot", mAudioRoot)("canSkip", mCanSkip);
    fields.Value("guid", &Page::GetGuid)
        .Value("isLoaded", &Page::IsLoaded)
        .Value("isPlaying", &Page::IsPlaying)
        .Value("isPaused", &Page::IsPaused)
        .Value("time", &Page::GetTime)
        .Value("length", &Page::GetLength)
        .Value("hasGame", &Page::HasGame)
        .Operation("JumpToTime", &Page::JumpToTime)
        .Operation("EnableNarration", &Page::EnableNarration)
        .Operation("EnableHiglighting", &Page::EnableHiglighting)
        .Operation("EnableWordTooltip", &Page::EnableWordTooltip)
        .Operation("SetTextType", &Page::SetTextType);
}

// Loading

void Page::Load(std::shared_ptr<Xml::Page> aData, const std::string& aCurrentBookId, int aPageNumber) {
    // A page that is already loaded ignores the arguments and only repeats the last step, so its
    // listeners still get their event.
    if (mIsLoaded) return OnLoaded();
    mCurrentBookId = aCurrentBookId;
    mPageNumber = aPageNumber;
    Load(std::move(aData));
}

void Page::Load(std::shared_ptr<Xml::Page> aData) {
    mData = std::move(aData);
    mIsLoading = true;
    for (const auto& layer : mData->layers) LoadLayer(layer);
    for (const auto& effect : mData->effects) LoadEffect(effect, -1);
    // Needs the layers built above, since it matches them with the record's entries.
    RefreshLayerOrder();
    for (const auto& track : mData->tracks) LoadTrack(track, -1);
    if (!mData->gametype.empty()) LoadGame(mData->gametype, mData->gamedata);
    EventPageLoadStart();
}

Layer* Page::LoadLayer(std::shared_ptr<Xml::Layer> aData) {
    Layer* layer = BuildLayer(std::move(aData));
    if (layer) mLayers.emplace_back(layer);
    return layer;
}

// Puts the new layer first, where LoadLayer puts it last. The next RefreshLayerOrder keeps it only
// if the record lists its data too.
Layer* Page::CreateLayer(std::shared_ptr<Xml::Layer> aData) {
    Layer* layer = BuildLayer(std::move(aData));
    if (layer) mLayers.insert(mLayers.begin(), layer);
    return layer;
}

Layer* Page::BuildLayer(std::shared_ptr<Xml::Layer> aData) {
    const Template source = Config::Instance ? Config::Instance->GetLayerPrefab(aData->type) : Template();
    // The template itself is tested, so a wrong one leaves no half-built copy in the scene. The
    // layer is then left out and the rest of the page still loads.
    if (!source || !source->Get<Layer>()) {
        LogError("Page: no template for layer " + aData->name + " of type " + std::to_string(aData->type));
        return nullptr;
    }
    Layer* layer = SceneObject::Copy(source, mLayerRoot.Get()).Get<Layer>();
    layer->Load(this, std::move(aData));
    return layer;
}

AudioEffect* Page::LoadEffect(std::shared_ptr<Xml::AudioEffect> aData, int aIndex) {
    if (!Config::Instance || !Config::Instance->mAudioPrefab) return nullptr;
    const auto known = std::find_if(mAudioEffects.begin(), mAudioEffects.end(),
                                    [&](auto& effect) { return effect && effect->GetGuid() == aData->guid; });
    // One effect serves each guid: a second request gets the existing one, and its index is
    // ignored.
    if (known != mAudioEffects.end()) return known->Get();

    auto* effect = SceneObject::Copy(Config::Instance->mAudioPrefab, mAudioRoot.Get()).Get<AudioEffect>();
    effect->Load(std::move(aData));
    // A negative index appends. Any other must not exceed the size of the list; 0 puts the effect
    // first.
    mAudioEffects.insert(aIndex < 0 ? mAudioEffects.end() : mAudioEffects.begin() + aIndex, effect);
    return effect;
}

void Page::LoadGame(const std::string& aType, const std::string& aData) {
    // A page has one game at most, so the former one goes first. If the new type has no template,
    // the page is left without a game.
    if (mGame) mGame->GetObject().Destroy();
    mGame = nullptr;
    const Template source = Config::Instance ? Config::Instance->GetGamePrefab(aType) : Template();
    if (!source) return;
    mGame = SceneObject::Copy(source, &GetObject()).Get<Game>();
    mGame->Load(this, aData, aType);
    // A page with a game has no narration of its own. The record is shared, so its other holders
    // see this change too.
    mData->narration.clear();
}

// Layers finish loading in any order, and actions move them; the record has the order that holds.
void Page::RefreshLayerOrder() {
    // Rebuilds the list in the record's order. A layer that the record doesn't list drops out of
    // mLayers, though its object isn't destroyed here.
    std::vector<Ref<Layer>> ordered;
    for (const auto& data : mData->layers) {
        const auto layer = std::find_if(mLayers.begin(), mLayers.end(),
                                        [&](auto& each) { return each && each->GetData() == data; });
        // An entry without a layer leaves no gap: if the second of three is missing, the others
        // get the sibling indexes 0 and 1.
        if (layer == mLayers.end()) continue;
        (*layer)->GetObject().SetSiblingIndex(ordered.size());
        ordered.push_back(*layer);
    }
    mLayers = std::move(ordered);
}

// A layer or effect that no longer exists is logged but counts as ready, as the page would
// otherwise wait for it forever. A page with no layers, effects or game is finished at once.
bool Page::IsLoadingFinished() const {
    const auto isLayerReady = [](const Ref<Layer>& layer) {
        if (!layer) LogError("Page: Layer is null! ");
        return !layer || layer->IsLoaded();
    };
    const auto isEffectReady = [](const Ref<AudioEffect>& effect) {
        if (!effect) LogError("Page: AudioEffect is null! ");
        return !effect || !effect->IsLoading();
    };
    return std::all_of(mLayers.begin(), mLayers.end(), isLayerReady) &&
           std::all_of(mAudioEffects.begin(), mAudioEffects.end(), isEffectReady) &&
           (!mGame || mGame->IsLoaded());
}

void Page::OnLoaded() {
    mIsLoading = false;
    mIsLoaded = true;
    // Walks a copy, so that a layer whose activation changes mLayers can't invalidate the loop.
    for (const auto& layer : std::vector(mLayers)) {
        if (layer) layer->SetActive(layer->IsStartActive());
    }
    for (TextLayer* text : GetTextLayers()) {
        text->SetHighlightEnabled(mCanHighlight);
        // OnLoaded can run more than once for the same page. Removing the listener first keeps it
        // from being added twice.
        text->EventHighlightChanged.Remove(this, &Page::OnTextHighlightChanged);
        text->EventHighlightChanged.Add(this, &Page::OnTextHighlightChanged);
    }
    // The narration is one of the page's effects, found by its guid; it is null if no effect
    // matches.
    if (!mGame) mAudioNarration = GetAudioEffect(mData->narration);
    ShowTextVariant();
    EventPageLoaded();
}

// Puts the page back and tells its listeners that it stopped. Leave raises no such event but
// informs the game.
void Page::Reset() {
    Unload();
    EventPageStop();
}

void Page::Leave() {
    Unload();
    if (mGame) mGame->Leave();
}

void Page::Unload() {
    mIsLoading = mIsLoaded = mIsPlaying = mIsFinished = false;
    // Has to come before the next line, which clears the elapsed time; this keeps the value of the
    // visit just ended.
    mLastElapsedTime = mElapsedTime;
    mCurrentTime = mElapsedTime = 0;
    // Copies are walked here too, in case a reset changes the lists.
    for (const auto& layer : std::vector(mLayers)) {
        if (layer) layer->Reset();
    }
    for (const auto& effect : std::vector(mAudioEffects)) {
        if (effect) effect->Reset();
    }
}

// Content

std::string Page::GetGuid() const { return mData ? mData->guid : ""; }
std::string Page::GetGameType() const { return mData ? mData->gametype : ""; }
std::string Page::GetGameData() const { return mData ? mData->gamedata : ""; }
Game* Page::GetGame() const { return mGame.Get(); }

std::vector<Layer*> Page::GetLayersByType(Layer::LayerType aType) const {
    std::vector<Layer*> layers;
    for (const auto& layer : mLayers) {
        if (layer && layer->GetType() == aType) layers.push_back(layer.Get());
    }
    return layers;
}

std::vector<Layer*> Page::GetLayersExcludeType(Layer::LayerType aType) const {
    std::vector<Layer*> layers;
    for (const auto& layer : mLayers) {
        if (layer && layer->GetType() != aType) layers.push_back(layer.Get());
    }
    return layers;
}

std::vector<TextLayer*> Page::GetTextLayers() const {
    std::vector<TextLayer*> texts;
    for (Layer* layer : GetLayersByType(Layer::LayerType::Text)) {
        // The type number alone doesn't prove the class, so a layer marked as text that isn't a
        // TextLayer is passed over.
        if (auto* text = dynamic_cast<TextLayer*>(layer)) texts.push_back(text);
    }
    return texts;
}

Layer* Page::GetLayer(std::string_view aGuid) const {
    // Without this, an empty guid would match the first layer that has none.
    if (aGuid.empty()) return nullptr;
    const auto found = std::find_if(mLayers.begin(), mLayers.end(),
                                    [&](auto& layer) { return layer && layer->GetGuid() == aGuid; });
    return found == mLayers.end() ? nullptr : found->Get();
}

int Page::GetLayerIndex(std::string_view aGuid) const {
    const Layer* layer = GetLayer(aGuid);
    // An unknown guid gives 0, the same as the first layer. Use IsExistingLayer to tell the two
    // apart.
    return layer ? static_cast<int>(std::find(mLayers.begin(), mLayers.end(), layer) - mLayers.begin()) : 0;
}

bool Page::IsExistingLayer(const Layer* aLayer) const {
    return aLayer && std::find(mLayers.begin(), mLayers.end(), aLayer) != mLayers.end();
}
bool Page::IsExistingLayer(std::string_view aGuid) const { return GetLayer(aGuid) != nullptr; }

AudioEffect* Page::GetAudioEffect(std::string_view aGuid) const {
    const auto found = std::find_if(mAudioEffects.begin(), mAudioEffects.end(),
                                    [&](auto& effect) { return effect && effect->GetGuid() == aGuid; });
    return found == mAudioEffects.end() ? nullptr : found->Get();
}

bool Page::HasNarration() const { return mAudioNarration && mAudioNarration->HasClip(); }
bool Page::IsNarrationPlaying() const { return mAudioNarration && mAudioNarration->IsPlaying(); }

std::vector<AudioEffect*> Page::GetPassingSounds() const {
    // Searches the objects below the page and not mAudioEffects, so sounds that belong to a game
    // are found as well.
    auto sounds = GetObject().GetAllBelow<AudioEffect>();
    std::erase_if(sounds, [](const AudioEffect* sound) { return !sound->IsPassing(); });
    return sounds;
}

bool Page::IsInteracting() const {
    // A paused or stopped page never counts as interacting, whatever its layers or game would
    // answer.
    if (!mIsPlaying || mIsPaused) return false;
    const bool isAnyLayer = std::any_of(mLayers.begin(), mLayers.end(),
                                        [](auto& layer) { return layer && layer->IsInteracting(); });
    return isAnyLayer || (mGame && mGame->IsInteracting());
}
