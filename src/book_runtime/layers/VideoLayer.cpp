#include "book_runtime/layers/VideoLayer.h"

void VideoLayer::PlayVideo() {}
void VideoLayer::PauseVideo() {}
void VideoLayer::StopVideo() {}
void VideoLayer::JumpToTime(float) {}
void VideoLayer::OnTimelineActivate() {}
void VideoLayer::SetAutoplay(bool) {}
