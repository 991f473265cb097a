#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "book_runtime/game_base/GameType.h"
#include "book_runtime/text/FontData.h"
#include "draw/Sprite.h"
#include "scene/Component.h"
#include "scene/Template.h"

// What the book runtime builds pages from: templates, fonts, sizes and delays. The values stand in a scene
// file, and the object that carries them installs them when it is created.
class Config : public Component {
public:
    struct Game {
        std::string id;
        GameType mType = {};
        Template mPrefab;

        std::string GetID() const;  // the name of the kind in lower case
        void Describe(Fields& fields);
    };

    static inline Ref<Config> Instance;

    void Describe(Fields& fields) override;
    void CreateInstance();
    std::string GetVersion() const;

    Template GetLayerPrefab(int aType) const;
    std::vector<Game> GetGamePrefabs() const { return mGamePrefabs; }
    Template GetGamePrefab(GameType aType) const;
    Template GetGamePrefab(std::string_view aId) const;
    std::shared_ptr<Sprite> GetTextBackground(int aIndex) const;  // from 1

    std::shared_ptr<Font> GetFont(int aIndex) const;
    std::shared_ptr<Font> GetFont(std::string_view aId) const;
    int GetFontIndex(std::string_view aId) const;
    const FontData* GetFontData(int aIndex) const;
    const FontData* GetFontData(std::string_view aId) const;
    std::shared_ptr<Font> GetDefaultFont() const;
    std::vector<FontData> GetAllFontData() const;

    // The book layout is this wide, and at least this high, in layout units.
    float mDefaultWidth = 2048;
    float mMinHeight = 1152;
    std::string mDate = "20200202";
    bool mLowQuality = false;
    bool mHideTextLayers = false;
    std::string mChangeListFile;
    std::string mChangeList;
    std::vector<Template> mLayerPrefabs;  // by Layer::LayerType
    std::vector<Game> mGamePrefabs;
    Template mAudioPrefab;
    std::shared_ptr<Font> mDefaultFont;
    std::vector<FontData> mFonts;
    std::vector<std::shared_ptr<Sprite>> mTextBackgrounds;
    float mPageEndDelay = 3;
    float mGameEndDelay = 1.5f;
    float mGameInfoCloseDelay = 3;

protected:
    void OnCreate() override { CreateInstance(); }
};
