/*
 * Lets photos be taken off an album one by one and brings them all back once the last is gone.
 * Load collects the layers, Play starts with the album closed, and the toggle layer opens or
 * closes it. mItemsPressed holds the photos taken so far; IsTakeable reads it, so EnablePhotos has
 * to run after each change while playing.
 */
#include "games/photo_album/PhotoAlbum.h"

#include "book_runtime/game_base/GamePlayResult.h"
#include "book_runtime/layers/Layer.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/Page.h"
#include "games/common/GameData.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(PhotoAlbum);

void PhotoAlbum::Data::Describe(Fields& fields) {
    fields("items", items)("useorder", useorder)("layertoggle", layertoggle)("effecttoggle", effecttoggle)(
        "effectphoto", effectphoto);
}

void PhotoAlbum::Load(Page* aPage, const std::string& aData, const std::string& aTypeId) {
    Game::Load(aPage, aData, aTypeId);
    const auto data = ReadGameData<Data>(aData);
    if (!data) return;
    mData = *data;
    mLayerToggle = aPage->GetLayer(mData.layertoggle);
    if (mLayerToggle) {
        mLayerToggle->EventPressed.Add(this, &PhotoAlbum::OnToggleAlbumPressed);
        mLayerToggle->SetInteractionType(Layer::InteractType::Press);
        mLayerToggle->SetInteractionLimit(0);
        mLayerToggle->SetInteractionEnabled(true);
    }
    for (const std::string& guid : mData.items) {
        Layer* photo = aPage->GetLayer(guid);
        // A layer listed twice is added once. It can be taken only once, so a second entry would
        // keep the count of taken photos from ever reaching the number of items.
        if (!photo || std::find(mItems.begin(), mItems.end(), photo) != mItems.end()) continue;
        photo->EventPressed.Add(this, &PhotoAlbum::OnPhotoPressed);
        photo->SetInteractionType(Layer::InteractType::Press);
        photo->SetInteractionLimit(0);
        photo->SetInteractionEnabled(false);
        mItems.emplace_back(photo);
    }
    mEffectToggle = aPage->GetAudioEffect(mData.effecttoggle);
    mEffectPhoto = aPage->GetAudioEffect(mData.effectphoto);
}

void PhotoAlbum::Play() {
    Game::Play();
    EnableAlbum(false);
}

void PhotoAlbum::Stop() {
    Game::Stop();
    for (const auto& photo : mItems) photo->SetInteractionEnabled(false);
    mItemsPressed.clear();
}

void PhotoAlbum::GameOver(bool aVictory) {
    AddTouchEvent(0, 1, aVictory);
    Game::GameOver(aVictory);
}

void PhotoAlbum::EnableAlbum(bool aEnable) {
    mIsEnabled = aEnable;
    // Cleared before EnablePhotos, which decides by this list. Closing the album therefore also
    // forgets which photos were taken, and it opens complete.
    mItemsPressed.clear();
    for (const auto& photo : mItems) photo->SetActive(aEnable);
    EnablePhotos();
}

void PhotoAlbum::OnToggleAlbumPressed(Layer*) {
    EnableAlbum(!mIsEnabled);
    PlaySound(mEffectToggle);
}

void PhotoAlbum::OnPhotoPressed(Layer* aLayer) {
    if (!IsTakeable(aLayer)) return;
    aLayer->SetActive(false);
    mItemsPressed.emplace_back(aLayer);
    // After the last photo the album opens again at once with all of them, and the next pass
    // begins.
    if (mItemsPressed.size() == mItems.size()) {
        EnableAlbum(true);
    } else {
        EnablePhotos();
    }
    PlaySound(mEffectPhoto);
}

void PhotoAlbum::EnablePhotos() {
    for (const auto& photo : mItems) photo->SetInteractionEnabled(IsTakeable(photo.Get()));
}

bool PhotoAlbum::IsTakeable(const Layer* aPhoto) const {
    const bool isGone = std::find(mItemsPressed.begin(), mItemsPressed.end(), aPhoto) != mItemsPressed.end();
    // With useorder the number of photos taken is the index of the next one: after 1 of 3, only
    // mItems[1] can be taken. The index stays in range because isGone is checked first, and an
    // album photo not yet taken means that fewer are taken than there are.
    return !isGone && (!mData.useorder || mItems[mItemsPressed.size()] == aPhoto);
}

std::shared_ptr<GamePlayResult> PhotoAlbum::GetGamePlayResult() const {
    // Adds no figures of its own; it copies the base result into the type for this game.
    return std::make_shared<PhotoAlbumResult>(*Game::GetGamePlayResult());
}
