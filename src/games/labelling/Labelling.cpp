/*
 * Runs a picture whose parts each have a normal look, an active look, a label and perhaps a sound.
 * Load turns the data into mItems and subscribes to their layers. A press goes through OnPressed
 * to ShowItem and, during play, on to OnItemClicked, which may end the game. mWasClicked is the
 * progress that GetScore counts, mLeavingLabels holds the labels whose hide animation still runs,
 * and mDelayTime holds back the end until the last sound is over.
 */
#include "games/labelling/Labelling.h"

#include "base/Clock.h"
#include "base/Logging.h"
#include "book_runtime/game_base/GamePlayResult.h"
#include "book_runtime/layers/Layer.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/Page.h"
#include "games/common/GameData.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(Labelling);
REGISTER_COMPONENT(LabellingWithWrong);

// Loading

void Labelling::Load(Page* aPage, const std::string& aData, const std::string& aTypeId) {
    Reset();
    Game::Load(aPage, aData, aTypeId);
    mData = ReadGameData<Data>(aData);
    if (!mData) return;
    for (const Data::Item& item : mData->items) AddItem(item);
}

// A part that lacks one of its three layers is left out, and so it doesn't count in the score
// either. Its sound may be missing.
void Labelling::AddItem(const Data::Item& aData) {
    Layer* normal = mPage->GetLayer(aData.layernormal);
    Layer* active = mPage->GetLayer(aData.layeractive);
    Layer* label = mPage->GetLayer(aData.layerlabel);
    if (!normal || !active || !label) return;
    for (Layer* layer : {normal, active}) {
        layer->SetInteractionType(Layer::InteractType::Press);
        layer->SetInteractionLimit(0);
        layer->EventPressed.Add(this, &Labelling::OnPressed);
    }
    label->EventAnimationEnd.Add(this, &Labelling::OnAnimationFinished);
    // The page brings them back to this whenever it stops. A part that keeps its look is both, and seen.
    label->SetStartActive(false);
    active->SetStartActive(false);
    normal->SetStartActive(true);
    // In a game without wrong parts the flag from the data has no say: false || !false is true, so
    // each part counts.
    mItems.push_back({normal, active, label, mPage->GetAudioEffect(aData.effect),
                      aData.mCanBeActivated || !HasWrongItems()});
}

// Playing

void Labelling::Play() {
    OnScoreChanged();
    Game::Play();
}

// The normal layer is switched on last, so that a layer which is both looks ends up visible.
void Labelling::Reset() {
    Game::Reset();
    mDelayTime.reset();
    mLeavingLabels.clear();
    for (Item& item : mItems) {
        item.mWasClicked = false;
        item.mLayerLabel->SetActive(false);
        item.mLayerActive->SetActive(false);
        item.mLayerNormal->SetActive(true);
        if (item.mEffect) item.mEffect->Stop();
    }
}

void Labelling::OnDestroy() {
    Stop();
    Game::OnDestroy();
}

void Labelling::OnPressed(Layer* aLayer) {
    const auto item = std::find_if(mItems.begin(), mItems.end(), [&](const Item& each) {
        return each.mLayerNormal == aLayer || each.mLayerActive == aLayer;
    });
    // A part takes one touch until the next Reset, and none is taken while the end waits for its
    // sound.
    if (item == mItems.end() || item->mWasClicked || mDelayTime) return;
    // Has to be set before OnItemClicked, which counts this touch through GetScore.
    item->mWasClicked = true;
    for (Item& other : mItems) {
        if (&other == &*item) continue;
        // A label that both parts share must stay for the one just touched.
        if (other.mLayerLabel != item->mLayerLabel) HideLabel(*other.mLayerLabel);
        if (other.mEffect) other.mEffect->Stop();
    }
    ShowItem(*item);
    if (IsPlaying()) OnItemClicked(*item);
}

