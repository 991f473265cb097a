#pragma once

#include "scene/Component.h"

class Animator;
class AudioEffect;
class Button;
class Page;
class Text;

// The window with a game's task. It says the task aloud, and closes by itself a little after that.
class GameInfo : public Component {
public:
    using Callback = Event<>;

    void Describe(Fields& fields) override;

    void Load(Page* aPage);
    void Hide();
    Callback EventClosed;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override { StopSpeaking(); }

private:
    void OnOpened();
    void OnEffectStopped();
    void StopSpeaking();

    Ref<Page> mPage;
    Ref<Animator> mAnimator;  // states "shown" and "hidden", trigger "hide"
    Ref<Text> mTextInfo;
    Ref<Button> mButtonClose;
    Ref<Button> mBackgroundClose;
    bool mWasOpened = false;
    Ref<AudioEffect> mEffect;
};
