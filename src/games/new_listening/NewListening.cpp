/*
 * Runs a listening quiz: it reads and trims the rounds, names the sounds and pictures to load, and
 * builds an inactive copy of the round template for each round. ReadData has to succeed first, and
 * CreateDynamicContent has to store the loaded content before CreateRounds, which otherwise
 * returns no rounds. While playing, a round reports its answer here, where it becomes a point or a
 * wrong touch event. The rating and the result are then taken from the score.
 */
#include "games/new_listening/NewListening.h"

#include "animation/Animator.h"
#include "book_runtime/game_base/GamePlayResult.h"
#include "book_runtime/player/AudioEffect.h"
#include "games/common/GameData.h"
#include "games/new_listening/NewListeningRound.h"
#include "media/AudioSource.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(NewListening);

namespace {

constexpr std::size_t mostOptionsOfRound = 24;

}  // namespace

void NewListening::Describe(Fields& fields) {
    BoardGame::Describe(fields);
    fields("roundTemplate", mRoundPrefab)("optionTemplates", mItemPrefabs);
    fields("showSound", mSoundIntro)("hideSound", mSoundOutro);
    fields("showBothSound", mSoundIntroTypeImgText)("hideBothSound", mSoundOutroTypeImgText);
}

// Loading

bool NewListening::ReadData(const std::string& aJson) {
    mData = ReadGameData<Data>(aJson);
    if (!mData) return false;
    // Nobody could answer them.
    std::erase_if(mData->rounds, [](const Data::Round& round) { return round.options.empty(); });
    // Comes after the empty rounds are gone, so that they don't take up places within the limit.
    LimitGameList(mData->rounds, "rounds");
    for (Data::Round& round : mData->rounds) LimitGameList(round.options, "options", mostOptionsOfRound);
    return true;
}

std::vector<std::string> NewListening::GetResourcesToLoad() const {
    std::vector<std::string> guids{mData->contentBg.resource, mData->textBg.resource};
    for (const Data::Round& round : mData->rounds) {
        guids.push_back(round.soundRes);
        // Options that show text alone need no pictures, so none are requested for them.
        if (mData->Shows(Data::Type::Text)) continue;
        for (const Data::Option& option : round.options) guids.push_back(option.imgRes);
    }
    guids.insert(guids.end(),
                 {mData->soundIntro, mData->soundOutro, mData->soundCorrectAnswer, mData->soundWrongAnswer});
    return guids;
}

void NewListening::CreateDynamicContent(const DynamicResourceHandler& aResources) {
    // Only the address is kept, so the handler must still exist when the rounds read their sounds
    // and textures from it in Init.
    mContent = &aResources;
    const auto load = [&](const std::string& guid, const Ref<AudioEffect>& effect) {
        LoadClipToEffect(aResources.GetAudioClip(guid), effect.Get());
    };
    load(mData->soundIntro, mSoundIntro);
    // The same clip goes into both effects, as PlayItemSound picks one of the two by the type.
    load(mData->soundIntro, mSoundIntroTypeImgText);
    load(mData->soundOutro, mSoundOutro);
    load(mData->soundOutro, mSoundOutroTypeImgText);
    load(mData->soundCorrectAnswer, soundDragEndCorrectEffect);
    load(mData->soundWrongAnswer, soundDragEndIncorrectEffect);
}

std::vector<Ref<BoardRound>> NewListening::CreateRounds() {
    std::vector<Ref<BoardRound>> rounds;
    // The order of these checks matters: GetItemPrefab reads mData, so it may be asked only once
    // mData is known to be set.
    if (!mData || !mContent || !mRoundPrefab || !GetItemPrefab()) return rounds;
    for (int i = 0; i < GetRoundCount(); ++i) {
        SceneObject& object = SceneObject::Copy(mRoundPrefab, &GetObject());
        object.SetActive(false);
        auto* round = object.Get<NewListeningRound>();
        round->Init(*this, i);
        rounds.emplace_back(round);
    }
    return rounds;
}

Template NewListening::GetItemPrefab() const {
    if (mItemPrefabs.empty()) return {};
    // A type outside the list falls back to the first template: with three templates, type 2 takes
    // the last one and type 5 the one at index 0.
    const bool isListed = mData->type >= 0 && mData->type < std::ssize(mItemPrefabs);
    return mItemPrefabs[isListed ? static_cast<std::size_t>(mData->type) : 0];
}

// Playing

void NewListening::Stop() {
    BoardGame::Stop();
    ClearRounds();
    for (const auto& sound : {soundDragEndCorrectEffect, soundDragEndIncorrectEffect}) {
        if (sound) sound->Stop();
    }
}

void NewListening::Pause() {
    BoardGame::Pause();
    SetAnimatorSpeed(0);
}

void NewListening::Resume() {
    BoardGame::Resume();
    SetAnimatorSpeed(1);
}

void NewListening::SetAnimatorSpeed(float aSpeed) {
    // Reaches the animators of all rounds below this object. Resume sets speed 1 and not an
    // earlier value, so an animator with a speed of its own would lose it after a pause.
    for (Animator* animator : GetObject().GetAllBelow<Animator>()) animator->SetSpeed(aSpeed);
}

void NewListening::PlayItemSound(bool isShown) {
    const bool isBoth = mData->Shows(Data::Type::ImageAndText);
    const auto& effect = isShown ? (isBoth ? mSoundIntroTypeImgText : mSoundIntro)
                                 : (isBoth ? mSoundOutroTypeImgText : mSoundOutro);
    auto* source = effect ? effect->GetObject().Get<AudioSource>() : nullptr;
    if (source && source->GetClip()) source->PlayOnce(source->GetClip());
}

void NewListening::OnAnswerSelected(int aRound, bool isRight) {
    PlaySound(isRight ? soundDragEndCorrectEffect : soundDragEndIncorrectEffect);
    isRight ? IncScore() : AddTouchEvent(aRound, GetRoundCount(), false);
}

void NewListening::GameOver(bool aVictory) {
    // Set before the base call, so that the rating is already in place when the base ends the
    // game.
    UserRating = RateAnswers(GetScore()->reached, GetRoundCount());
    BoardGame::GameOver(aVictory);
}

// Rounds without an answer count as wrong ones.
std::shared_ptr<GamePlayResult> NewListening::GetGamePlayResult() const {
    auto result = std::make_shared<NewListeningResult>(*Game::GetGamePlayResult());
    result->mNumberOfElements = GetRoundCount();
    result->mNumberOfCorrectAttempts = GetScore()->reached;
    // With 5 rounds and a score of 3 this gives 2, whether those two were answered wrongly or not
    // reached.
    result->mNumberOfWrongAttempts = GetRoundCount() - GetScore()->reached;
    return result;
}
