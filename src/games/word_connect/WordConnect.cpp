/*
 * Turns the game's JSON into rounds ready to play. ReadData fills mData; the guids from
 * GetResourcesToLoad name the pictures that CreateDynamicContent then takes from the loaded
 * resources, and CreateRounds copies the template once per round. The resource steps read mData
 * unchecked, so they need a successful ReadData before them.
 */
#include "games/word_connect/WordConnect.h"

#include "book_runtime/game_base/GamePlayResult.h"
#include "book_runtime/player/AudioEffect.h"
#include "games/common/GameData.h"
#include "games/word_connect/WordConnectRound.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(WordConnect);

void WordConnect::Describe(Fields& fields) {
    BoardGame::Describe(fields);
    fields("roundTemplate", roundPrefab)("shuffleSound", soundShuffleEffect)(
        "buttonSound", soundButtonEffect)("zoomSound", soundZoomEffect);
}

std::shared_ptr<GamePlayResult> WordConnect::GetGamePlayResult() const {
    return CreateResult<WordConnectResult>(GetRoundCount());
}

bool WordConnect::ReadData(const std::string& aJson) {
    mData = ReadGameData<Data>(aJson);
    if (mData) LimitGameList(mData->rounds, "rounds");
    return mData.has_value();
}

std::vector<std::string> WordConnect::GetResourcesToLoad() const {
    std::vector<std::string> guids;
    for (const GamePicture* picture :
         {&mData->clueBg, &mData->apLetterBg, &mData->apiLetterBg, &mData->cpBg, &mData->cplBg}) {
        guids.push_back(picture->resource);
    }
    // May add empty or repeated guids; both are sorted out when the sprites are made.
    for (const Data::Round& round : mData->rounds) guids.push_back(round.clueImgRes);
    return guids;
}

void WordConnect::CreateDynamicContent(const DynamicResourceHandler& aResources) {
    for (GamePicture* picture :
         {&mData->clueBg, &mData->apLetterBg, &mData->apiLetterBg, &mData->cpBg, &mData->cplBg}) {
        picture->Load(aResources);
    }
    mData->SuitTexts();
    for (const Data::Round& round : mData->rounds) {
        // Rounds with the same clue picture share one sprite.
        if (round.clueImgRes.empty() || clueImgSprites.contains(round.clueImgRes)) continue;
        clueImgSprites[round.clueImgRes] = LoadTextureToSprite(aResources.GetTexture(round.clueImgRes));
    }
}

std::shared_ptr<Sprite> WordConnect::GetClueImgSprite(const std::string& aGuid) const {
    const auto found = clueImgSprites.find(aGuid);
    return found == clueImgSprites.end() ? nullptr : found->second;
}

std::vector<Ref<BoardRound>> WordConnect::CreateRounds() {
    std::vector<Ref<BoardRound>> rounds;
    if (!mData || !roundPrefab) return rounds;
    for (const Data::Round& data : mData->rounds) {
        SceneObject& object = SceneObject::Copy(roundPrefab, &GetObject());
        // Rounds start out hidden, and are inactive already while Init runs.
        object.SetActive(false);
        auto* round = object.Get<WordConnectRound>();
        round->Init(*this, data);
        rounds.emplace_back(round);
    }
    return rounds;
}
