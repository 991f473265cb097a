/*
 * Moves the content by drag, wheel, code and its own momentum. OnBeginDrag settles who gets the
 * drag, this view or one around it, and that holds until OnEndDrag. In an own drag, OnDrag adds up
 * the finger's way in mPulledPosition, Pull turns that into a place for the content, and OnFrame
 * measures the speed. Afterwards Glide uses that speed up or springs back over an edge. OnFrame
 * ends by comparing the place of view and content with the last one and raises onValueChanged if
 * they differ.
 */
#include "ui/ScrollView.h"

#include "base/Clock.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Pointer.h"
#include "ui/RectTransform.h"

namespace {

// Less than this beyond the viewport counts as content that fits.
constexpr float tolerance = 0.01f;

// A touch on content that glides faster, in units a second, only stops it: nobody aims at what rushes by.
constexpr float readableSpeed = 300;

// How far content follows a pull over its edge, and back: less and less, and never further than half the
// view.
float Stretch(float pull, float length) {
    // A pull of 100 in a view of 400 gives 100 * 400 / 600, about 67; a huge pull comes close to
    // 200.
    return length > 0 ? pull * length / (2 * std::abs(pull) + length) : 0;
}
// The inverse of Stretch: 67 in a view of 400 gives back about 100. At half the view or more there
// is no such pull, and the result is 0.
float Unstretch(float stretch, float length) {
    const float left = length - 2 * std::abs(stretch);
    return left > 0 ? stretch * length / left : 0;
}

// Returns to 0 without swinging over.
void SpringBack(float& offset, float& velocity, float duration, float seconds) {
    // This is the exact solution of a critically damped spring, not a step by step sum, so the
    // frame rate hardly changes the movement. With a duration of 0.1 the pace is 20, and an offset
    // of 100 that starts at rest is about 41 after 0.1 seconds.
    const float pace = 2 / std::max(duration, 0.01f);
    const float drive = velocity + pace * offset;
    const float decay = std::exp(-pace * seconds);
    offset = (offset + drive * seconds) * decay;
    velocity = (velocity - pace * drive * seconds) * decay;
    // The curve only comes ever closer to 0, so the last bit is cut off; otherwise Glide would
    // never find it at rest.
    if (std::abs(offset) < 0.1f && std::abs(velocity) < 10) offset = velocity = 0;
}

}  // namespace

void ScrollView::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("content", mContent)("isHorizontal", isHorizontal)("isVertical", isVertical)("movement", movement);
    fields("elasticity", elasticity)("decelerationRate", decelerationRate)("sensitivity", sensitivity);
    fields("onValueChanged", onValueChanged);
    fields.Value("horizontalPosition", &ScrollView::GetHorizontalPosition);
    fields.Value("verticalPosition", &ScrollView::GetVerticalPosition);
    fields.Operation("SetHorizontalPosition", &ScrollView::SetHorizontalPosition);
    fields.Operation("SetVerticalPosition", &ScrollView::SetVerticalPosition);
}

// A result other than null also means that mContent is set. Several methods here test only the
// viewport and then use the content.
RectTransform* ScrollView::GetViewport() const {
    SceneObject* parent = mContent ? mContent->GetObject().GetParent() : nullptr;
    return parent ? &parent->GetRect() : nullptr;
}

Vec2 ScrollView::GetNormalizedPosition() const {
    const Place place = GetPlace();
    const Vec2 hidden = place.GetHidden();
    // With 600 units hidden and the content's left edge 150 left of the view's, x is 150 / 600 =
    // 0.25. Where nothing is hidden there is no division, and the result is 0 for x and 1 for y.
    const Vec2 before = place.view.Position() - place.content.Position();
    return {hidden.x > tolerance ? before.x / hidden.x : 0, hidden.y > tolerance ? before.y / hidden.y : 1};
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
    if (!mContent) return;
    // A higher position means that the content moves left or down, hence the current one minus the
    // wanted one: from 0.25 to 0.75 with 600 hidden is -300. An axis on which the content fits has
    // nothing hidden and stays.
    const Vec2 way = (GetNormalizedPosition() - position) * GetPlace().GetHidden();
    StopMovement();
    SetContentPosition(mContent->GetAnchoredPosition() + way);
}

bool ScrollView::Reveal(const RectTransform& part) {
    const RectTransform* viewport = GetViewport();
    if (!viewport) return false;
    const Rect view = viewport->GetScreenRect();
    const Rect place = part.GetScreenRect();
    // In a view from 0 to 400, a part from 350 to 500 gives -100. If the part is larger than the
    // view, the outer max and min let its left and top edges win.
    const Vec2 way = OnlyScrolled({std::max(std::min(0.0f, view.Right() - place.Right()), view.x - place.x),
                                   std::min(std::max(0.0f, view.y - place.y), view.Top() - place.Top())});
    StopMovement();
    // The way was measured on the screen, so it is divided by the scale to get the content's
    // units.
    SetContentPosition(mContent->GetAnchoredPosition() + way / viewport->GetScreenScale());
    return way != Vec2();
}

