#pragma once

#include "scene/Component.h"

class Animator;
class AudioEffect;
class Button;
class Page;
class Text;

// The window that tells how a game went, with the page's own words and sound for that.
class GameResult : public Component {
public:
    using Callback = Event<>;

    void Describe(Fields& fields) override;

    virtual void Load(Page* aPage);
    void Hide();
    Callback EventClosed;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

    virtual void OnHidden() {}
    // "Correct answers:", on the side of the score at which the page's reader begins.
    void ShowScoreLabel(Text& aLabel) const;

    Ref<Page> mPage;
    Ref<Text> mTextHeader;
    Ref<Text> mTextResult;

private:
    Ref<Animator> mAnimator;  // trigger "hide", state "hidden"
    Ref<Button> mButtonClose;
    std::vector<Ref<SceneObject>> mObjectsGood;
    std::vector<Ref<SceneObject>> mObjectsAverage;
    std::vector<Ref<SceneObject>> mObjectsBad;
    Ref<SceneObject> mScoreRoot;
    Ref<AudioEffect> mEffect;
};
