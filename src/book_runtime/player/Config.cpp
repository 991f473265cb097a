/*
 * Names the fields that a scene file fills in and answers lookups on them: templates by layer
 * number or kind of game, and text backgrounds by index. CreateInstance publishes the object as
 * Config::Instance and hands the fonts to AdditionalFontConfig, to which the font getters forward,
 * so it has to run before they are used. A template or background that isn't found comes back
 * empty or null.
 */
#include "book_runtime/player/Config.h"

#include <cctype>

#include "base/Folders.h"
#include "book_runtime/game_base/Game.h"
#include "book_runtime/text/AdditionalFontConfig.h"
#include "program/ProgramVersion.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(Config);

void FontData::Describe(Fields& fields) {
    fields("id", mID)("name", mName)("font", mFontAsset)("highlightSpacing", mHighlightSpacing);
}

void Config::Game::Describe(Fields& fields) { fields("id", id)("type", mType)("template", mPrefab); }

// Works from mType and doesn't use the id field. A value outside the table of names gives "none";
// a negative one does too, as the cast makes it very large.
std::string Config::Game::GetID() const {
    const auto index = static_cast<std::size_t>(mType);
    std::string name = index < EnumNames<GameType>::names.size() ? EnumNames<GameType>::names[index] : "none";
    // The cast to unsigned char is needed because std::tolower is undefined for negative values
    // other than EOF.
    for (char& letter : name) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return name;
}

void Config::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("defaultWidth", mDefaultWidth)("minHeight", mMinHeight)("date", mDate)("lowQuality", mLowQuality)(
        "hideTextLayers", mHideTextLayers)("changeListFile", mChangeListFile)(
        "layerTemplates", mLayerPrefabs)("gameTemplates", mGamePrefabs)("audioTemplate", mAudioPrefab)(
        "defaultFont", mDefaultFont)("fonts", mFonts)("textBackgrounds", mTextBackgrounds)(
        "pageEndDelay", mPageEndDelay)("gameEndDelay", mGameEndDelay)("gameInfoCloseDelay",
                                                                      mGameInfoCloseDelay);
    fields.Value("version", &Config::GetVersion);
}

void Config::CreateInstance() {
    Instance = this;
    AdditionalFontConfig::CreateInstance(mDefaultFont, mFonts);
    // A file that can't be read leaves the change list empty instead of stopping the start.
    if (!mChangeListFile.empty()) mChangeList = Folders::ReadAsset(mChangeListFile).value_or("");
}

std::string Config::GetVersion() const { return std::string(programVersion) + " (" + mDate + ")"; }

Template Config::GetLayerPrefab(int aType) const {
    // The range is checked before the cast, which would turn -1 into a huge index. With five
    // templates, 0 to 4 are valid.
    return aType >= 0 && aType < std::ssize(mLayerPrefabs) ? mLayerPrefabs[static_cast<std::size_t>(aType)]
                                                           : Template();
}

Template Config::GetGamePrefab(GameType aType) const {
    // If two entries have the same kind, the first one wins.
    const auto found = std::find_if(mGamePrefabs.begin(), mGamePrefabs.end(),
                                    [&](const Game& game) { return game.mType == aType; });
    return found == mGamePrefabs.end() ? Template() : found->mPrefab;
}

Template Config::GetGamePrefab(std::string_view aId) const {
    const auto found = std::find_if(mGamePrefabs.begin(), mGamePrefabs.end(), [&](const Game& game) {
        // The leading colons pick the global Game class, since Game alone means Config::Game here.
        // The test for an empty second id keeps an empty aId from matching a kind that has none.
        // The comparison respects case, so the name has to arrive in lower case.
        const auto secondId = ::Game::GetSecondId(game.mType);
        return game.GetID() == aId || (!secondId.empty() && secondId == aId);
    });
    return found == mGamePrefabs.end() ? Template() : found->mPrefab;
}

std::shared_ptr<Sprite> Config::GetTextBackground(int aIndex) const {
    // Counts from 1: with three backgrounds, 1 to 3 become positions 0 to 2, while 0 and 4 give
    // null.
    const bool isListed = aIndex >= 1 && aIndex <= std::ssize(mTextBackgrounds);
    return isListed ? mTextBackgrounds[static_cast<std::size_t>(aIndex) - 1] : nullptr;
}

std::shared_ptr<Font> Config::GetFont(int aIndex) const {
    return AdditionalFontConfig::GetInstance().GetFont(aIndex);
}
std::shared_ptr<Font> Config::GetFont(std::string_view aId) const {
    return AdditionalFontConfig::GetInstance().GetFont(aId);
}
int Config::GetFontIndex(std::string_view aId) const {
    return AdditionalFontConfig::GetInstance().GetFontIndex(aId);
}
const FontData* Config::GetFontData(int aIndex) const {
    return AdditionalFontConfig::GetInstance().GetFontData(aIndex);
}
const FontData* Config::GetFontData(std::string_view aId) const {
    return AdditionalFontConfig::GetInstance().GetFontData(aId);
}
std::shared_ptr<Font> Config::GetDefaultFont() const {
    return AdditionalFontConfig::GetInstance().GetDefaultFont();
}
std::vector<FontData> Config::GetAllFontData() const {
    return AdditionalFontConfig::GetInstance().GetAllFontData();
}
