/*
 * Shows the pictures of a card and turns it over by playing clips. Loading is counted: a picture
 * goes to the image with its index, and LoadFinished settles what is enabled once the answers are
 * in. FlipCard sets mIsFlipping and starts a clip, OnFrame notices that the clip has ended, and
 * OnFlipped announces the side whose object the clip left active. Resetting the transform or the
 * state ends a flip without announcing a side.
 */
#include "book_runtime/layers/CardLayer.h"

#include "animation/AnimationPlayer.h"
#include "book_runtime/player/Page.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(CardLayer);

void CardLayer::Describe(Fields& fields) {
    CaptionedLayer::Describe(fields);
    fields("back", mImageBack)("front", mImageFront)("symbol", mImageSymbol)("textContent", mTextContent)(
        "animation", mAnimComponent)("flipToFront", mAnimFlipToFront)("flipToBack", mAnimFlipToBack);
    fields.Value("isBackVisible", &CardLayer::IsBackVisible)
        .Value("isFrontVisible", &CardLayer::IsFrontVisible)
        .Operation("FlipCard", &CardLayer::FlipCard);
}

// Loading

void CardLayer::Load(Page* aPage, std::shared_ptr<Xml::Layer> aData) {
    Layer::Load(aPage, std::move(aData));
    aPage->EventPagePlay.Add(this, &CardLayer::ResetState);
    aPage->EventPageStop.Add(this, &CardLayer::ResetState);
    // The caption and the border are read before the resources are requested, because the answers
    // need the right-to-left flag, the border and the tiling, and may come at once.
    LoadCaption();
    SetColor(GetVariableValue<Color>(Xml::VariableType::Color));
    ReadBorder();
    LoadAllResources();
}

void CardLayer::LoadResource(const std::string& aGuid, int aIndex) {
    mIsLoading = true;
    mIsLoaded = false;
    if (!aGuid.empty() && aIndex == ArabicResourceIndex) return LoadArabicResourcesIfNeeded();
    // An empty guid, or an index of 3 or more that is not the right-to-left picture, has no image
    // to fill. It is reported at once to keep the count right.
    if (aGuid.empty() || aIndex >= std::ssize(GetImages())) return OnResourceLoaded();
    LoadPicture(aGuid, [this, aIndex](std::shared_ptr<Texture> texture) {
        if (Image* image = GetImages()[static_cast<std::size_t>(aIndex)]) {
            image->SetEnabled(texture != nullptr);
            if (texture) image->SetAlpha(1);  // templates may keep a side without a picture unseen
            image->SetType(ImageType());
            image->SetSprite(CreateSprite(std::move(texture)));
        }
        OnResourceLoaded();
    });
}

void CardLayer::LoadFinished() {
    CaptionedLayer::LoadFinished();
    // Overrides what the single answers enabled, so the result does not depend on which picture
    // came last.
    ShowImages();
}

Color CardLayer::GetArabicColor(const TextMeasuresAdapter& aMeasures) const {
    return TextMeasuresAdapter::ConvertFromTMColor(aMeasures.textColor);
}

Vec2 CardLayer::GetDefaultSize() const {
    return mImageBack && mImageBack->GetSprite() ? mImageBack->GetSprite()->rect.Size()
                                                 : Layer::GetDefaultSize();
}

// Sides

// All three follow the back, whether they have a picture or not.
void CardLayer::ShowImages() {
    const bool isShown = mImageBack && mImageBack->GetSprite();
    for (Image* image : GetImages()) {
        if (image) image->SetEnabled(isShown);
    }
}

void CardLayer::ShowBack() {
    mIsFlipping = false;
    if (mAnimComponent) mAnimComponent->Stop();
    ShowImages();
    for (Image* image : GetImages()) {
        // The symbol is switched off along with the front. A clip has to activate what it wants to
        // show.
        if (image) image->GetObject().SetActive(mImageBack == image);
    }
}

void CardLayer::ResetTransform() {
    CaptionedLayer::ResetTransform();
    // Layer::Load resets the transform, so a card also starts with its back up.
    ShowBack();
}

void CardLayer::ResetState() {
    if (IsPlayingAnimation()) StopAnimation(true);
    ShowBack();
}

bool CardLayer::IsUp(const Ref<Image>& aSide) const {
    return !mIsFlipping && aSide && aSide->GetObject().IsActive();
}

void CardLayer::FlipCard() {
    if (mIsFlipping) return;
    // Has to be read before mIsFlipping is set, since IsUp answers false during a flip and the
    // card would then turn to the front each time.
    const bool isFrontUp = IsFrontVisible();
    mIsFlipping = true;
    if (IsPlayingAnimation()) StopAnimation(true);
    if (mAnimComponent) mAnimComponent->Play(isFrontUp ? mAnimFlipToBack : mAnimFlipToFront);
    EventFlipStart(this);
    FireEventActions(Xml::LayerEventType::OnCardFlip);
}

void CardLayer::OnFrame() {
    CaptionedLayer::OnFrame();
    const bool isTurning = mAnimComponent && mAnimComponent->IsPlaying();
    // Without an animation player nothing is turning, so the flip ends on the next frame.
    if (mIsFlipping && !isTurning) OnFlipped();
}

void CardLayer::OnFlipped() {
    // Cleared first, because both questions below answer false while it is set. If neither side is
    // active, no event is sent.
    mIsFlipping = false;
    if (IsBackVisible()) {
        EventFlippedToBack(this);
        FireEventActions(Xml::LayerEventType::OnCardFlippedToBack);
    } else if (IsFrontVisible()) {
        EventFlippedToFront(this);
        FireEventActions(Xml::LayerEventType::OnCardFlippedToFront);
    }
}
