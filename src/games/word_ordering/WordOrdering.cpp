/*
 * Runs a sentence puzzle whose words are page layers that the player drags into a target area.
 * Load turns the game data into positions and collects each usable word layer once; Begin makes
 * those layers draggable and connects their events. Starting a drag takes a word out of
 * mLayersInPlace, and a drop in the area appends it, so that list holds the order of the drops.
 * When it has as many entries as there are positions, Check either ends the game or sends every
 * word back for another try. Stop undoes what Begin connected.
 */
#include "games/word_ordering/WordOrdering.h"

#include "book_runtime/game_base/GamePlayResult.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/Page.h"
#include "games/common/CoverLayer.h"
#include "games/common/GameData.h"
#include "games/common/ReadsLike.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/LayoutElement.h"
#include "ui/RectTransform.h"
#include "ui/WrapLayout.h"

REGISTER_COMPONENT(WordOrdering);

void WordOrdering::Data::Item::Describe(Fields& fields) { fields("guid", guid)("alt1", alt1)("alt2", alt2); }

void WordOrdering::Data::Describe(Fields& fields) {
    fields("target", target)("items", items)("itemsnew", itemsnew)("alignment", alignment);
    fields("effectdrop", effectdrop)("effectfailed", effectfailed)("effectsuccess", effectsuccess);
    fields("spacingx", spacingx)("spacingy", spacingy)("animitemfailed", animitemfailed);
}

void WordOrdering::Describe(Fields& fields) {
    Game::Describe(fields);
    fields("layout", mLayout);
}

// Loading

void WordOrdering::Load(Page* aPage, const std::string& aData, const std::string& aTypeId) {
    // The base class has to run first: ReadItems and SetUpLayout reach the page through mPage,
    // which nothing here sets.
    Game::Load(aPage, aData, aTypeId);
    mData = ReadGameData<Data>(aData).value_or(Data());
    mTarget = aPage->GetLayer(mData.target);
    ReadItems();
    if (mTarget) SetUpLayout();
    mEffectDrop = aPage->GetAudioEffect(mData.effectdrop);
    mEffectFailed = aPage->GetAudioEffect(mData.effectfailed);
    mEffectSuccess = aPage->GetAudioEffect(mData.effectsuccess);
}

// A position that no word of the page fits is left out, or the sentence could never be finished.
void WordOrdering::ReadItems() {
    if (mData.itemsnew.empty()) {
        // The old list counts only if the new one is empty. Each guid becomes a position without
        // alternatives, so the rest of the code knows a single format.
        for (const std::string& guid : mData.items) mData.itemsnew.push_back({guid, "", ""});
    }
    // The test also collects the words. It doesn't stop at the first layer it finds, because every
    // alternative must become draggable, even if another word already fits the position.
    std::erase_if(mData.itemsnew, [this](const Data::Item& item) {
        bool hasWord = false;
        for (const std::string* guid : {&item.guid, &item.alt1, &item.alt2}) {
            if (Layer* layer = mPage->GetLayer(*guid)) {
                AddWord(*layer);
                hasWord = true;
            }
        }
        return !hasWord;
    });
}

// A word may be accepted at several positions but is listed once. Positions that accept A or B,
// and B or A, give two layers, not four. Without this, Begin would connect the handlers of a layer
// twice.
void WordOrdering::AddWord(Layer& aLayer) {
    if (FindWord(&aLayer) < GetWordCount()) return;
    mLayers.emplace_back(&aLayer);
    auto* element = aLayer.GetObject().Get<LayoutElement>();
    if (!element) element = &aLayer.GetObject().Add<LayoutElement>();
    // The layout places words by their preferred size, so each one asks for the size of its layer.
    element->SetPreferredSize(aLayer.GetSize());
}

void WordOrdering::SetUpLayout() {
    CoverLayer(mLayout->GetObject(), *mTarget);
    mLayout->SetAlign(ToAlign(mData.alignment));
    mLayout->SetSpacing({mData.spacingx, mData.spacingy});
    mLayout->SetRightToLeft(IsRightToLeft());
}

// Gives the index of a word in mLayers, or the word count if it isn't there: with three words, an
// unknown layer gives 3. AddWord relies on this.
int WordOrdering::FindWord(const Layer* aLayer) const {
    const auto word =
        std::find_if(mLayers.begin(), mLayers.end(), [&](auto& each) { return each.Get() == aLayer; });
    return static_cast<int>(word - mLayers.begin());
}

bool WordOrdering::IsRightToLeft() const { return mPage->GetData()->lang == 1; }

// Playing

void WordOrdering::Begin() {
    for (const auto& layer : mLayers) {
        if (!layer) continue;
        layer->SetInteractionType(Layer::InteractType::DragAndDrop);
        layer->SetInteractionTarget(mTarget.Get());
        layer->SetInteractionEnabled(true);
        // Each handler added here has its counterpart in Stop.
        layer->EventDragStart.Add(this, &WordOrdering::OnLayerDragStart);
        layer->EventDragSuccess.Add(this, &WordOrdering::OnLayerInPlace);
        layer->EventDragFailed.Add(this, &WordOrdering::OnLayerDropped);
    }
}

// The word leaves the sentence at once: a pause may end the drag without a drop.
void WordOrdering::OnLayerDragStart(Layer* aLayer) { TakeOut(*aLayer); }

