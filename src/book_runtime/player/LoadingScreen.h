#pragma once

#include <memory>
#include <optional>
#include <string>

#include "scene/Component.h"

class CanvasGroup;
class RawImage;
class Texture;

// Covers a page while it loads: a picture of the book or of the page's game, or else the default screen.
class LoadingScreen : public Component {
public:
    using Callback = Event<>;

    void Describe(Fields& fields) override;

    // An earlier request that is still under way is forgotten.
    void LoadTexture(const std::string& aGuid);
    bool IsLoaded() const { return mIsLoaded || !mIsLoading; }
    Callback EventLoadFinished;

    // In layout units. With a width to calculate from, the height follows from the picture's proportions.
    void SetPlace(Vec2 aSize, Vec2 aPosition, std::optional<float> aCalculateWidth);
    void Show();
    void Hide();  // fades for a few frames, in which the new page settles
    void Clear();

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnTextureLoaded(std::shared_ptr<Texture> aTexture);

    Ref<SceneObject> mDefaultScreen;
    Ref<SceneObject> mCustomScreen;
    Ref<RawImage> mCustomImage;
    Ref<SceneObject> mCustomGround;
    Ref<CanvasGroup> mFade;
    std::shared_ptr<Texture> mTexture;
    std::shared_ptr<Texture> mNewTexture;
    Vec2 mPosition;
    Vec2 mSize;
    std::optional<float> mCalculateWidth;
    bool mIsLoading = false;
    bool mIsLoaded = false;
    int mRequest = 0;
    int framesToHideLoadingScreen = -1;
};
