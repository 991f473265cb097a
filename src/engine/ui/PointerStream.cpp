/*
 * Queues what the window reports and, once a frame, turns the queue into handler calls and the
 * flags that others poll. Step takes the reports in order; Handle keeps the set of pressing
 * fingers and lets through what concerns the one that is the pointer. Takers are looked for along
 * paths of objects: mEntered follows the pointer, while mPressPath stays as it was at the press,
 * so a drag goes to what lay under its beginning.
 */
#include "ui/PointerStream.h"

#include <cmath>

#include "device/Application.h"
#include "scene/FrameLoop.h"
#include "ui/Handlers.h"
#include "ui/Keys.h"
#include "ui/Selectable.h"

namespace {

constexpr double doubleTapSeconds = 0.4;  // from press to press
constexpr float doubleTapReach = 2;       // in drag thresholds
// With a threshold of 15 pixels, a mouse drags beyond 10 and a finger beyond 15.
constexpr float mouseShare = 2 / 3.0f;    // of the drag threshold, since a mouse doesn't roll

}  // namespace

PointerStream::PointerStream() {
    Application::EventPause().Add([](bool isPaused) {
        if (isPaused) Pointer::Cancel();
    });
}

PointerStream& PointerStream::Get() {
    static PointerStream stream;
    return stream;
}

void PointerStream::Add(const Report& report) {
    // Moves of one finger in a row shrink to the newest. No way is lost, as Move measures its
    // delta from the last position handled.
    const bool isSameMove = report.kind == Report::Kind::Move && !mReports.empty() &&
                            mReports.back().kind == Report::Kind::Move &&
                            mReports.back().finger == report.finger;
    if (isSameMove) mReports.pop_back();
    mReports.push_back(report);
}

void PointerStream::Step() {
    mIsPressedNow = mIsReleasedNow = mIsScrolledNow = false;
    // A finger lifted in the last frame leaves now, so its exits come one frame after the up.
    if (mIsLifted) mIsOnScreen = mIsLifted = false;
    FollowPointer();
    while (!mReports.empty()) {
        const Report report = mReports.front();
        // The report that breaks the loop stays at the front, and those behind it wait for the
        // next frame too.
        const bool isChange = report.kind == Report::Kind::Press || report.kind == Report::Kind::Release;
        // A frame shows one press or one release, so that those who poll don't miss a quick tap.
        if (isChange && IsPointer(report) && (mIsPressedNow || mIsReleasedNow)) break;
        mReports.pop_front();
        Handle(report);
    }
}

bool PointerStream::IsPointer(const Report& report) const {
    // If fingers 1 and 2 press and 1 lifts, 2 doesn't take over: its moves are dropped until it
    // presses anew.
    if (mIsDown) return report.finger == mFinger;
    return report.kind == Report::Kind::Press || report.finger == Pointer::mouse;
}

bool PointerStream::IsSecondTap(const Report& press) const {
    // The time kept is that of the click's press. After a click pressed at 10.0, a press at 10.3
    // is dropped and leaves that time as it is, so one at 10.5 passes.
    if (!press.time || !mClickTime || std::abs(*press.time - *mClickTime) > doubleTapSeconds) return false;
    const float reach = doubleTapReach * static_cast<float>(Pointer::GetDragThreshold());
    return (press.position - mPressPosition).Length() <= reach;
}

void PointerStream::Handle(const Report& report) {
    const bool isPointer = IsPointer(report);
    switch (report.kind) {
        case Report::Kind::Press:
            // The finger isn't put into mFingers, so the release that follows finds nothing to
            // erase and does nothing.
            if (IsSecondTap(report)) break;
            if (mFingers.insert(report.finger).second && isPointer) Press(report);
            break;
        case Report::Kind::Move:
            if (isPointer) Move(report.position);
            break;
        case Report::Kind::Release:
            if (mFingers.erase(report.finger) && isPointer) Release(true);
            break;
        case Report::Kind::Scroll:
            mIsScrolledNow = true;
            Scroll(report);
            break;
        case Report::Kind::Cancel:
            mFingers.clear();
            if (mIsDown) Release(false);
            break;
    }
}

void PointerStream::Press(const Report& report) {
    mFinger = report.finger;
    mIsDown = mIsPressedNow = mIsOnScreen = true;
    mIsLifted = mHasMoved = false;
    mPosition = mPressPosition = report.position;
    mPressTime = report.time;
    ForgetClick();
    FollowPointer();

    mPressPath = mEntered;
    mPressed = FindOn<IPointerDownHandler>(mPressPath);
    mClicked = FindOn<IPointerClickHandler>(mPressPath);
    Keys::SetFocus(FindOn<IFocusHandler>(mPressPath).Get());
    Handlers::Tell(mPressed, &IPointerDownHandler::OnPointerDown, Describe());
}