void Labelling::OnItemClicked(const Item& aItem) {
    // The number of the part is its distance from the start of mItems, so aItem must refer into
    // that vector and not to a copy.
    AddTouchEvent(static_cast<int>(&aItem - mItems.data()), static_cast<int>(mItems.size()),
                  aItem.mCanBeActivated);
    if (!aItem.mCanBeActivated) {
        ++mNumberOfWrongAtempts;
        return;
    }
    OnScoreChanged();
    const Score score = *GetScore();
    // With three right parts and a wrong one the total is 3, and the third right touch ends the
    // game, whether or not the wrong one was touched.
    if (!mData->hasend || score.reached < score.total) return;
    if (aItem.mEffect && aItem.mEffect->HasClip()) {
        mDelayTime = aItem.mEffect->GetLength();
    } else {
        GameOver(true);
    }
}

void Labelling::OnFrame() {
    PollLoading();
    // A pause holds the countdown too. With frames of 0.5 seconds a sound of 1.5 goes to 1, 0.5
    // and 0, and at 0 the game ends.
    if (!IsPlaying() || IsPaused() || !mDelayTime) return;
    *mDelayTime -= Clock::GetDelta();
    if (*mDelayTime > 0) return;
    // Emptied first, so that the next frame doesn't end the game again.
    mDelayTime.reset();
    GameOver(true);
}

// Look

void Labelling::ShowItem(const Item& aItem) {
    if (mData->hidenormal) aItem.mLayerNormal->SetActive(false);
    aItem.mLayerActive->SetActive(true);
    Layer& label = *aItem.mLayerLabel;
    // The label is wanted again while it is on its way out. Once it is off the list, the end of
    // its hide animation can't deactivate it any more.
    if (std::erase(mLeavingLabels, &label) > 0) {
        label.StopAnimation(mData->animlabelhide, false);
        label.UndoAnimations();
    }
    label.SetActive(true);
    PlaySound(aItem.mEffect);
}

// Several parts can share one.
void Labelling::HideLabel(Layer& aLabel) {
    const bool isLeaving = std::ranges::find(mLeavingLabels, &aLabel) != mLeavingLabels.end();
    // Two other parts with the same label both get here on one touch, and the second call must not
    // start the animation again.
    if (!aLabel.IsActive() || isLeaving) return;
    if (!aLabel.HasAnimation(mData->animlabelhide)) return aLabel.SetActive(false);
    aLabel.PlayAnimation(mData->animlabelhide, 0, 1, false);
    mLeavingLabels.emplace_back(&aLabel);
}

void Labelling::OnAnimationFinished(Layer* aLabel, std::string aGuid) {
    // The ends of a label's other animations arrive here as well and must leave it visible.
    if (aGuid != mData->animlabelhide || std::erase(mLeavingLabels, aLabel) == 0) return;
    LogInfo("Anim finished! Deactivating layer: " + aLabel->GetLayerName());
    aLabel->SetActive(false);
    aLabel->UndoAnimations();
}

// Results

std::optional<Game::Score> Labelling::GetScore() const {
    const auto count = [this](auto isCounted) {
        return static_cast<int>(std::count_if(mItems.begin(), mItems.end(), isCounted));
    };
    return Score{count([](const Item& item) { return item.mCanBeActivated && item.mWasClicked; }),
                 count([](const Item& item) { return item.mCanBeActivated; })};
}

std::shared_ptr<GamePlayResult> Labelling::GetGamePlayResult() const {
    auto result = std::make_shared<LabellingResult>(*Game::GetGamePlayResult());
    const Score score = *GetScore();
    result->mNumberOfAttempts = score.reached;
    result->mNumberOfElements = score.total;
    return result;
}

// Built from the base game's result, since Labelling makes one of another type. The correct count
// follows mWasClicked and starts over with Reset; the wrong one goes on.
std::shared_ptr<GamePlayResult> LabellingWithWrong::GetGamePlayResult() const {
    auto result = std::make_shared<LabellingWithWrongResult>(*Game::GetGamePlayResult());
    const Score score = *GetScore();
    result->mNumberOfCorrectAttempts = score.reached;
    result->mNumberOfWrongAttempts = GetWrongAttempts();
    result->mNumberOfElements = score.total;
    return result;
}
