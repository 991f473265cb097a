#pragma once

#include <string>
#include <vector>

#include "book_runtime/game_base/Game.h"

class AudioEffect;
class Layer;

// A pile of photos to look through: a touch takes one away, and after the last one all are back. There is
// nothing to win.
class PhotoAlbum : public Game {
public:
    struct Data {
        std::vector<std::string> items;
        bool useorder = false;  // one photo after the other
        std::string layertoggle;
        std::string effecttoggle;
        std::string effectphoto;

        void Describe(Fields& fields);
    };

    void Load(Page* aPage, const std::string& aData, const std::string& aTypeId) override;
    void Reset() override {}  // an album that has ended stays so
    void Play() override;
    void Stop() override;
    void GameOver(bool aVictory) override;
    std::shared_ptr<GamePlayResult> GetGamePlayResult() const override;

    void EnableAlbum(bool aEnable);

private:
    void OnToggleAlbumPressed(Layer*);
    void OnPhotoPressed(Layer* aLayer);
    void EnablePhotos();
    bool IsTakeable(const Layer* aPhoto) const;

    Data mData;
    bool mIsEnabled = false;
    Ref<Layer> mLayerToggle;
    std::vector<Ref<Layer>> mItems;
    std::vector<Ref<Layer>> mItemsPressed;
    Ref<AudioEffect> mEffectToggle;
    Ref<AudioEffect> mEffectPhoto;
};
