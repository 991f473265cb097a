/*
 * Counts how the child drags layers onto their targets and ends the game when all is placed.
 * Derived games register items with AddItem or AddPair; Begin then enables them and listens to
 * their drag events, and Stop undoes both. A success updates the score and, once complete,
 * GameOver only notes the result. OnFrame hands it to the base when the game isn't paused and no
 * item's own sound holds it up. An item is known by its index in mItems, which also numbers its
 * touch events.
 */
#include "games/common/DragGame.h"

#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/Page.h"

using Xml::LayerEventType;

// Loading

void DragGame::AddItem(Layer& aItem, Layer& aTarget, Layer* aToShow) {
    // A layer listed twice would get its handlers twice in Begin. The first target stays in force.
    if (FindItem(aItem) < GetItemCount()) return;
    aItem.SetInteractionType(Layer::InteractType::DragAndDrop);
    aItem.SetInteractionTarget(&aTarget);
    aItem.LockWhenPlaced();
    mItems.push_back({&aItem, aToShow});
}

void DragGame::AddPair(const std::string& aItem, const std::string& aTarget, const std::string& aToShow) {
    Layer* item = mPage->GetLayer(aItem);
    Layer* target = mPage->GetLayer(aTarget);
    if (!item || !target) return;
    // The bear that gets a hat can have a place of its own.
    if (FindItem(*target) == GetItemCount()) {
        target->SetInteractionType(Layer::InteractType::Disabled);
        target->SetInteractionEnabled(false);
    }
    AddItem(*item, *target, mPage->GetLayer(aToShow));
}

void DragGame::FindSounds(const std::string& aSuccess, const std::string& aFailed) {
    mEffectSuccess = mPage->GetAudioEffect(aSuccess);
    mEffectFailed = mPage->GetAudioEffect(aFailed);
}

void DragGame::HideLayersToShow() const {
    for (const Item& item : mItems) {
        if (item.toShow) item.toShow->SetActive(false);
    }
}

int DragGame::FindItem(const Layer& aLayer) const {
    const auto item = std::find_if(mItems.begin(), mItems.end(),
                                   [&](const Item& each) { return each.layer.Get() == &aLayer; });
    // For an unknown layer this is the item count, one past the last index: 3 when there are three
    // items. Callers test for that value.
    return static_cast<int>(item - mItems.begin());
}

// Playing

void DragGame::Begin() {
    for (const Item& item : mItems) {
        if (!item.layer) continue;
        item.layer->SetInteractionEnabled(true);
        // Stop has to remove the same three handlers, or the next Begin would add them a second
        // time.
        item.layer->EventDragStart.Add(this, &DragGame::OnItemDragStart);
        item.layer->EventDragSuccess.Add(this, &DragGame::OnItemDragSuccess);
        item.layer->EventDragFailed.Add(this, &DragGame::OnItemDragFailed);
    }
    OnScoreChanged();
}

void DragGame::OnItemDragStart(Layer* aItem) { SilenceOthers(*aItem, LayerEventType::OnDragStart); }

void DragGame::OnItemDragSuccess(Layer* aItem) {
    const int index = FindItem(*aItem);
    // The success count, sound and touch event come once for an item, even if it is dropped in its
    // place again.
    if (!HasSucceeded(index)) {
        ++mSuccessCount;
        PlaySound(mEffectSuccess);
        AddTouchEvent(index, GetItemCount(), true);
    }
    // The index must be that of a listed item, since `at` throws for any other.
    if (const auto& toShow = mItems.at(static_cast<std::size_t>(index)).toShow) toShow->SetActive(true);
    PutAway(*aItem);
    // Counted anew from the state of the layers instead of raised by one, so a repeated success of
    // the same item can't count double.
    mScore = static_cast<int>(std::count_if(mItems.begin(), mItems.end(), [](const Item& item) {
        return item.layer && item.layer->IsInteractSuccessful();
    }));
    OnScoreChanged();
    SilenceOthers(*aItem, LayerEventType::OnDragSuccess);
    // Comes after the new score is set, because the default IsComplete compares that score with
    // the item count.
    if (IsComplete(*aItem)) GameOver(true);
}

