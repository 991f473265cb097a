/*
 * Shows a row of panels around a fractional place, mPlace, and brings it to rest on a whole one. A
 * swipe writes mPlace itself; otherwise HeadFor sets a target, Approach closes in on it frame by
 * frame, and Arrange puts the panels where mPlace says. In an endless row mTargetPlace may run
 * below 0 or past the last panel, and mTargetPanel is the same place wrapped into the row.
 * Changing and changed events go with the target, selecting and selected ones with the user's
 * hold.
 */
#include "ui/ScrollSnap.h"

#include "base/Clock.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Pointer.h"
#include "ui/RectTransform.h"
#include "ui/Toggle.h"

namespace {

constexpr float snapRate = 10;        // the way left shrinks by e to this power in a second
constexpr float shortestFlick = 6;    // units in the last move of a finger
constexpr float flickSeconds = 0.1f;  // after its last move, a finger has stopped
constexpr float edgeGive = 0.3f;      // of a pull past the first or last panel

// The remainder of a negative number is negative, hence the second step: -1 of 5 becomes 4.
int Wrap(int place, int count) { return count > 0 ? (place % count + count) % count : 0; }

}  // namespace

void ScrollSnap::Describe(Fields& fields) {
    ScrollView::Describe(fields);
    fields("startingPanel", startingPanel)("isEndless", isEndless)("fitsPanels", fitsPanels)("spacing",
                                                                                             spacing);
    fields("pagination", mPagination);
    fields("onPanelSelecting", onPanelSelecting)("onPanelSelected", onPanelSelected);
    fields("onPanelChanging", onPanelChanging)("onPanelChanged", onPanelChanged);
    fields.Value("panelCount", &ScrollSnap::GetPanelCount)
        .Value("currentPanel", &ScrollSnap::GetCurrentPanel)
        .Value("targetPanel", &ScrollSnap::GetTargetPanel)
        .Operation("GoToPanel", &ScrollSnap::GoToPanel)
        .Operation("GoToNextPanel", &ScrollSnap::GoToNextPanel)
        .Operation("GoToPreviousPanel", &ScrollSnap::GoToPreviousPanel)
        .Operation("Reset", &ScrollSnap::Reset);
}

void ScrollSnap::OnCreate() {
    ScrollView::OnCreate();
    isVertical = false;
    // A starting panel past the end is brought back by OnFrame, once there are panels to count.
    mCurrentPanel = mTargetPanel = mTargetPlace = startingPanel;
    mPlace = static_cast<float>(startingPanel);
}

void ScrollSnap::OnEnable() {
    ScrollView::OnEnable();
    Arrange();
}

void ScrollSnap::OnDisable() {
    ScrollView::OnDisable();
    mIsSwiping = false;
    // Tells onPanelSelected if a hold was still open, so that it doesn't stay open while disabled.
    SetHeld(false);
}

// Panels

std::vector<SceneObject*> ScrollSnap::GetPanels() const {
    if (!GetContent()) return {};
    auto panels = GetContent()->GetObject().GetChildren();
    std::erase_if(panels, [](const SceneObject* panel) { return !panel->IsActive(); });
    return panels;
}

void ScrollSnap::AddPanel(SceneObject& panel, int index) {
    if (!GetContent()) return;
    SceneObject& content = GetContent()->GetObject();
    if (panel.GetParent() != &content) panel.SetParent(content, false);
    panel.SetAsLastSibling();
    const auto panels = GetPanels();
    // The index counts active panels, while siblings include inactive ones, so it is translated
    // through the panel now at that place. An index out of range leaves the new one last.
    if (index >= 0 && index < std::ssize(panels))
        panel.SetSiblingIndex(panels[std::size_t(index)]->GetSiblingIndex());
}

float ScrollSnap::GetStride() const {
    const auto panels = GetPanels();
    if (panels.empty()) return 1;
    const RectTransform& measure = fitsPanels ? *GetViewport() : panels.front()->GetRect();
    // At least 1, because OnDrag divides by it.
    return std::max(measure.GetWidth() + spacing, 1.0f);
}

