/*
 * Loads the game and builds its boards. ReadData parses and trims the data, GetResourcesToLoad
 * names the pictures and sounds, CreateDynamicContent puts what was loaded into the data and the
 * sound effects, and CreateRounds deals the sentences and makes a board for each. They share
 * mData, which must be filled before resources are asked for; without it the result counts no
 * words and there are no rounds.
 */
#include "games/unjumble/UnjumbleSentences.h"

#include "base/Palette.h"
#include "book_runtime/game_base/GamePlayResult.h"
#include "book_runtime/player/AudioEffect.h"
#include "games/common/GameData.h"
#include "games/unjumble/UnjumbleSentence.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(UnjumbleSentences);

namespace {

constexpr std::size_t mostWordsOfSentence = 100;

}  // namespace

void UnjumbleSentences::Describe(Fields& fields) {
    BoardGame::Describe(fields);
    fields("sentenceTemplate", sentencePrefab)("wordTemplate", wordPrefab)("dragSound", soundDragStartEffect)(
        "solvedSound", soundSuccessEffect);
}

std::shared_ptr<GamePlayResult> UnjumbleSentences::GetGamePlayResult() const {
    return CreateResult<UnjumbleSentencesResult>(mData ? mData->AllWordsToCount() : 0);
}

bool UnjumbleSentences::ReadData(const std::string& aJson) {
    mData = ReadGameData<Data>(aJson);
    if (!mData) return false;
    LimitGameList(mData->sentences, "sentences");
    const auto isTooLong = [](const Data::Sentence& sentence) {
        return sentence.Words().size() > mostWordsOfSentence;
    };
    // Sentences of 101 words or more are dropped and logged, and the game goes on with the rest,
    // so reading still succeeds.
    if (std::erase_if(mData->sentences, isTooLong) > 0) LogError("game data: too many words");
    return true;
}

std::vector<std::string> UnjumbleSentences::GetResourcesToLoad() const {
    const Data& data = *mData;
    return {
        data.correctTextBg.resource, data.linePatternImgRes, data.textBg.resource, data.soundDragEndCorrect,
        data.soundDragEndIncorrect,  data.soundDragStart,    data.soundStart,      data.soundSuccess};
}

void UnjumbleSentences::CreateDynamicContent(const DynamicResourceHandler& aResources) {
    mData->textBg.Load(aResources);
    mData->correctTextBg.Load(aResources);
    mData->textBg.SuitText(mData->textColor);
    mData->correctTextBg.SuitText(mData->correctTextColor);
    // Fixed words stand on the board itself.
    const bool isBoardLight = !aResources.GetTexture(mData->bg.resource) && IsLight(mData->bg.color);
    // Light text would be lost on a light board, so ink replaces it if the palette has that
    // colour. A board with a picture is left alone, since only the plain colour is judged.
    if (isBoardLight && IsLight(mData->fixedTextColor)) {
        mData->fixedTextColor = Palette::Find("ink").value_or(mData->fixedTextColor);
    }
    mData->linePatternImgSprite = LoadTextureToSprite(aResources.GetTexture(mData->linePatternImgRes));
    const auto load = [&](const std::string& guid, const Ref<AudioEffect>& effect) {
        LoadClipToEffect(aResources.GetAudioClip(guid), effect.Get());
    };
    load(mData->soundDragEndCorrect, soundDragEndCorrectEffect);
    load(mData->soundDragEndIncorrect, soundDragEndIncorrectEffect);
    load(mData->soundDragStart, soundDragStartEffect);
    load(mData->soundStart, soundStartEffect);
    load(mData->soundSuccess, soundSuccessEffect);
}

std::vector<Ref<BoardRound>> UnjumbleSentences::CreateRounds() {
    std::vector<Ref<BoardRound>> rounds;
    if (!mData || !sentencePrefab || !wordPrefab) return rounds;
    // Works on a copy: the deal goes to the board, and the sentences in mData stay undealt.
    // JumbleWords has to come before Init, whose tiles read the dealt words.
    for (Data::Sentence sentence : mData->sentences) {
        sentence.JumbleWords();
        auto* board = SceneObject::Copy(sentencePrefab, &GetObject()).Get<UnjumbleSentence>();
        board->Init(*this, std::move(sentence), wordPrefab);
        board->GetObject().SetActive(false);
        rounds.emplace_back(board);
    }
    return rounds;
}
