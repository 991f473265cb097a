/*
 * Asks a row of questions, each with a sound, perhaps a symbol, and options to choose from. Load
 * resolves the layers into mItems, and Play clears the page and shows the first item. A press on
 * an option goes through ChooseOption, which shows a result; its animation or the clock in OnFrame
 * then leads to ShowNextItem, until the last item ends the game. Old symbols and options may leave
 * with an animation, and OnAnimationEnd brings in the new ones when they are gone. mOptionClicked
 * shuts out answers during all of this.
 */
#include "games/listening/Listening.h"

#include "book_runtime/game_base/GamePlayResult.h"
#include "book_runtime/layers/Layer.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/Page.h"
#include "games/common/GameData.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(Listening);

namespace {

// How long an answer stays before the next item comes, unless the result's animation ends sooner
// or is still running.
constexpr float resultTime = 2;  // seconds

// Undoing the animations gives the layer its own look back for the next time it is shown.
void Hide(Layer& aLayer) {
    aLayer.SetActive(false);
    aLayer.UndoAnimations();
}

}  // namespace

// Loading

void Listening::Load(Page* aPage, const std::string& aData, const std::string& aTypeId) {
    Reset();
    Game::Load(aPage, aData, aTypeId);
    const auto data = ReadGameData<Data>(aData);
    if (!data) return;
    mData = *data;
    mAudioGoodAnswer = aPage->GetAudioEffect(mData.effectgood);
    mAudioBadAnswer = aPage->GetAudioEffect(mData.effectbad);
    // Must be known before the items are made, because CreateItem makes the symbols pressable only
    // when there is no button.
    mLayerButton = FindLayer(mData.layereffect);
    if (mLayerButton) mLayerButton->SetInteractionType(Layer::InteractType::Press);
    for (const Data::Item& item : mData.items) {
        // What can't be answered would be the end of the game.
        if (Item found = CreateItem(item); !found.mOptions.empty()) mItems.push_back(std::move(found));
    }
}

Listening::Item Listening::CreateItem(const Data::Item& aData) {
    Item item;
    item.mSymbol = FindLayer(aData.layersymbol);
    if (item.mSymbol && !mLayerButton) item.mSymbol->SetInteractionType(Layer::InteractType::Press);
    item.mEffect = mPage->GetAudioEffect(aData.effect);
    item.validanswer = aData.validanswer;
    // Options that the page lacks are skipped, and the later ones move up. With the second of
    // three missing, the third gets index 1, and validanswer has to be 1 to mean it.
    for (const std::string& guid : aData.layeroptions) {
        Layer* option = FindLayer(guid);
        if (!option) continue;
        option->SetInteractionType(Layer::InteractType::Press);
        option->SetInteractionLimit(0);
        item.mOptions.emplace_back(option);
    }
    for (const std::string& guid : aData.layerresults) {
        if (Layer* result = FindLayer(guid)) item.mResults.emplace_back(result);
    }
    return item;
}

Layer* Listening::FindLayer(const std::string& aGuid) {
    Layer* layer = mPage->GetLayer(aGuid);
    if (!layer) return nullptr;
    // Several items can share a layer.
    layer->EventPressed.Remove(this, &Listening::OnPressed);
    // Removing before adding keeps one subscription for each handler, however often the data names
    // the layer.
    layer->EventPressed.Add(this, &Listening::OnPressed);
    layer->EventAnimationEnd.Remove(this, &Listening::OnAnimationEnd);
    layer->EventAnimationEnd.Add(this, &Listening::OnAnimationEnd);
    layer->EventAnimationLooped.Remove(this, &Listening::OnAnimationLooped);
    layer->EventAnimationLooped.Add(this, &Listening::OnAnimationLooped);
    return layer;
}

// Playing

void Listening::Play() {
    // Drops what an earlier round left behind, then takes the layers of all items off the page, so
    // that ShowFirst only has to switch on those of the first.
    ForgetAnswers();
    if (mLayerButton) mLayerButton->SetActive(false);
    for (const Item& item : mItems) {
        if (item.mSymbol) item.mSymbol->SetActive(false);
        for (const auto& option : item.mOptions) option->SetActive(false);
        for (const auto& result : item.mResults) result->SetActive(false);
        if (item.mEffect) item.mEffect->Stop();
    }
    Game::Play();
    // Without items the game plays with nothing to ask, and OnPressed ignores its touches.
    if (!mItems.empty()) ShowFirst();
}