// Expects mContent to be set; the callers have tested it, or the viewport, before.
void ScrollView::SetContentPosition(Vec2 position) { mContent->SetAnchoredPosition(position); }

ScrollView::Place ScrollView::GetPlace() const {
    const RectTransform* viewport = GetViewport();
    if (!viewport) return {};
    const Rect view = viewport->GetLocalRect();
    const Rect local = mContent->GetLocalRect();
    const Vec2 position = mContent->GetLocalPosition() + local.Position() * mContent->GetScale();
    const Vec2 size = local.Size() * mContent->GetScale();
    // Content that fits rests where its pivot says: at the top, say, or in the middle.
    const Vec2 free{std::max(0.0f, view.width - size.x), std::max(0.0f, view.height - size.y)};
    // Content that is too small is treated as if it filled the view, with the free space shared
    // out by the pivot. With 100 free and a pivot of 1 in y, all of it lies below, so the content
    // rests at the top; with 0.5 there is 50 on either side.
    const Vec2 start = position - free * mContent->GetPivot();
    return {view, {start.x, start.y, size.x + free.x, size.y + free.y}};
}

// From `position` of the content to the nearest one that shows nothing beyond its edges.
Vec2 ScrollView::FindWayBack(Vec2 position) const {
    // `position` need not be where the content is now: the present place is shifted by the
    // difference. GetPlace makes the content at least as large as the view, so on each axis only
    // one of the two edges can be wrong.
    const auto [view, content] = GetPlace();
    const Vec2 way = position - mContent->GetAnchoredPosition();
    const Vec2 start = content.Position() + way;
    const Vec2 end = start + content.Size();
    return OnlyScrolled({std::min(0.0f, view.x - start.x) + std::max(0.0f, view.Right() - end.x),
                         std::min(0.0f, view.y - start.y) + std::max(0.0f, view.Top() - end.y)});
}

// The view around this one, for a movement across this one's direction.
ScrollView* ScrollView::FindOuter(bool isSideways) const {
    // A view that scrolls both ways keeps every movement. The search starts at the parent, or it
    // would find this view itself.
    const bool isAcross = isSideways ? !isHorizontal : !isVertical;
    const SceneObject* parent = GetObject().GetParent();
    return isAcross && parent ? FindAround(*parent) : nullptr;
}

ScrollView* ScrollView::FindAround(const SceneObject& object) {
    ScrollView* view = object.GetAbove<ScrollView>();
    return view && view->IsRunning() ? view : nullptr;
}

void ScrollView::OnBeginDrag(const PointerEvent& event) {
    const Vec2 way = event.position - event.pressPosition;
    // The whole way since the press decides, not the last step; a tie counts as upright.
    mOuter = FindOuter(std::abs(way.x) > std::abs(way.y));
    if (mOuter) return mOuter->OnBeginDrag(event);
    if (!mContent) return;

    mIsDragging = true;
    StopMovement();
    const Vec2 position = mMeasuredPosition = mContent->GetAnchoredPosition();
    const Vec2 back = FindWayBack(position);
    const Vec2 size = GetPlace().view.Size();
    // Content caught while it is stretched over an edge already stands for a longer pull. Working
    // that pull out lets an elastic view go on from where it is, without a jump at the first
    // OnDrag.
    mPulledPosition = position + back - Vec2{Unstretch(back.x, size.x), Unstretch(back.y, size.y)};
}

void ScrollView::OnDrag(const PointerEvent& event) {
    if (mOuter) return mOuter->OnDrag(event);
    const RectTransform* viewport = GetViewport();
    if (!mIsDragging || !viewport) return;
    // Both points are converted, so the difference is in the viewport's units whatever its scale.
    Pull(OnlyScrolled(viewport->ToLocal(event.position) - viewport->ToLocal(event.position - event.delta)));
}

void ScrollView::Pull(Vec2 way) {
    mPulledPosition += way;
    const Vec2 back = movement == Movement::Free ? Vec2() : FindWayBack(mPulledPosition);
    // A clamped view forgets the pull beyond the edge, so the content follows as soon as the
    // finger turns back. An elastic one remembers it, and the content returns along the same
    // curve.
    if (movement == Movement::Clamped) mPulledPosition += back;
    if (movement != Movement::Elastic) return SetContentPosition(mPulledPosition);
    const Vec2 size = GetPlace().view.Size();
    SetContentPosition(mPulledPosition + back - Vec2{Stretch(back.x, size.x), Stretch(back.y, size.y)});
}

