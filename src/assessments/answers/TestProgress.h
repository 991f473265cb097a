#pragma once

#include "scene/Component.h"

class Image;
class Text;

// How far a test of known length has come: a bar, a figure that walks along it, and "3 / 10".
class TestProgress : public Component {
public:
    void Describe(Fields& f) override;

    void Show(int itemIndex, int itemCount);

protected:
    void OnEnable() override { mShown = 0; }
    void OnFrame() override;

private:
    Ref<Image> mProgressFill;
    Ref<RectTransform> mWalker;
    Ref<Text> mProgressText;
    float mReached = 0;
    float mShown = 0;
};
