#pragma once

#include "scene/Component.h"
#include "scene/Template.h"

class ScrollView;
class Text;

// Shows those who make books what is missing or broken in them.
class ContentLogWindow : public Component {
public:
    void Describe(Fields& f) override;

    void Clear();
    void Export();  // asks where

protected:
    void OnEnable() override;
    void OnFrame() override { ShowNewEntries(); }

private:
    void ShowNewEntries();

    Ref<Text> mTextEntryCount;
    Ref<ScrollView> mScrollRect;
    Ref<SceneObject> mItemRoot;
    Template mItemPrefab;  // has a text
};

// Shows or hides the window when the screen is held for long.
class LogHider : public Component {
public:
    void Describe(Fields& f) override;

protected:
    void OnFrame() override;

private:
    Ref<SceneObject> mLog;
    float mWaitSec = 5;
    float mTimeHeld = 0;
};
