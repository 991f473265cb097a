#pragma once

#include "book_runtime/layers/Layer.h"

// A picture, plain, sliced or tiled, or a sheet of frames that plays.
class ImageLayer : public Layer {
public:
    bool IsPlaying() const { return mIsPlaying; }
    void SetPlaying(bool aIsPlaying) { mIsPlaying = aIsPlaying; }

private:
    bool mIsPlaying = false;
};
