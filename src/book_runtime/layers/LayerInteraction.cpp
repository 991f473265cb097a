/*
 * Turns pointer events into presses, holds and drags, as the interaction type of the record says.
 * A touch raises mIsInteracing, which the later events require, and lifting the finger takes it
 * down at the end of the frame. A drag ends in ValidateEndDrag(), which either places the piece on
 * its target or puts it back, and OnFrame() then keeps a placed piece on a target that moves.
 * Switching the interaction off in the middle of a touch ends it through BreakOffInteraction().
 */
#include "book_runtime/layers/Layer.h"
#include "scene/SceneObject.h"
#include "ui/Canvas.h"
#include "ui/RectTransform.h"

namespace {

// A dragged layer is drawn above the others of its page.
constexpr int dragSortingOrder = 5;

Routine StopAtEndOfFrame(Ref<Layer> aLayer) {
    // Until then IsInteracting() stays true for whoever asks in the frame in which the finger
    // lifts.
    co_await EndOfFrame();
    aLayer->StopInteraction();
}

void DrawAmongOthers(const Layer& aLayer) {
    if (auto* canvas = aLayer.GetObject().Get<Canvas>()) canvas->Destroy();
}

// Goes back to the position in the record, which need not be where the drag began.
void PutBack(const Layer& aLayer) { aLayer.GetRect().SetLocalPosition(aLayer.GetData()->position.GetXY()); }

}  // namespace

void Layer::SetInteractionEnabled(bool aIsEnabled) {
    mInteractEnabled = aIsEnabled;
    if (aIsEnabled) mIsPlaced = false;
    if (aIsEnabled || GetInteractionType() == InteractType::Disabled) return;
    if (mIsInteracing && !mIsPlaced) BreakOffInteraction();
    StopInteraction();
}

// Nobody hears the finger lift any more, and what the touch has begun would go on for ever.
void Layer::BreakOffInteraction() {
    if (GetInteractionType() == InteractType::Hold) FireEventActions(Xml::LayerEventType::OnHoldEnd);
    // The flag falls before the actions run, so an action that disables this layer again doesn't
    // put the piece back twice.
    if (!std::exchange(mIsCarried, false)) return;
    DrawAmongOthers(*this);
    PutBack(*this);  // or the piece could stay where no finger reaches it
    FireEventActions(Xml::LayerEventType::OnDragFailed);
    FireEventActions(Xml::LayerEventType::OnDragEnd);
}

Layer::InteractType Layer::GetInteractionType() const {
    return static_cast<InteractType>(mData ? mData->interacttype : 0);
}

void Layer::SetInteractionType(InteractType aType) {
    SetInteractionTarget(nullptr);
    mData->interacttype = static_cast<int>(aType);
}

int Layer::GetInteractionLimit() const { return mData ? mData->interactlimit : 0; }
void Layer::SetInteractionLimit(int aLimit) { mData->interactlimit = aLimit; }

void Layer::SetInteractionTarget(Layer* aTarget) {
    mInteractTarget = aTarget;
    mData->target = aTarget ? aTarget->GetGuid() : "";
    EventTargetChanged();
}

void Layer::StopInteraction() { mIsInteracing = mIsCarried = false; }

void Layer::StopInteractionAtEndOfFrame() {
    if (GetObject().IsActiveInTree()) {
        StartRoutine(StopAtEndOfFrame(this));
    } else {
        StopInteraction();
    }
}

// The piece stays where it is, but no longer follows its target. Interaction that a successful
// drop switched off stays off until SetInteractionEnabled(true).
void Layer::ResetInteraction() {
    if (mIsInteracing) StopInteraction();
    mInteractSuccessful = mIsPlaced = false;
    mInteractCount = 0;
}

void Layer::OnPointerDown(const PointerEvent&) {
    EventPointerDown(this);
    const InteractType type = GetInteractionType();
    const bool isPressed = type == InteractType::Press || type == InteractType::Hold;
    // A limit of 0 or less means none. With a limit of 2 the third touch is refused, and a press
    // counts even if the finger lifts elsewhere.
    const bool isWithinLimit = GetInteractionLimit() <= 0 || mInteractCount < GetInteractionLimit();
    if (!isPressed || mIsInteracing || !IsInteractionEnabled() || !isWithinLimit) return;
    mIsInteracing = true;
    ++mInteractCount;
    if (type == InteractType::Hold) {
        EventHoldStart(this);
        FireEventActions(Xml::LayerEventType::OnHoldStart);
    }
}