void Listening::Reset() {
    Game::Reset();
    ForgetAnswers();
    for (const Item& item : mItems) {
        if (item.mEffect) item.mEffect->Stop();
    }
}

// Clearing the pending result and the leaving layers keeps a late animation end or the clock from
// moving a new round on. The totals over all plays are kept.
void Listening::ForgetAnswers() {
    mAnswers.clear();
    mResult = mLeavingSymbol = nullptr;
    mResultEnd.reset();
    mLeavingOptions.clear();
}

void Listening::OnDestroy() {
    Stop();
    Game::OnDestroy();
}

void Listening::GameOver(bool aVictory) {
    const Score score = *GetScore();
    // Rates only the answers of this play, as GetScore does.
    UserRating = RateAnswers(score.reached, score.total);
    Game::GameOver(aVictory);
}

void Listening::OnFrame() {
    PollLoading();
    const bool isResultMoving = mResult && mResult->IsPlayingAnimation();
    // An answer at page time 10 sets the end to 12. If its animation runs until 13, the item
    // changes at 13 through OnAnimationEnd; if it never starts, it changes here at 12.
    if (IsPlaying() && mResultEnd && mPage->GetTime() >= *mResultEnd && !isResultMoving) ShowNextItem();
}

// Answers

void Listening::OnPressed(Layer* aLayer) {
    // From the choice until ShowOptions the old options may still be on the page, and a second
    // answer must not count for either item.
    if (!IsPlaying() || mOptionClicked || mItems.empty()) return;
    const Item& item = mItems[static_cast<std::size_t>(mCurrentIndex)];
    const auto option = std::find(item.mOptions.begin(), item.mOptions.end(), aLayer);
    if (option != item.mOptions.end()) {
        ChooseOption(static_cast<int>(option - item.mOptions.begin()));
    } else if (mLayerButton ? mLayerButton == aLayer : item.mSymbol == aLayer) {
        PlaySound(item.mEffect);
    }
}

void Listening::ChooseOption(int aOption) {
    const Item& item = mItems[static_cast<std::size_t>(mCurrentIndex)];
    mOptionClicked = true;
    if (mLayerButton) mLayerButton->SetInteractionEnabled(false);
    if (item.mSymbol) item.mSymbol->SetInteractionEnabled(false);
    for (const auto& option : item.mOptions) option->SetInteractionEnabled(false);

    const bool isRight = aOption == item.validanswer;
    AddTouchEvent(mCurrentIndex, static_cast<int>(mItems.size()), isRight);
    // These totals go on over all plays, while mAnswers holds the answers of this one.
    ++(isRight ? mCorrectAnswerCount : mWrongAnswerCount);
    mAnswers.push_back({isRight, aOption});
    PlaySound(isRight ? mAudioGoodAnswer : mAudioBadAnswer);

    mResultEnd = mPage->GetTime() + resultTime;
    // An option may have no result of its own. The clock set above moves the game on then.
    if (aOption >= std::ssize(item.mResults)) return;
    const auto& result = item.mResults[static_cast<std::size_t>(aOption)];
    result->SetActive(true);
    // The book starts this animation, now or when the option's own actions run.
    if (result->HasAnimation(mData.animresult)) mResult = result;
}

void Listening::OnAnimationEnd(Layer* aLayer, std::string aGuid) {
    if (!IsPlaying()) return;
    // Whichever animation of the result ends, the next item comes without waiting for the rest of
    // the time.
    if (mResult == aLayer) {
        Hide(*aLayer);
        ShowNextItem();
    } else if (mLayerButton == aLayer) {
        // The button goes out and comes back with each new item, so the end of its hide animation
        // starts the show animation.
        if (aGuid == mData.animsymbolhide) {
            aLayer->UndoAnimations();
            aLayer->PlayAnimation(mData.animsymbolshow, 0, 1, false);
        }
        aLayer->SetInteractionEnabled(true);
    } else if (mLeavingSymbol == aLayer && aGuid == mData.animsymbolhide) {
        mLeavingSymbol = nullptr;
        Hide(*aLayer);
        ShowSymbol();
    } else if (aGuid == mData.animoptionhide && std::erase(mLeavingOptions, aLayer) > 0) {
        Hide(*aLayer);
        // The new options wait for the last old one. Items can share them, and a layer that is
        // still leaving would be hidden again after it was shown.
        if (mLeavingOptions.empty()) ShowOptions();
    }
}

