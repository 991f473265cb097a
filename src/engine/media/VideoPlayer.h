#pragma once

#include <functional>
#include <memory>
#include <string>

#include "draw/Texture.h"
#include "scene/Component.h"

class Image;
class VideoDecoder;
class Voice;

// Plays a video file into a texture, and its sound.
class VideoPlayer : public Component {
public:
    VideoPlayer();
    ~VideoPlayer() override;
    void Describe(Fields& fields) override;

    // Opened off the main loop; `answer` runs once at the start of a later frame with whether the file can be
    // played. It then stands at its first picture. False also when it was closed meanwhile.
    void Load(std::string path, std::function<void(bool isPrepared)> answer = {});
    void Close();
    bool IsPrepared() const { return static_cast<bool>(mDecoder); }

    // None and 0 until it is prepared.
    const std::shared_ptr<Texture>& GetTexture() const {
        return mTexture;
    }  // another one after a change of size
    int GetWidth() const;
    int GetHeight() const;
    float GetLength() const;                     // seconds
    float GetFrameRate() const;                  // pictures in a second
    void SetTextureSize(int width, int height);  // the video's own until set, after it is prepared

    void Play();  // from where it stands, or anew from its end
    void Pause();
    void Stop();  // and back to the start
    bool IsPlaying() const;
    bool IsPaused() const;  // stands, and has something left to play
    float GetPosition() const;
    void SetPosition(float seconds);
    bool IsLooping() const;
    void SetLooping(bool isLooping);

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    struct Media;
    void Show();

    // For scene files: an asset to begin with, and the image that shows the pictures.
    std::string mFile;
    Ref<Image> mImage;

    std::unique_ptr<VideoDecoder> mDecoder;
    std::shared_ptr<Voice> mVoice;  // keeps the time also of a video without sound
    std::shared_ptr<Texture> mTexture;
    bool mHasSound = false;
    int mLoadCount = 0;
};