void DragGame::OnItemDragFailed(Layer* aItem) {
    // Each failed drop counts, unlike successes: the same item dropped wrongly twice adds two.
    AddTouchEvent(FindItem(*aItem), GetItemCount(), false);
    CountFailure();
}

void DragGame::CountFailure() {
    ++mFailedCount;
    PlaySound(mEffectFailed);
}

bool DragGame::IsComplete(const Layer&) const { return mScore == GetItemCount(); }

void DragGame::HideAfterSuccess(int aChoice, Layer& aItem) {
    // Choice 1 hides the item and its target, 3 the item alone, 2 and 4 the target alone. With any
    // other number both stay visible.
    enum { ItemAndTarget = 1, Target = 2, Item = 3, TargetToo = 4 };
    Layer* target = aItem.GetInteractionTarget();
    if (aChoice == ItemAndTarget || aChoice == Item) aItem.SetActive(false);
    if (target && (aChoice == ItemAndTarget || aChoice == Target || aChoice == TargetToo))
        target->SetActive(false);
}

// The end

void DragGame::GameOver(bool aVictory) {
    // The base isn't told yet; OnFrame does that when the sounds are over.
    mGameOverProcessing = true;
    mGameOverVictory = aVictory;
}

void DragGame::OnFrame() {
    PollLoading();
    if (!mGameOverProcessing || IsPaused() || IsAnyItemHeard()) return;
    // Cleared before the call, so the end is passed on once and not again in the next frame.
    mGameOverProcessing = false;
    Game::GameOver(mGameOverVictory);
}

void DragGame::Reset() {
    Game::Reset();
    mScore = 0;
    // An end that is still waiting for sounds is dropped, so it can't finish the next play.
    mGameOverProcessing = false;
}

void DragGame::Stop() {
    Game::Stop();
    for (const Item& item : mItems) {
        if (!item.layer) continue;
        item.layer->EventDragStart.Remove(this, &DragGame::OnItemDragStart);
        item.layer->EventDragSuccess.Remove(this, &DragGame::OnItemDragSuccess);
        item.layer->EventDragFailed.Remove(this, &DragGame::OnItemDragFailed);
        // The handlers are gone by now, so an event raised by putting the item back doesn't reach
        // the game.
        Return(*item.layer);
    }
    mScore = 0;
    OnScoreChanged();
}

void DragGame::Return(Layer& aItem) {
    aItem.SetInteractionEnabled(false);
    aItem.ResetTransform();
    aItem.ResetInteraction();
}

// The items' own sounds

std::vector<AudioEffect*> DragGame::GetSounds(const Layer& aItem, LayerEventType aType) const {
    std::vector<AudioEffect*> sounds;
    for (const auto& action : aItem.GetData()->actions) {
        // An action counts as a sound only if its target names an audio effect of the page; other
        // actions are passed over.
        AudioEffect* sound = mPage ? mPage->GetAudioEffect(action->target) : nullptr;
        if (sound && action->eventtype == static_cast<int>(aType)) sounds.push_back(sound);
    }
    return sounds;
}

void DragGame::SilenceOthers(const Layer& aItem, LayerEventType aType) const {
    for (const Item& item : mItems) {
        // The item in hand keeps its own sound; just the others fall silent.
        if (!item.layer || item.layer.Get() == &aItem) continue;
        for (AudioEffect* sound : GetSounds(*item.layer, aType)) {
            if (sound->IsPlaying()) sound->Stop();
        }
    }
}

// One that sounds all the time would put off the end for ever.
bool DragGame::IsAnyItemHeard() const {
    for (const Item& item : mItems) {
        if (!item.layer) continue;
        // Items that already lie in their place are asked as well, so the last success sound is
        // heard to its end.
        for (const auto type : {LayerEventType::OnDragStart, LayerEventType::OnDragSuccess}) {
            const auto sounds = GetSounds(*item.layer, type);
            if (std::ranges::any_of(sounds, &AudioEffect::IsPassing)) return true;
        }
    }
    return false;
}