// The game would wait for its end for ever.
void Listening::OnAnimationLooped(Layer* aLayer, std::string) {
    // Without mResult, OnFrame no longer waits for the animation and goes on when the time is up.
    if (mResult == aLayer) mResult = nullptr;
}

// Items

void Listening::ShowFirst() {
    mCurrentIndex = 0;
    if (mLayerButton) {
        mLayerButton->SetActive(true);
        mLayerButton->SetInteractionEnabled(true);
    }
    ShowSymbol();
    ShowOptions();
    OnScoreChanged();
}

void Listening::ShowNextItem() {
    // Cleared first, so that the same result can't lead on twice, once by its animation and once
    // by the clock.
    mResult = nullptr;
    mResultEnd.reset();
    // The game is won after the last item, however many answers were right. With three items that
    // is at index 2, since 2 + 1 >= 3.
    if (mCurrentIndex + 1 >= std::ssize(mItems)) return GameOver(true);
    const Item& finished = mItems[static_cast<std::size_t>(mCurrentIndex)];
    // Moves the index on, so the finished item has to be fetched before this line. The Show
    // methods below work on the new index.
    const Item& next = mItems[static_cast<std::size_t>(++mCurrentIndex)];
    if (finished.mEffect) finished.mEffect->Stop();
    for (const auto& result : finished.mResults) Hide(*result);

    // A symbol that both items use stays without an animation, and only its new sound is played.
    const bool isSymbolStaying = !finished.mSymbol || finished.mSymbol == next.mSymbol;
    if (isSymbolStaying || Leave(*finished.mSymbol, mData.animsymbolhide)) {
        ShowSymbol();
    } else {
        mLeavingSymbol = finished.mSymbol;
    }
    if (mLayerButton && mLayerButton->HasAnimation(mData.animsymbolhide)) {
        mLayerButton->PlayAnimation(mData.animsymbolhide, 0, 1, false);
    } else if (mLayerButton) {
        mLayerButton->SetInteractionEnabled(true);
    }
    // Options without the animation are gone at once. Only those that still move are waited for.
    for (const auto& option : finished.mOptions) {
        if (!Leave(*option, mData.animoptionhide)) mLeavingOptions.push_back(option);
    }
    if (mLeavingOptions.empty()) ShowOptions();
    OnScoreChanged();
}

void Listening::ShowSymbol() {
    const Item& item = mItems[static_cast<std::size_t>(mCurrentIndex)];
    if (item.mSymbol) {
        item.mSymbol->SetActive(true);
        item.mSymbol->SetInteractionEnabled(!mLayerButton);
    }
    // The sound belongs to the symbol's entrance and is played even for an item that has no
    // symbol.
    PlaySound(item.mEffect);
}

void Listening::ShowOptions() {
    for (const auto& option : mItems[static_cast<std::size_t>(mCurrentIndex)].mOptions) {
        option->SetActive(true);
        option->SetInteractionEnabled(true);
    }
    // Answers are taken again from here on.
    mOptionClicked = false;
}

bool Listening::Leave(Layer& aLayer, const std::string& aAnimation) {
    const bool isMoving = aLayer.HasAnimation(aAnimation);
    isMoving ? aLayer.PlayAnimation(aAnimation, 0, 1, false) : Hide(aLayer);
    return !isMoving;
}

// Results

std::optional<Game::Score> Listening::GetScore() const {
    const auto right =
        std::count_if(mAnswers.begin(), mAnswers.end(), [](auto& answer) { return answer.iscorrect; });
    return Score{static_cast<int>(right), static_cast<int>(mItems.size())};
}

// Correct and wrong answers are those of all plays, but the elements are counted once. Three items
// answered rightly in two plays give 6 correct ones for 3 elements.
std::shared_ptr<GamePlayResult> Listening::GetGamePlayResult() const {
    auto result = std::make_shared<ListeningResult>(*Game::GetGamePlayResult());
    result->mNumberOfCorrectAttempts = mCorrectAnswerCount;
    result->mNumberOfWrongAttempts = mWrongAnswerCount;
    result->mNumberOfElements = static_cast<int>(mItems.size());
    return result;
}
