/*
 * Poses the layer from the keyframes of an animation and moves that pose on with time.
 * PlayAnimation() stores the animation and its start time, UpdateDeltaTime() adds the time that
 * has passed, and both leave the posing to SetAnimationTime(), which SetAnimation() uses without
 * playing. StopAnimation() clears the playback state and then announces the end. The other methods
 * look up and edit the record's list of animations.
 */
#include "base/Logging.h"
#include "book_runtime/layers/Layer.h"
#include "book_runtime/layers/Rotation.h"
#include "book_runtime/player/Page.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

namespace {

// Graphics are built anew when their colour changes, so smaller steps are left out.
constexpr float leastColorChange = 1e-10f;

// Compares the squared distance of the colours: a step of 0.001 in one channel gives 1e-6 and
// counts, a step of 0.000001 gives 1e-12 and doesn't.
bool HasChanged(const Color& a, const Color& b) {
    const float distances[] = {a.r - b.r, a.g - b.g, a.b - b.b, a.a - b.a};
    float sum = 0;
    for (const float distance : distances) sum += distance * distance;
    return sum >= leastColorChange;
}

}  // namespace

void Layer::PlayAnimation(const std::string& aGuid, float aTime, float, bool aLoop) {
    if (auto animation = GetAnimation(aGuid)) PlayAnimation(std::move(animation), aTime, aLoop);
}

void Layer::LoopAnimation(const std::string& aGuid) { PlayAnimation(aGuid, 0, 1, true); }

void Layer::PlayAnimation(std::shared_ptr<Xml::LayerAnimation> aAnimation, float aTime, bool aLoop) {
    // The running animation goes to its last pose and announces its end first, as StopAnimation()
    // would otherwise clear the state of the new one.
    if (mIsPlayingAnimation) StopAnimation(true);
    // Copied, because the pointer is moved away below and the start actions may put another
    // animation in its place.
    const std::string guid = aAnimation->guid;
    mIsPlayingAnimation = true;
    mAnimationId = guid;
    mAnimation = std::move(aAnimation);
    mAnimationTime = aTime;
    mAnimationLoop = aLoop;
    // A piece that has landed lets go of its target here, before the first pose, or HasLanded()
    // would keep the position keys from moving it.
    if (GetInteractionType() == InteractType::DragAndDrop && mInteractSuccessful)
        mInteractStickToTarget = false;
    SetAnimationTime(aTime);
    if (HasEvent(Xml::LayerEventType::OnAnimationStart, guid))
        FireEventActions(Xml::LayerEventType::OnAnimationStart);
    EventAnimationStart(this, guid);
}

void Layer::SetAnimation(const std::string& aGuid, float aTime) {
    auto animation = GetAnimation(aGuid);
    if (!animation) return;
    // The playing flag is left alone, so a pose set while nothing plays stays still in
    // UpdateDeltaTime().
    mAnimationId = aGuid;
    mAnimation = std::move(animation);
    SetAnimationTime(aTime);
}

void Layer::SetAnimationTime(float aTime) {
    if (!mAnimation) return;
    mAnimationTime = aTime;

    using Property = Xml::LayerAnimationProperty;
    // Starts from the current values, so that an axis without keys keeps its own: with only
    // PositionX at 50, a layer at (10, 20) goes to (50, 20).
    Vec2 position = GetLocalPosition();
    Vec2 pivot = GetPivot();
    Vec2 scale = GetScale();
    Vec2 size = GetSize();
    bool hasPosition = false, hasPivot = false, hasScale = false, hasSize = false, hasColor = false;
    const auto take = [&](const Property& property, float& target, bool& isTouched) {
        target = property.GetValue(aTime);
        isTouched = true;
    };
    for (const auto& property : mAnimation->properties) {
        switch (property->type) {
            case Property::PositionX:
                take(*property, position.x, hasPosition);
                break;
            case Property::PositionY:
                take(*property, position.y, hasPosition);
                break;
            case Property::Rotation:
                mRotation->SetZ(property->GetValue(aTime));
                break;
            case Property::PivotX:
                take(*property, pivot.x, hasPivot);
                break;
            case Property::PivotY:
                take(*property, pivot.y, hasPivot);
                break;
            case Property::ScaleX:
                take(*property, scale.x, hasScale);
                break;
            case Property::ScaleY:
                take(*property, scale.y, hasScale);
                break;
            case Property::SizeX:
                take(*property, size.x, hasSize);
                break;
            case Property::SizeY:
                take(*property, size.y, hasSize);
                break;
            case Property::ColorR_DEPRECATED:
            case Property::ColorG_DEPRECATED:
            case Property::ColorB_DEPRECATED:
            case Property::ColorA_DEPRECATED:
            // Only noted here; the colour is worked out once after the loop, from the animation as
            // a whole.
            case Property::Color:
            case Property::Opacity:
                hasColor = true;
                break;
            default:
                break;
        }
    }
    // A piece is where the finger carries it, where it has landed, or where a game has put it into a line.
    const bool isInLine = mPage && GetObject().GetParent() != &mPage->GetLayerRoot();
    if (hasPosition && !mIsCarried && !HasLanded() && !isInLine) GetRect().SetLocalPosition(position);
    if (hasPivot) GetRect().SetPivot(pivot);
    if (hasScale) GetRect().SetScale(scale);
    if (hasSize) GetRect().SetSize(size);
    if (hasColor) {
        const Color color = mAnimation->GetAnimationColor(Xml::LayerAnimation::LayerColor, GetColor(), aTime);
        // This leaves the whole method, so the colour has to stay the last thing it handles.
        if (!HasChanged(color, GetColor())) return;
        // Kept on the first change only, or a later frame would store an animated colour as the
        // one to go back to.
        if (!mColorBeforeAnimations) mColorBeforeAnimations = GetColor();
        SetColor(color);
    }
}