void PointerStream::Move(Vec2 position) {
    mDelta = position - mPosition;
    mPosition = position;
    mIsOnScreen = true;
    mIsLifted = false;
    FollowPointer();
    if (mDragged) {
        Handlers::Tell(mDragged, &IDragHandler::OnDrag, Describe());
    } else if (mIsDown && !mHasMoved) {
        const auto threshold = static_cast<float>(Pointer::GetDragThreshold());
        // Stays set for the rest of the press, so BeginDrag is tried once, whether or not it finds
        // a taker.
        mHasMoved = (mPosition - mPressPosition).Length() >
                    (mFinger == Pointer::mouse ? mouseShare * threshold : threshold);
        if (mHasMoved) BeginDrag();
    }
    mDelta = {};
}

void PointerStream::BeginDrag() {
    mDragged = FindOn<IDragHandler>(mPressPath);
    if (!mDragged) return;
    // A button in a list loses its click to the list, while an object that takes both keeps it.
    if (mClicked != mDragged) mClicked = {};
    if (mPressed != mDragged) LetGo();
    Handlers::Tell(mDragged, &IBeginDragHandler::OnBeginDrag, Describe());
}

void PointerStream::DropClick() {
    mClicked = {};
    LetGo();
}

void PointerStream::LetGo() {
    Handlers::Tell(std::exchange(mPressed, {}), &IPointerUpHandler::OnPointerUp, Describe());
}

void PointerStream::Release(bool isClick) {
    mIsDown = false;
    mIsReleasedNow = true;
    mIsLifted = mFinger != Pointer::mouse;
    Handlers::Tell(mPressed, &IPointerUpHandler::OnPointerUp, Describe());
    // The nearest click handler under the pointer must be the one found at the press, so sliding
    // off loses the click.
    if (isClick && mClicked && FindOn<IPointerClickHandler>(mEntered) == mClicked) {
        const auto* control = mClicked->Get<Selectable>();
        // Set before the click is told, so that its handler can still forget it. A control that
        // can't interact leaves it unset and doesn't swallow the next press.
        if (!control || control->CanInteract()) mClickTime = mPressTime;
        Handlers::Tell(mClicked, &IPointerClickHandler::OnPointerClick, Describe());
    }
    Handlers::Tell(mDragged, &IEndDragHandler::OnEndDrag, Describe());
    mPressed = mClicked = mDragged = {};
}

void PointerStream::Scroll(const Report& report) const {
    PointerEvent event = Describe();
    event.position = report.position;
    event.scroll = report.steps;
    Handlers::Tell(FindOn<IScrollHandler>(FindPath(report.position)), &IScrollHandler::OnScroll, event);
}

// Leaves what the pointer has left, from the inside out, and enters what is new, from the outside in.
void PointerStream::FollowPointer() {
    // mEntered is replaced before the first handler is told, so exits carry the new hit too.
    // Between two buttons of one panel, the panel itself is told nothing.
    const Path old = std::exchange(mEntered, mIsOnScreen ? FindPath(mPosition) : Path());
    const Path now = mEntered;
    const auto isOn = [](const Path& path, const Ref<SceneObject>& object) {
        return std::find(path.begin(), path.end(), object) != path.end();
    };
    for (const auto& object : old) {
        if (!isOn(now, object)) Handlers::Tell(object, &IPointerExitHandler::OnPointerExit, Describe());
    }
    for (auto object = now.rbegin(); object != now.rend(); ++object) {
        if (!isOn(old, *object)) Handlers::Tell(*object, &IPointerEnterHandler::OnPointerEnter, Describe());
    }
}

PointerStream::Path PointerStream::FindPath(Vec2 position) {
    const auto hits = Pointer::FindHits(position);
    Path path;
    // What lies behind the topmost hit gets nothing, unless it is also one of its parents.
    for (SceneObject* object = hits.empty() ? nullptr : hits.front(); object; object = object->GetParent()) {
        path.emplace_back(object);
    }
    return path;
}

template <class Handler>
Ref<SceneObject> PointerStream::FindOn(const Path& path) {
    for (const auto& object : path) {
        if (object && Handlers::Has<Handler>(*object)) return object;
    }
    return {};
}

PointerEvent PointerStream::Describe() const {
    PointerEvent event;
    event.position = mPosition;
    event.delta = mDelta;
    event.pressPosition = mPressPosition;
    if (!mEntered.empty()) event.hit = mEntered.front();
    event.pressed = mPressed;
    event.dragged = mDragged;
    event.isDragging = static_cast<bool>(mDragged);
    return event;
}

static const FrameLoop::Registration step(FrameStep::Pointer, [] { PointerStream::Get().Step(); });
