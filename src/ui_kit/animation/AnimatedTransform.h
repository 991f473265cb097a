#pragma once

#include "base/Event.h"
#include "scene/Component.h"

class AnimationPlayer;

// Shows and hides its object with two clips of that object, and tells when each is over.
class AnimatedTransform : public Component {
public:
    void Describe(Fields& fields) override;

    void Show();
    void Hide();
    bool IsOpening() const { return mIsOpening; }
    bool IsHiding() const { return mIsHiding; }
    // Without clips or events.
    void SetActive(bool aIsActive);
    bool IsActiveSelf() const;

    Event<> EventOpened;
    Event<> EventClosed;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

private:
    bool Play(const std::string& aClip);  // false without such a clip
    bool IsPlaying(const std::string& aClip) const;
    void FinishOpening();
    void FinishHiding();

    Ref<RectTransform> mTransform;  // sets out from the hidden position
    Vec2 mPositionHidden{0, 1200};
    std::string mAnimShow;
    std::string mAnimHide;

    Ref<AnimationPlayer> mAnimation;
    bool mIsOpening = false;
    bool mIsHiding = false;
    bool mWasAsked = false;  // to show or hide, before its start
};
