#pragma once

#include "draw/Sprite.h"
#include "scene/Component.h"

class Image;

// Shows sprites one after the other on the `Image` of its object.
class AnimatedImage : public Component {
public:
    void Describe(Fields& fields) override;

    void Play();
    void Stop();       // on the first frame
    void OnEnabled();  // for scene events: plays if it does so on creation
    bool IsPlaying() const { return mIsPlaying; }

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void ShowFrame();

    std::vector<std::shared_ptr<Sprite>> mFrames;
    int mAnimFrameRate = 5;
    bool mPlayOnCreation = true;
    bool mAnimLoop = false;
    bool mDestroyOnEnd = false;

    Ref<Image> mImage;
    bool mIsPlaying = false;
    std::size_t mFrameIndex = 0;  // shown at the next step
    double mLastFrameTime = 0;
    float mFrameDuration = 0;
};