void ScrollSnap::Arrange() {
    const auto panels = GetPanels();
    if (panels.empty()) return;
    const float stride = GetStride();
    const bool isWrapping = IsWrapping();
    const RectTransform& viewport = *GetViewport();
    const Vec2 middle = GetContent()->ToLocal(viewport.ToScreen(viewport.GetLocalRect().Center()));
    const float shift = middle.x - GetContent()->GetLocalRect().Center().x;
    for (std::size_t i = 0; i < panels.size(); ++i) {
        float away = static_cast<float>(i) - mPlace;
        // Takes the nearer way round: with 5 panels and the place at 0, panel 4 is -1 away and
        // stands to the left of panel 0.
        if (isWrapping) away = std::remainder(away, static_cast<float>(panels.size()));
        RectTransform& rect = panels[i]->GetRect();
        rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
        rect.SetPivot({0.5f, 0.5f});
        if (fitsPanels) rect.SetSizeDelta(viewport.GetSize());
        rect.SetAnchoredPosition({(std::isfinite(shift) ? shift : 0) + away * stride, 0});
    }
    ShowPagination();
}

// Moving

void ScrollSnap::SetTargetPanel(int index) {
    // Jumps without events. The inner maximum keeps the upper bound from falling below 0 in an
    // empty row, which clamp doesn't allow.
    mCurrentPanel = mTargetPanel = mTargetPlace = std::clamp(index, 0, std::max(GetPanelCount() - 1, 0));
    mPlace = mSwipeStart = static_cast<float>(mTargetPlace);
    Arrange();
}

void ScrollSnap::GoToPanel(int index) {
    const int count = GetPanelCount();
    if (index < 0 || index >= count) return;
    const int way = index - mTargetPanel;
    // From panel 4 of 5 to panel 0 the way is -4, which the remainder turns into 1, so an endless
    // row goes one step on instead of four back.
    HeadFor(IsWrapping() ? mTargetPlace + static_cast<int>(std::remainder(way, count)) : index);
}

void ScrollSnap::Step(int panels) { HeadFor(mTargetPlace + panels); }

void ScrollSnap::HeadFor(int place) {
    const int count = GetPanelCount();
    mTargetPlace = IsWrapping() ? place : std::clamp(place, 0, std::max(count - 1, 0));
    const int panel = Wrap(mTargetPlace, count);
    // The same panel again is no change, as when a swipe snaps back; the row still glides to its
    // place, but without events.
    if (std::exchange(mTargetPanel, panel) == panel) return;
    mIsChanging = true;
    onPanelChanging();
}

void ScrollSnap::OnFrame() {
    FollowPress();
    if (GetPanelCount() == 0) return;
    // Panels may have gone since the last frame; the last one left becomes the target.
    if (mTargetPanel >= GetPanelCount()) SetTargetPanel(mTargetPanel);
    if (!mIsSwiping) Approach();
    Arrange();
}

void ScrollSnap::Approach() {
    // The exponent makes the glide independent of the frame rate: after 0.1 seconds about 37% of
    // the way is left, in however many frames.
    const float left = (static_cast<float>(mTargetPlace) - mPlace) * std::exp(-snapRate * Clock::GetDelta());
    mPlace = static_cast<float>(mTargetPlace) - left;
    if (std::abs(left) * GetStride() > 0.5f) return;
    // Within half a unit the row has arrived. The target place is wrapped here, so with 5 panels
    // place 5 becomes 0; Arrange shows both alike, and the number doesn't grow with each round.
    mCurrentPanel = mTargetPlace = mTargetPanel;
    mPlace = static_cast<float>(mTargetPlace);
    if (std::exchange(mIsChanging, false)) onPanelChanged();
}

// The user

void ScrollSnap::SetHeld(bool isHeld) {
    if (std::exchange(mIsHeld, isHeld) != isHeld) (isHeld ? onPanelSelecting : onPanelSelected)();
}