void ScrollView::OnEndDrag(const PointerEvent& event) {
    // Cleared before the call, so the next drag is decided anew.
    if (mOuter) return std::exchange(mOuter, nullptr)->OnEndDrag(event);
    // A finger that is lifted in the frame after its last move has not stopped before.
    const bool hasMovedNow = mIsDragging && mContent && mContent->GetAnchoredPosition() != mMeasuredPosition;
    // Without a move since the last measurement there is nothing to add; measuring again would
    // only lower the speed.
    if (hasMovedNow) MeasureVelocity();
    mIsDragging = false;
}

void ScrollView::OnScroll(const PointerEvent& event) {
    const bool isSideways = std::abs(event.scroll.x) > std::abs(event.scroll.y);
    if (ScrollView* outer = FindOuter(isSideways)) return outer->OnScroll(event);
    if (!mContent) return;
    constexpr float unitsForStep = 100;
    // Most wheels turn one way only, so they also move a row that lies in nothing else that scrolls.
    const Vec2 steps = isVertical || isSideways ? -event.scroll : Vec2{event.scroll.y, 0};
    StopMovement();
    const Vec2 position = mContent->GetAnchoredPosition() + OnlyScrolled(steps) * sensitivity * unitsForStep;
    // The wheel stops at the edges in every kind of movement, even in an elastic or free one.
    SetContentPosition(position + FindWayBack(position));
}

void ScrollView::OnFrame() {
    if (!GetViewport()) return;
    if (mIsDragging) {
        MeasureVelocity();
    } else {
        const bool isCaught = mIsEntered && Pointer::IsPressedNow();
        // Must come before StopMovement, which clears the speed that is tested here.
        if (isCaught && mVelocity.Length() > readableSpeed) Pointer::DropClick();
        if (isCaught) StopMovement();
        Glide(Clock::GetDelta());
    }
    // Glide has to run before mToldPlace is replaced, since it compares the sizes with those of
    // the last frame. The first frame after enabling only stores the place and raises nothing.
    const Place place = GetPlace();
    if (mToldPlace && *mToldPlace != place) onValueChanged(GetNormalizedPosition());
    mToldPlace = place;
}

void ScrollView::MeasureVelocity() {
    const float seconds = Clock::GetDelta();
    if (seconds <= 0) return;
    const Vec2 position = mContent->GetAnchoredPosition();
    // Smooths out uneven moves: at a steady 1000 units a second the speed reads 700, 910, 973. A
    // finger that rests before it lifts leaves 30 percent of it after each frame, so the content
    // hardly glides on.
    mVelocity += 0.7f * ((position - mMeasuredPosition) / seconds - mVelocity);
    mMeasuredPosition = position;
}

void ScrollView::Glide(float seconds) {
    const Vec2 old = mContent->GetAnchoredPosition();
    Vec2 back = movement == Movement::Free ? Vec2() : FindWayBack(old);
    if (back == Vec2() && mVelocity == Vec2()) return;
    // In a window of another size the content takes some frames to find its own. It isn't too short until
    // then.
    const Place place = GetPlace();
    const bool isSettling = mToldPlace && (place.view.Size() != mToldPlace->view.Size() ||
                                           place.content.Size() != mToldPlace->content.Size());
    if (back != Vec2() && isSettling) return;

    mVelocity = OnlyScrolled(mVelocity);
    const Vec2 rest = old + back;
    Vec2 position = old;
    const auto move = [&](float Vec2::*axis) {
        float& velocity = mVelocity.*axis;
        if (movement == Movement::Elastic && std::abs(back.*axis) > tolerance) {
            // Measured from the resting place to the content, so the opposite of the way back. The
            // speed carries over, and a fast glide runs some way past the edge before it returns.
            float offset = -(back.*axis);
            SpringBack(offset, velocity, elasticity, seconds);
            position.*axis = rest.*axis + offset;
        } else {
            // The power makes the loss depend on time and not on the number of frames: at 0.135, a
            // speed of 1000 is 135 after a second.
            velocity *= std::pow(decelerationRate, seconds);
            if (std::abs(velocity) < 1) velocity = 0;
            position.*axis += velocity * seconds;
        }
    };
    move(&Vec2::x);
    move(&Vec2::y);

    if (movement == Movement::Clamped) {
        // Checked again after the step, which may have crossed an edge. Only the axis that hit one
        // loses its speed.
        back = FindWayBack(position);
        position += back;
        if (back.x != 0) mVelocity.x = 0;
        if (back.y != 0) mVelocity.y = 0;
    }
    if (position != old) SetContentPosition(position);
}

void ScrollView::OnDisable() {
    mIsDragging = mIsEntered = false;
    mOuter = nullptr;
    StopMovement();
    // The place may change while this is switched off; forgetting it keeps that from being
    // reported or taken for a change of size.
    mToldPlace.reset();
}

REGISTER_COMPONENT(ScrollView);