void Layer::OnPointerUp(const PointerEvent& aPointer) {
    EventPointerUp(this);
    if (!mIsInteracing || !IsInteractionEnabled()) return;
    const InteractType type = GetInteractionType();
    if (type == InteractType::Press && IsVectorInside(GetRect(), aPointer.position)) {
        EventPressed(this);
        FireEventActions(Xml::LayerEventType::OnClick);
    } else if (type == InteractType::Hold) {
        EventHoldEnd(this);
        FireEventActions(Xml::LayerEventType::OnHoldEnd);
    }
    StopInteractionAtEndOfFrame();
}

void Layer::OnPointerExit(const PointerEvent&) {
    if (!mIsInteracing || GetInteractionType() != InteractType::Hold) return;
    EventHoldEnd(this);
    FireEventActions(Xml::LayerEventType::OnHoldEnd);
    // Stops at once, so that the finger lifting later doesn't end the hold a second time in
    // OnPointerUp().
    StopInteraction();
}

void Layer::OnBeginDrag(const PointerEvent& aPointer) {
    if (!IsInteractionEnabled() || GetInteractionType() != InteractType::DragAndDrop || mIsInteracing) return;
    mIsInteracing = mIsCarried = true;
    mInteractStickToTarget = false;
    // Keeps the point of grip: a layer at (100, 100) taken at (110, 95) has the offset (-10, 5),
    // and with the finger at (210, 195) it lies at (200, 200).
    mInteractOffset = GetPosition() - aPointer.position;
    if (!GetObject().Get<Canvas>()) {
        auto& canvas = GetObject().Add<Canvas>();
        canvas.SetOverridingSorting(true);
        canvas.SetSortingOrder(dragSortingOrder);
    }
    EventDragStart(this);
    FireEventActions(Xml::LayerEventType::OnDragStart);
}

void Layer::OnDrag(const PointerEvent& aPointer) {
    if (!IsInteractionEnabled() || !mIsInteracing || GetInteractionType() != InteractType::DragAndDrop)
        return;
    GetRect().SetPosition(aPointer.position + mInteractOffset);
}

void Layer::OnEndDrag(const PointerEvent&) {
    // Cleared ahead of the checks, since a piece that still counted as carried would ignore the
    // position keys of its animations.
    mIsCarried = false;
    if (!IsInteractionEnabled() || !mIsInteracing || GetInteractionType() != InteractType::DragAndDrop)
        return;
    ValidateEndDrag(GetInteractionTarget());
    DrawAmongOthers(*this);
    EventDragEnd(this);
    FireEventActions(Xml::LayerEventType::OnDragEnd);
    StopInteractionAtEndOfFrame();
}

bool Layer::IsVectorInside(const RectTransform& aRect, Vec2 aScreenPoint) {
    return aRect.Contains(aScreenPoint);
}

bool Layer::IsAboveLayer(const Layer* aTarget) const {
    if (!aTarget) return false;
    const RectTransform& target = aTarget->GetRect();
    // The first point is where the finger is, the second where the layer is; one of them inside
    // the target is enough.
    return IsVectorInside(target, GetPosition() - mInteractOffset) || IsVectorInside(target, GetPosition());
}

void Layer::ValidateEndDrag(Layer* aTarget) {
    // Without a target this is false, and the piece goes back.
    mInteractSuccessful = IsAboveLayer(aTarget);
    if (mInteractSuccessful) {
        GetRect().SetPosition(aTarget->GetPosition());
        // Set directly, because SetInteractionEnabled(false) would end the interaction at once and
        // not at the end of the frame.
        mInteractEnabled = false;
        mIsPlaced = mInteractStickToTarget = true;
        EventDragSuccess(this);
        FireEventActions(Xml::LayerEventType::OnDragSuccess);
    } else {
        PutBack(*this);
        EventDragFailed(this);
        FireEventActions(Xml::LayerEventType::OnDragFailed);
    }
}

bool Layer::HasLanded() const { return mInteractSuccessful && mInteractStickToTarget; }

void Layer::OnFrame() {
    // Both flags are needed: enabling the interaction clears only mIsPlaced, and playing an
    // animation clears only mInteractStickToTarget.
    const bool isSticking =
        mIsPlaced && HasLanded() && mInteractTarget && GetInteractionType() == InteractType::DragAndDrop;
    if (isSticking) GetRect().SetPosition(mInteractTarget->GetPosition());
}
