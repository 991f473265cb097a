/*
 * Plays a video by the playhead of a `Voice`, which pictures and sound both follow. `Load` opens
 * the decoder and the sound in the background, and a callback takes them over if no later `Load`
 * or `Close` came between. Playing, pausing and seeking work on the playhead; `Show` asks the
 * decoder in each frame for the picture at the present position and puts it into the texture.
 */
#include "media/VideoPlayer.h"

#include "base/Background.h"
#include "base/Folders.h"
#include "base/Logging.h"
#include "draw/Image.h"
#include "media/Mixer.h"
#include "media/VideoDecoder.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(VideoPlayer);

// Carries what was opened from the background to the callback. Without `pictures` the opening has
// failed.
struct VideoPlayer::Media {
    std::unique_ptr<VideoDecoder> pictures;
    std::shared_ptr<AudioClip> sound;
};

VideoPlayer::VideoPlayer() : mVoice(std::make_shared<Voice>()) {}

VideoPlayer::~VideoPlayer() { Close(); }

void VideoPlayer::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("file", mFile)("image", mImage);
    fields.Property("isLooping", &VideoPlayer::IsLooping, &VideoPlayer::SetLooping)
        .Value("isPrepared", &VideoPlayer::IsPrepared)
        .Value("isPlaying", &VideoPlayer::IsPlaying)
        .Value("position", &VideoPlayer::GetPosition)
        .Value("length", &VideoPlayer::GetLength)
        .Operation("Play", &VideoPlayer::Play)
        .Operation("Pause", &VideoPlayer::Pause)
        .Operation("Stop", &VideoPlayer::Stop)
        .Operation("SetPosition", &VideoPlayer::SetPosition);
}

void VideoPlayer::Load(std::string path, std::function<void(bool)> answer) {
    // Raises `mLoadCount` before the callback below copies it, which makes earlier loads outdated.
    Close();
    const auto open = [path = std::move(path)] {
        auto media = std::make_shared<Media>();
        // Caught here to log the reason; the callback then finds no `pictures` and answers false.
        try {
            media->pictures = std::make_unique<VideoDecoder>(path);
        } catch (const std::exception& error) {
            LogError("Video " + path + ": " + error.what());
            return media;
        }
        media->sound = AudioClip::Stream(path, media->pictures->GetLength());
        return media;
    };
    Background::Run<std::shared_ptr<Media>>(
        *this, open, [this, load = mLoadCount, answer = std::move(answer)](auto media) {
            // If a first load has count 1 and a second one raises it to 2, the first is answered
            // with false when it arrives, and its decoder is dropped instead of replacing the
            // newer one.
            const bool isPlayable = load == mLoadCount && media && (*media)->pictures;
            if (isPlayable) {
                mDecoder = std::move((*media)->pictures);
                mHasSound = (*media)->sound != nullptr;
                mVoice->SetClip((*media)->sound);
                // Must follow `SetClip`, which sets the length to that of the clip, or to 0 for a
                // video without sound.
                mVoice->WithPlayhead([&](Playhead& playhead) { playhead.SetLength(mDecoder->GetLength()); });
                // Comes before the answer, so that the caller can find the first picture in the
                // texture.
                Show();
            }
            if (answer) answer(isPlayable);
        });
}

void VideoPlayer::Close() {
    // Also without a decoder this matters: it turns away a load that is still under way.
    ++mLoadCount;
    mVoice->SetClip(nullptr);
    mDecoder.reset();
    mTexture.reset();
    mHasSound = false;
}

int VideoPlayer::GetWidth() const { return mDecoder ? mDecoder->GetWidth() : 0; }
int VideoPlayer::GetHeight() const { return mDecoder ? mDecoder->GetHeight() : 0; }
float VideoPlayer::GetLength() const { return mDecoder ? static_cast<float>(mDecoder->GetLength()) : 0; }
float VideoPlayer::GetFrameRate() const {
    return mDecoder ? static_cast<float>(mDecoder->GetFrameRate()) : 0;
}

void VideoPlayer::SetTextureSize(int width, int height) {
    if (mDecoder) mDecoder->SetSize(width, height);
}

void VideoPlayer::Play() {
    mVoice->WithPlayhead([](Playhead& playhead) {
        const double now = Mixer::GetTime();
        // A second `Play` changes nothing while it runs. At 4 of 10 seconds it goes on from 4, at
        // 10 it begins again from 0.
        if (playhead.IsPlaying(now)) return;
        const double position = playhead.GetPosition(now);
        playhead.SetPosition(position < playhead.GetLength() ? position : 0, now);
        playhead.Play(now);
    });
    // The mixer is needed for the sound alone; a silent video runs by its playhead.
    if (mHasSound) Mixer::Add(mVoice);
}

void VideoPlayer::Pause() {
    mVoice->WithPlayhead([](Playhead& playhead) { playhead.Pause(Mixer::GetTime()); });
}

void VideoPlayer::Stop() { mVoice->WithPlayhead(&Playhead::Stop); }

bool VideoPlayer::IsPlaying() const {
    return mVoice->WithPlayhead([](Playhead& playhead) { return playhead.IsPlaying(Mixer::GetTime()); });
}

// At its end a video is neither playing nor paused.
bool VideoPlayer::IsPaused() const { return mDecoder && !IsPlaying() && GetPosition() < GetLength(); }

float VideoPlayer::GetPosition() const {
    return static_cast<float>(
        mVoice->WithPlayhead([](Playhead& playhead) { return playhead.GetPosition(Mixer::GetTime()); }));
}

void VideoPlayer::SetPosition(float seconds) {
    mVoice->WithPlayhead([&](Playhead& playhead) { playhead.SetPosition(seconds, Mixer::GetTime()); });
}

bool VideoPlayer::IsLooping() const { return mVoice->WithPlayhead(&Playhead::IsLooping); }

void VideoPlayer::SetLooping(bool isLooping) {
    mVoice->WithPlayhead([&](Playhead& playhead) { playhead.SetLooping(isLooping, Mixer::GetTime()); });
}

void VideoPlayer::OnStart() {
    // A video that was loaded before the start is kept.
    if (!mFile.empty() && !IsPrepared()) Load(Folders::FindAsset(mFile));
}

void VideoPlayer::OnFrame() { Show(); }

void VideoPlayer::OnDisable() { Pause(); }

void VideoPlayer::Show() {
    if (!mDecoder) return;
    // Where time runs with the frames, each frame shows the picture that belongs to it.
    auto picture = mDecoder->Take(GetPosition(), Mixer::RunsWithFrames());
    if (!picture) return;
    // Pictures of the same size are swapped into the present texture, so the image and others that
    // hold it need no new one. Another size, as after `SetTextureSize`, makes a new texture and a
    // new sprite; whoever kept the old texture must fetch it again.
    if (mTexture && mTexture->GetWidth() == picture->width && mTexture->GetHeight() == picture->height) {
        mTexture->EditPixels().swap(picture->pixels);
    } else {
        mTexture = std::make_shared<Texture>(picture->width, picture->height, std::move(picture->pixels));
        if (mImage) mImage->SetSprite(Sprite::Create(mTexture));
    }
}