// Runs after OnLayerDragStart has removed the word from mLayersInPlace. A word that is moved
// within the area is therefore appended anew and never listed twice.
void WordOrdering::OnLayerInPlace(Layer* aLayer) {
    AddTouchEvent(FindWord(aLayer), GetWordCount(), true);
    ++mStepCount;
    PlaySound(mEffectDrop);
    mLayersInPlace.push_back(aLayer->GetGuid());
    // A placed word stays draggable, so the player can still take it out before the sentence is
    // complete.
    aLayer->SetInteractionEnabled(true);
    aLayer->GetObject().SetParent(mLayout->GetObject(), false);
    aLayer->GetRect().SetScale(aLayer->GetData()->scale.GetXY());
    FitOnLayer(mLayout->GetObject());
    // Positions are counted here, not words. With three positions and one extra alternative there
    // are four words, and the check comes with the third word in place.
    if (mLayersInPlace.size() == mData.itemsnew.size()) Check();
}

void WordOrdering::OnLayerDropped(Layer* aLayer) {
    // Nothing has to be removed from the sentence, as the start of the drag has done that.
    ShowFailure(*aLayer);
    PlaySound(mEffectDrop);
}

void WordOrdering::Check() {
    if (IsInOrder()) return GameOver(true);
    // This also empties mLayersInPlace and disables each word, which is why the loop below has to
    // enable them again for the next try.
    SendAllBack();
    for (const auto& layer : mLayers) {
        if (!layer) continue;
        layer->SetInteractionEnabled(true);
        ShowFailure(*layer);
    }
    PlaySound(mEffectFailed);
}

// Compares the placed guids with the positions one by one. A word fits if it is one of the three
// accepted guids or reads like one of their layers, so two layers with the same text can stand in
// for each other.
bool WordOrdering::IsInOrder() const {
    const auto fits = [this](const Data::Item& item, const std::string& word) {
        return std::ranges::any_of(
            std::array{item.guid, item.alt1, item.alt2}, [&](const std::string& wanted) {
                Layer* layer = mPage->GetLayer(wanted);
                return word == wanted || (layer && ReadsLike(*layer, *mPage->GetLayer(word)));
            });
    };
    const auto& items = mData.itemsnew;
    // Both lists must have the same length, as std::equal takes its end from the items alone;
    // Check is called only then. For right-to-left pages the items are read from the back:
    // positions A, B, C match the drops C, B, A.
    return IsRightToLeft() ? std::equal(items.rbegin(), items.rend(), mLayersInPlace.begin(), fits)
                           : std::equal(items.begin(), items.end(), mLayersInPlace.begin(), fits);
}

void WordOrdering::ShowFailure(Layer& aLayer) const {
    aLayer.PlayAnimation(mData.animitemfailed, 0, 1, false);
}

void WordOrdering::GameOver(bool aVictory) {
    for (int i = 0; i < GetWordCount(); ++i) {
        Layer* layer = mLayers[static_cast<std::size_t>(i)].Get();
        if (layer) layer->SetInteractionType(Layer::InteractType::Disabled);
        AddTouchEvent(i, GetWordCount(), true);
    }
    Game::GameOver(aVictory);
    PlaySound(mEffectSuccess);
}

// Some books read the whole sentence out.
bool WordOrdering::IsSpeaking() const { return mEffectSuccess && mEffectSuccess->IsPassing(); }

std::shared_ptr<GamePlayResult> WordOrdering::GetGamePlayResult() const {
    auto result = std::make_shared<WordOrderingResult>(*Game::GetGamePlayResult());
    // Counts drops in the area, not completed sentences. Four positions filled wrongly once and
    // then correctly make 8 attempts for 4 elements.
    result->mNumberOfAttempts = mStepCount;
    result->mNumberOfElements = static_cast<int>(mData.itemsnew.size());
    return result;
}

// Back to the page

void WordOrdering::TakeOut(Layer& aLayer) {
    // Erasing a guid that isn't listed changes nothing, so this also works for words that were
    // never placed.
    std::erase(mLayersInPlace, aLayer.GetGuid());
    aLayer.GetObject().SetParent(mPage->GetLayerRoot(), true);
    aLayer.GetRect().SetScale(aLayer.GetData()->scale.GetXY());
}

// The word returns to the layer root before its transform is reset, so the reset acts under the
// parent that it had on the page.
void WordOrdering::SendBack(Layer& aLayer) {
    TakeOut(aLayer);
    aLayer.SetInteractionEnabled(false);
    aLayer.ResetInteraction();
    aLayer.ResetTransform();
}

void WordOrdering::SendAllBack() {
    for (const auto& layer : mLayers) {
        if (layer) SendBack(*layer);
    }
    // Moving layers between parents disturbs their order among each other, so it is refreshed once
    // after all have moved.
    if (mPage) mPage->RefreshLayerOrder();
}

void WordOrdering::Stop() {
    Game::Stop();
    // Leaves each word disabled at its old place; Begin enables them for another play.
    SendAllBack();
    for (const auto& layer : mLayers) {
        if (!layer) continue;
        layer->EventDragStart.Remove(this, &WordOrdering::OnLayerDragStart);
        layer->EventDragSuccess.Remove(this, &WordOrdering::OnLayerInPlace);
        layer->EventDragFailed.Remove(this, &WordOrdering::OnLayerDropped);
    }
}

// The area has gone over to the page.
void WordOrdering::OnDestroy() {
    Game::OnDestroy();
    if (mLayout) mLayout->GetObject().Destroy();
}