void Layer::UndoAnimations() {
    ResetTransform();
    // Taking the colour out lets the next animation remember its own.
    if (mColorBeforeAnimations) SetColor(*std::exchange(mColorBeforeAnimations, {}));
}

void Layer::UpdateDeltaTime(float aDelta) {
    if (!mIsPlayingAnimation) return;
    const float time = mAnimationTime + aDelta;
    SetAnimationTime(time);
    if (time <= mAnimation->length) return;
    if (mAnimationLoop) {
        // A loop drops what it ran over: with a length of 2, a step of 0.2 from 1.9 poses at 2.1,
        // and the next step counts from 0, not from 0.1.
        mAnimationTime = 0;
        EventAnimationLooped(this, mAnimationId);
    } else {
        StopAnimation(true);
    }
}

void Layer::StopAnimation(const std::string& aGuid, bool aSkipToEnd) {
    if (mIsPlayingAnimation && mAnimationId == aGuid) StopAnimation(aSkipToEnd);
}

void Layer::StopAnimation(bool aSkipToEnd) {
    if (mIsPlayingAnimation && aSkipToEnd) SetAnimationTime(mAnimation->length);
    // All state is cleared before the end is announced, so that an animation started by an end
    // action or a listener isn't wiped out again.
    const std::string guid = std::exchange(mAnimationId, "");
    mIsPlayingAnimation = false;
    mAnimation = nullptr;
    mAnimationTime = 0;
    if (HasEvent(Xml::LayerEventType::OnAnimationEnd, guid))
        FireEventActions(Xml::LayerEventType::OnAnimationEnd);
    EventAnimationEnd(this, guid);
}

bool Layer::HasAnimationName(std::string_view aName) const {
    return std::any_of(mData->animations.begin(), mData->animations.end(),
                       [&](const auto& animation) { return animation->name == aName; });
}

std::shared_ptr<Xml::LayerAnimation> Layer::GetAnimation(std::string_view aGuid) const {
    const auto& animations = mData->animations;
    const auto found = std::find_if(animations.begin(), animations.end(),
                                    [&](const auto& animation) { return animation->guid == aGuid; });
    return found == animations.end() ? nullptr : *found;
}

std::shared_ptr<Xml::LayerAnimation> Layer::GetAnimation(int aIndex) const {
    const bool isListed = aIndex >= 0 && aIndex < GetAnimationCount();
    return isListed ? mData->animations[static_cast<std::size_t>(aIndex)] : nullptr;
}

Xml::LayerAnimation& Layer::CreateAnimation(const std::string& aName) {
    auto& animation = Xml::Append(mData->animations);
    animation.name = aName;
    return animation;
}

void Layer::AddAnimation(std::shared_ptr<Xml::LayerAnimation> aAnimation) {
    mData->animations.push_back(std::move(aAnimation));
}

void Layer::RemoveAnimation(const std::string& aGuid) {
    const auto animation = GetAnimation(aGuid);
    if (!animation) return;
    LogInfo("Remove animation with guid: " + aGuid + " and name: " + animation->name);
    // Only the list lets go of the record. An animation that is playing runs on, since mAnimation
    // holds it too.
    Xml::RemoveLastByGuid(mData->animations, aGuid);
}
