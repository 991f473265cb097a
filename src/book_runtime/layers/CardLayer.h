#pragma once

#include <array>

#include "book_runtime/layers/CaptionedLayer.h"

class AnimationPlayer;

// A card that can be turned over. Two clips of its template turn it; what they leave on show is the side that
// is up.
class CardLayer : public CaptionedLayer {
public:
    void Describe(Fields& fields) override;

    void Load(Page* aPage, std::shared_ptr<Xml::Layer> aData) override;
    Vec2 GetDefaultSize() const override;
    void ResetTransform() override;
    void ResetState();  // back up, nothing moving

    void FlipCard();
    bool IsBackVisible() const { return IsUp(mImageBack); }  // neither side while it turns
    bool IsFrontVisible() const { return IsUp(mImageFront); }
    LayerCallback EventFlipStart;
    LayerCallback EventFlippedToFront;
    LayerCallback EventFlippedToBack;

protected:
    void OnFrame() override;
    void LoadResource(const std::string& aGuid, int aIndex) override;
    void LoadFinished() override;
    SceneObject* GetCaptionContent() const override { return mTextContent.Get(); }
    Color GetArabicColor(const TextMeasuresAdapter& aMeasures) const override;

private:
    std::array<Image*, 3> GetImages() const {
        return {mImageBack.Get(), mImageFront.Get(), mImageSymbol.Get()};
    }
    bool IsUp(const Ref<Image>& aSide) const;
    void ShowImages();
    void ShowBack();
    void OnFlipped();

    Ref<Image> mImageBack;
    Ref<Image> mImageFront;
    Ref<Image> mImageSymbol;
    Ref<SceneObject> mTextContent;
    Ref<AnimationPlayer> mAnimComponent;
    std::string mAnimFlipToFront;
    std::string mAnimFlipToBack;
    bool mIsFlipping = false;
};