// A panel that is a button takes the press for itself, and yet nothing may move under the finger.
void ScrollSnap::FollowPress() {
    if (Pointer::IsPressedNow()) {
        const auto hits = Pointer::FindHits(Pointer::GetPosition());
        // The nearest ScrollSnap above the hit must be this one, so a press in a nested row
        // doesn't hold the outer one.
        if (!hits.empty() && hits.front()->GetAbove<ScrollSnap>() == this) SetHeld(true);
    } else if (!Pointer::IsDown() && !mIsSwiping) {
        SetHeld(false);
    }
}

void ScrollSnap::OnBeginDrag(const PointerEvent& event) {
    const Vec2 way = event.position - event.pressPosition;
    mIsSwiping = std::abs(way.x) > std::abs(way.y) && GetPanelCount() > 0;
    if (!mIsSwiping) return ScrollView::OnBeginDrag(event);  // which hands it to the list around this one
    mSwipeStart = mPlace;
    mLastMove = 0;
    SetHeld(true);
}

void ScrollSnap::OnDrag(const PointerEvent& event) {
    if (!mIsSwiping) return ScrollView::OnDrag(event);
    const RectTransform& viewport = *GetViewport();
    const float x = viewport.ToLocal(event.position).x;
    mLastMove = x - viewport.ToLocal(event.position - event.delta).x;
    mLastMoveTime = Clock::GetTime();
    // Counted from the start of the swipe, not summed up, so the give at the edges doesn't add up.
    // With a stride of 400, a finger 100 to the left adds 0.25.
    mPlace = mSwipeStart - (x - viewport.ToLocal(event.pressPosition).x) / GetStride();
    if (IsWrapping()) return;
    const float inside = std::clamp(mPlace, 0.0f, static_cast<float>(std::max(GetPanelCount() - 1, 0)));
    // Pulled to -0.5, the row shows -0.15.
    mPlace = inside + (mPlace - inside) * edgeGive;
}

void ScrollSnap::OnEndDrag(const PointerEvent& event) {
    if (!std::exchange(mIsSwiping, false)) return ScrollView::OnEndDrag(event);
    const bool isFlick =
        std::abs(mLastMove) >= shortestFlick && Clock::GetTime() - mLastMoveTime <= flickSeconds;
    // Released at 1.2, the row goes back to 1, but a flick to the left takes it on to 2 and one to
    // the right to 1. HeadFor keeps the result within a row that has ends.
    HeadFor(static_cast<int>(!isFlick        ? std::round(mPlace)
                             : mLastMove < 0 ? std::ceil(mPlace)
                                             : std::floor(mPlace)));
    SetHeld(false);
}

// A wheel goes on scrolling the page that the row lies on.
void ScrollSnap::OnScroll(const PointerEvent& event) {
    SceneObject* parent = GetObject().GetParent();
    if (auto* outer = parent ? parent->GetAbove<ScrollView>() : nullptr) return outer->OnScroll(event);
    const float steps = event.scroll.x + event.scroll.y;
    // Further wheel steps are ignored until the panel has arrived, so one turn doesn't rush
    // through the row.
    if (!mIsChanging && steps != 0) Step(steps < 0 ? 1 : -1);
}

// Pagination

void ScrollSnap::SetPagination(SceneObject* pagination) { mPagination = pagination; }

void ScrollSnap::ShowPagination() {
    if (!mPagination) return;
    int index = 0;
    for (Toggle* indicator : mPagination->GetAllBelow<Toggle>()) {
        indicator->SetOnSilently(index++ == mTargetPanel);
        // Indicators come and go with the panels.
        indicator->onValueChanged.Remove(this, &ScrollSnap::OnIndicatorChanged);
        indicator->onValueChanged.Add(this, &ScrollSnap::OnIndicatorChanged);
    }
}

void ScrollSnap::OnIndicatorChanged(bool isOn) {
    if (!isOn || !mPagination) return;
    int index = 0;
    for (const Toggle* indicator : mPagination->GetAllBelow<Toggle>()) {
        // The event doesn't say which indicator was switched on, and the old one may still be on
        // too. That one stands at the target's index and is passed over.
        if (indicator->IsOn() && index != mTargetPanel) return GoToPanel(index);
        ++index;
    }
}

REGISTER_COMPONENT(ScrollSnap);
