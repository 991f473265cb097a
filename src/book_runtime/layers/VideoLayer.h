#pragma once

#include "book_runtime/layers/Layer.h"

class RawImage;
class VideoPlayer;

// A film. It starts with its page when it plays by itself, and otherwise by timelines and actions.
class VideoLayer : public Layer {
public:
    void Describe(Fields& fields) override;

    void Load(Page* aPage, std::shared_ptr<Xml::Layer> aData) override;
    void Reset() override;
    Vec2 GetDefaultSize() const override { return {2621, 1536}; }
    void UpdateFromVariable(Xml::VariableType aType) override;

    float Length() const;  // seconds
    bool IsPlaying() const;
    void PlayVideo();
    void PauseVideo();
    void StopVideo() { PauseVideo(); }  // where it is
    void JumpToTime(float aTime);       // of a looping film, in any of its rounds

    void OnTimelineActivate();
    void OnTimelineDeactivate();

protected:
    void OnCreate() override;
    void OnFrame() override;
    void LoadResource(const std::string& aGuid, int aIndex) override;
    void LoadFinished() override;

private:
    void OnPagePlay();
    void OnPageResumed();
    void ShowTexture();

    Ref<VideoPlayer> mPlayer;
    Ref<RawImage> mPlayerTarget;
    bool mAutoPlay = false;
    bool mIsLooping = false;
    bool mResizeOnLoad = false;
};
