#pragma once

#include "book_runtime/layers/Layer.h"

class Image;
struct Sprite;

// A picture, plain, sliced or tiled, or a sheet of frames that plays.
class ImageLayer : public Layer {
public:
    enum class ImageType { Normal, AnimatedAtlas, AnimatedList, Sliced, Tiled };

    void Describe(Fields& fields) override;

    void Load(Page* aPage, std::shared_ptr<Xml::Layer> aData) override;
    void ResetTransform() override;
    Color GetColor() const override;
    void SetColor(Color aColor) override;
    Vec2 GetDefaultSize() const override;
    void ResizeToTexture();  // record and layer
    void UpdateFromVariable(Xml::VariableType aType) override;
    void ReloadImageList(std::vector<std::string> aGuids);

    // The frames of a sheet. They advance while the page plays.
    void Play();
    void Pause();
    void Stop();
    void ChangePicture();  // to the next one
    bool IsInitialized() const { return !IsAnimated() || !mSprites.empty(); }
    bool IsPlaying() const { return mIsPlaying; }
    void SetPlaying(bool aIsPlaying) { mIsPlaying = aIsPlaying; }
    int GetFrameIndex() const { return mFrameIndex; }
    LayerCallback BeforePlay;
    LayerCallback AfterPause;
    LayerCallback AfterStop;
    LayerCallback BeforeLoop;

    // Painting changes the picture itself. The layer gets one of its own for that, since others may show the
    // same, and keeps the untouched one.
    const std::shared_ptr<::Texture>& Texture() const { return mTexture; }
    const std::shared_ptr<::Texture>& TextureClone() const { return mTextureClone; }
    bool GenerateTextureClone();
    void ResetTexture(bool aDestroy);

protected:
    void OnCreate() override;
    void OnFrame() override;
    void LoadResource(const std::string& aGuid, int aIndex) override;
    void LoadFinished() override;

private:
    void OnPagePlay();
    void OnPagePaused() { AfterPause(this); }
    void OnPageResumed();
    void OnImageLoaded(std::shared_ptr<::Texture> aTexture);
    void ShowTexture(std::shared_ptr<::Texture> aTexture);
    void CutSheet();
    void AdjustSpriteBorders();
    void ApplyDrawingType();
    void ReadBorder();
    void SetCurrentImage();
    void SetFrameIndex(int aIndex);
    bool IsAnimated() const;
    bool HasBorder() const;
    bool IsLoopNeeded() const;
    int GetFrameCount() const { return static_cast<int>(mSprites.size()); }

    Ref<Image> mImage;
    std::shared_ptr<::Texture> mTexture;
    std::shared_ptr<::Texture> mTextureClone;
    ImageType mImageType = ImageType::Normal;
    Vec2 mBorder;  // in pixels: left and right, top and bottom
    float mSwitchingTimeInSeconds = 1;
    bool mAutoPlay = true;
    bool mIsLooping = true;
    bool mIsPlaying = false;
    double mNextFrameTime = 0;
    int mFrameIndex = 0;
    std::vector<std::shared_ptr<Sprite>> mSprites;
};
