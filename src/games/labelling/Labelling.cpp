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
    // The page brings them back to this whenever it stops.
    normal->SetStartActive(true);
    active->SetStartActive(false);
    label->SetStartActive(false);
    mItems.push_back({normal, active, label, mPage->GetAudioEffect(aData.effect),
                      aData.mCanBeActivated || !HasWrongItems()});
}

// Playing

void Labelling::Play() {
    OnScoreChanged();
    Game::Play();
}

void Labelling::Reset() {
    Game::Reset();
    mDelayTime.reset();
    for (Item& item : mItems) {
        item.mWasClicked = item.mIsLabelLeaving = false;
        if (mData->hidenormal) item.mLayerNormal->SetActive(true);
        item.mLayerActive->SetActive(false);
        item.mLayerLabel->SetActive(false);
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
    if (item == mItems.end() || item->mWasClicked || mDelayTime) return;
    item->mWasClicked = true;
    for (Item& other : mItems) {
        if (&other == &*item) continue;
        HideLabel(other);
        if (other.mEffect) other.mEffect->Stop();
    }
    ShowItem(*item);
    if (IsPlaying()) OnItemClicked(*item);
}

void Labelling::OnItemClicked(const Item& aItem) {
    AddTouchEvent(static_cast<int>(&aItem - mItems.data()), static_cast<int>(mItems.size()),
                  aItem.mCanBeActivated);
    if (!aItem.mCanBeActivated) {
        ++mNumberOfWrongAtempts;
        return;
    }
    OnScoreChanged();
    const Score score = *GetScore();
    if (!mData->hasend || score.reached < score.total) return;
    if (aItem.mEffect && aItem.mEffect->HasClip()) {
        mDelayTime = aItem.mEffect->GetLength();
    } else {
        GameOver(true);
    }
}

void Labelling::OnFrame() {
    PollLoading();
    if (!IsPlaying() || IsPaused() || !mDelayTime) return;
    *mDelayTime -= Clock::GetDelta();
    if (*mDelayTime > 0) return;
    mDelayTime.reset();
    GameOver(true);
}

// Look

void Labelling::ShowItem(const Item& aItem) {
    if (mData->hidenormal) aItem.mLayerNormal->SetActive(false);
    aItem.mLayerActive->SetActive(true);
    aItem.mLayerLabel->SetActive(true);
    PlaySound(aItem.mEffect);
}

void Labelling::HideLabel(Item& aItem) {
    Layer& label = *aItem.mLayerLabel;
    if (!label.IsActive() || aItem.mIsLabelLeaving) return;
    if (!label.HasAnimation(mData->animlabelhide)) return label.SetActive(false);
    label.PlayAnimation(mData->animlabelhide, 0, 1, false);
    aItem.mIsLabelLeaving = true;
}

void Labelling::OnAnimationFinished(Layer* aLabel, std::string aGuid) {
    const auto item = std::find_if(mItems.begin(), mItems.end(), [&](const Item& each) {
        return each.mLayerLabel == aLabel && each.mIsLabelLeaving;
    });
    if (item == mItems.end() || aGuid != mData->animlabelhide) return;
    LogInfo("Anim finished! Deactivating layer: " + aLabel->GetLayerName());
    item->mIsLabelLeaving = false;
    aLabel->SetActive(false);
    aLabel->ResetTransform();  // the animation may have left it anywhere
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

std::shared_ptr<GamePlayResult> LabellingWithWrong::GetGamePlayResult() const {
    auto result = std::make_shared<LabellingWithWrongResult>(*Game::GetGamePlayResult());
    const Score score = *GetScore();
    result->mNumberOfCorrectAttempts = score.reached;
    result->mNumberOfWrongAttempts = GetWrongAttempts();
    result->mNumberOfElements = score.total;
    return result;
}
