/*
 * Copies the target's y position to a rectangle and leaves its x alone, when enabled, on request,
 * and on frames where the two have drifted apart.
 */
#include "ui_kit/scrolling/MatchRectPositionY.h"

#include "scene/ComponentType.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(MatchRectPositionY);

void MatchRectPositionY::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("transform", mTransform)("target", mTarget);
    fields.Operation("UpdatePosition", &MatchRectPositionY::UpdatePosition);
}

void MatchRectPositionY::OnEnable() {
    if (!mTransform) mTransform = &GetRect();
    UpdatePosition();
}

void MatchRectPositionY::OnFrame() {
    if (!mTransform || !mTarget) return;
    // A difference of up to 1 is left as it is, so small shifts don't set the position anew each
    // frame.
    if (std::abs(mTransform->GetPosition().y - mTarget->GetPosition().y) > 1) UpdatePosition();
}

void MatchRectPositionY::UpdatePosition() {
    if (mTransform && mTarget)
        mTransform->SetPosition({mTransform->GetPosition().x, mTarget->GetPosition().y});
}
