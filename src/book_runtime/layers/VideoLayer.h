#pragma once

#include "book_runtime/layers/Layer.h"

class VideoLayer : public Layer {
public:
    void PlayVideo();
    void PauseVideo();
    void StopVideo();
    void JumpToTime(float aTime);
    void OnTimelineActivate();
    void SetAutoplay(bool aIsAutoplay);
};
