/*
 * Turns clicks on a button into velocity for a scroll view. On each frame the button is made
 * clickable only if content is still hidden on its side, and a click tests the same again. The
 * view itself carries the movement on from the velocity it is given.
 */
#include "ui_kit/scrolling/ScrollRectButton.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Button.h"
#include "ui/RectTransform.h"
#include "ui/ScrollView.h"

REGISTER_COMPONENT(ScrollRectButton);

void ScrollRectButton::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("scrollView", mScrollRect)("direction", mDirection)("speed", mSpeed);
}

void ScrollRectButton::OnStart() {
    mButton = GetObject().Get<Button>();
    if (mButton) mButton->onClick.Add(this, &ScrollRectButton::OnButtonClicked);
}

void ScrollRectButton::OnFrame() {
    if (mButton && mScrollRect && mScrollRect->GetViewport()) mButton->SetInteractable(CanMove());
}

bool ScrollRectButton::CanMove() const {
    const Vec2 hidden = mScrollRect->GetContent()->GetSize() - mScrollRect->GetViewport()->GetSize();
    // With 400 hidden, a position of 0.25 means 100 before and 300 after. Vertically 0 is the
    // lower end, so `before` is what lies below and `after` what lies above.
    const Vec2 before = mScrollRect->GetNormalizedPosition() * hidden;
    const Vec2 after = hidden - before;
    constexpr float tolerance = 0.5f;  // a view that springs back comes only near its end
    switch (mDirection) {
        case Direction::Left:
            // Content smaller than the view makes `hidden` negative, and there is nothing to move
            // to.
            return hidden.x > 0 && before.x > tolerance;
        case Direction::Right:
            return hidden.x > 0 && after.x > tolerance;
        case Direction::Up:
            return hidden.y > 0 && after.y > tolerance;
        default:
            return hidden.y > 0 && before.y > tolerance;
    }
}

void ScrollRectButton::OnButtonClicked() {
    if (!mScrollRect || !mScrollRect->GetViewport() || !CanMove()) return;
    // The content moves against the arrow.
    constexpr Vec2 pushes[] = {{1, 0}, {-1, 0}, {0, -1}, {0, 1}};
    // The direction's value is the index, so the pushes must keep the order of the enum.
    const Vec2 velocity = mScrollRect->GetVelocity() + pushes[static_cast<int>(mDirection)] * mSpeed;
    const float limit = std::abs(mSpeed);
    // Clicks add up only to the limit: at speed 100, a push onto 60 the same way gives 100, and
    // one against it gives -40.
    mScrollRect->SetVelocity({std::clamp(velocity.x, -limit, limit), std::clamp(velocity.y, -limit, limit)});
}
