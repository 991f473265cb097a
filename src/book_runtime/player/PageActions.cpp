/*
 * Carries out the actions that layers hold in their data, and looks up, adds and removes those
 * actions and the page's variables. `ExecuteLayerAction` is the gate: an action goes on to
 * `CarryOut` through the action budget, and is dropped while the page is paused or not playing.
 * `CarryOut` finds the target by guid and then acts on the book, a sound or a layer. The remaining
 * methods work on the records in the page and layer data, so what they change is the data itself
 * and not a copy.
 */
#include "base/Numbers.h"
#include "book_runtime/layers/CardLayer.h"
#include "book_runtime/layers/VideoLayer.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/Book.h"
#include "book_runtime/player/Page.h"
#include "scene/SceneObject.h"

// The lambda holds `aAction` by reference, so it may only be run before this call returns.
void Page::ExecuteLayerAction(const Xml::LayerAction& aAction) {
    if (mIsPlaying && !mIsPaused) mActionBudget.Run([&] { CarryOut(aAction); });
}

void Page::CarryOut(const Xml::LayerAction& aAction) {
    // One guid field serves both kinds of target, so both lists are searched and the action type
    // decides which result is used.
    const Ref<Layer> layer = GetLayer(aAction.target);
    const Ref<AudioEffect> effect = GetAudioEffect(aAction.target);
    using Type = Xml::LayerActionType;
    const auto type = static_cast<Type>(aAction.actiontype);

    // Page changes need no target, so they come before the check that gives up without a layer.
    if (type == Type::JumpToPage && Book::Instance) Book::Instance->JumpToPage(aAction.value);
    if (type == Type::ShowNextPage && Book::Instance) Book::Instance->ShowNextPage();
    if (effect) {
        if (type == Type::PlayAudio) effect->Play();
        if (type == Type::StopAudio) effect->Stop();
    }
    if (!layer) return;

    const auto video = layer.As<VideoLayer>();
    const auto card = layer.As<CardLayer>();
    switch (type) {
        case Type::Activate:
        case Type::Deactivate:
            // A layer that is being interacted with keeps its state; the action is dropped, not
            // put off.
            if (!layer->IsInteracting()) layer->SetActive(type == Type::Activate);
            break;
        case Type::PlayAnimation:
            layer->PlayAnimation(aAction.value, 0, 1, false);
            break;
        case Type::StopAnimation:
            layer->StopAnimation(aAction.value, false);
            break;
        case Type::LoopAnimation:
            layer->LoopAnimation(aAction.value);
            break;
        case Type::MoveToFront:
            // The front is the last place among the siblings, the back is index 0.
            layer->GetObject().SetAsLastSibling();
            break;
        case Type::MoveToBack:
            layer->GetObject().SetSiblingIndex(0);
            break;
        case Type::MoveToIndex: {
            // Text that is no integer counts as 0. Negative numbers are raised to 0 before the
            // cast, which would turn -1 into a huge index: "-3" gives 0, "2" gives 2.
            const auto index = Numbers::ParseInteger(aAction.value).value_or(0);
            layer->GetObject().SetSiblingIndex(static_cast<std::size_t>(std::max<std::int64_t>(index, 0)));
            break;
        }
        case Type::FlipCard:
            if (card) card->FlipCard();
            break;
        case Type::PlayVideo:
            if (video) video->PlayVideo();
            break;
        case Type::StopVideo:
            // Carried out as a pause, unlike `StopAudio`, which calls `Stop`.
            if (video) video->PauseVideo();
            break;
        case Type::SetVideoTime:
            if (video) video->JumpToTime(Numbers::ParseFinite(aAction.value).value_or(0));
            break;
        default:
            break;
    }
}

// Goes through the layers in list order and returns the first match. The pointer belongs to that
// layer's data and lasts no longer than the record does.
Xml::LayerAction* Page::GetLayerAction(std::string_view aGuid) const {
    for (const auto& layer : mLayers) {
        if (!layer) continue;
        if (Xml::LayerAction* found = Xml::FindByGuid(layer->GetData()->actions, aGuid)) return found;
    }
    return nullptr;
}

// A record passed in as `aAction` is added as it is, and the guid and both types are then ignored.
// The layer's data shares ownership, which keeps the returned pointer valid.
Xml::LayerAction* Page::CreateLayerAction(Layer* aLayer, Xml::LayerEventType aEventType,
                                          Xml::LayerActionType aActionType, const std::string& aGuid,
                                          std::shared_ptr<Xml::LayerAction> aAction) {
    if (!aLayer) return nullptr;
    if (!aAction) {
        aAction = std::make_shared<Xml::LayerAction>();
        if (!aGuid.empty()) aAction->guid = aGuid;
        aAction->eventtype = static_cast<int>(aEventType);
        aAction->actiontype = static_cast<int>(aActionType);
    }
    aLayer->GetData()->actions.push_back(aAction);
    return aAction.get();
}

void Page::RemoveLayerAction(Layer* aLayer, std::string_view aGuid) {
    if (aLayer) Xml::RemoveLastByGuid(aLayer->GetData()->actions, aGuid);
}

bool Page::HasVariable(Xml::VariableType aType) const {
    return mData && Xml::FindVariable(mData->variables, aType);
}
bool Page::HasVariable(std::string_view aName) const {
    return mData && Xml::FindVariable(mData->variables, aName);
}
// Call it only once `mData` is set; `HasVariable` answers false without it.
Xml::Variable* Page::GetVariable(std::string_view aName) const {
    return Xml::FindVariable(mData->variables, aName);
}

// With `aCreate` the result is never null, but a missing variable is added to the page's data.
// Without it, a missing variable gives null.
Xml::Variable* Page::GetVariable(Xml::VariableType aType, bool aCreate) {
    return aCreate ? &Xml::FindOrAddVariable(mData->variables, aType)
                   : Xml::FindVariable(mData->variables, aType);
}
