#include "book_runtime/screen_fit/MirroredEdges.h"

#include "book_runtime/layers/ImageLayer.h"
#include "book_runtime/player/Config.h"
#include "book_runtime/player/ResourceHandler.h"
#include "draw/Image.h"
#include "draw/OutsidePictures.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(MirroredEdges);

namespace {

// So few pixels, stretched over the whole page, keep its colours, but no letter that could be read.
constexpr Vec2 blurredSize{24, 16};

}  // namespace

void MirroredEdges::OnFrame() {
    const RectTransform& rect = GetRect();
    const Rect local = rect.GetLocalRect();
    const float width = local.width * rect.GetScale().x;
    const float left = rect.GetLocalPosition().x + local.x * rect.GetScale().x;
    const float pageHalf = (Config::Instance ? Config::Instance->mDefaultWidth : 2048) / 2;
    const float screenHalf = GetObject().GetParent()->GetRect().GetWidth() / 2;
    const bool isBackdrop = rect.GetRotation() == 0 && left <= -pageHalf && left + width >= pageHalf;
    Fill(mLeft, -1, isBackdrop ? (screenHalf + left) / width : 0);
    Fill(mRight, 1, isBackdrop ? (screenHalf - left - width) / width : 0);
}

void MirroredEdges::Fill(Ref<Image>& aMirror, float aSide, float aGap) {
    const Image& picture = *GetObject().Get<Image>();
    const auto& sprite = picture.GetSprite();
    const bool isNeeded =
        aGap > 0.0001f && sprite && sprite->texture && picture.GetType() == Image::Type::Simple;
    if (!aMirror && !isNeeded) return;
    if (!aMirror) {
        aMirror = &SceneObject::Create("Mirror", &GetObject()).Add<Image>();
        aMirror->SetHit(false);
        aMirror->GetRect().SetScale({-1, 1});
        aMirror->GetRect().SetSizeDelta({});
    }
    aMirror->SetEnabled(isNeeded);
    if (!isNeeded) return;

    Blur(sprite->texture);
    const auto& texture = mBlurred ? mBlurred : sprite->texture;
    Rect part = texture->GetRect();
    part.width *= std::min(aGap, 1.0f);
    if (aSide > 0) part.x = texture->GetRect().Right() - part.width;
    const auto& shown = aMirror->GetSprite();
    if (!shown || shown->texture != texture || shown->rect != part) {
        aMirror->SetSprite(Sprite::Create(texture, part));
    }
    aMirror->SetColor(picture.GetColor());
    const float start = aSide > 0 ? 1 : -aGap;
    aMirror->GetRect().SetAnchors({start, 0}, {start + aGap, 1});
}

void MirroredEdges::Blur(const std::shared_ptr<Texture>& aPicture) {
    if (std::exchange(mPicture, aPicture) == aPicture) return;
    mBlurred = nullptr;
    if (const auto* layer = GetObject().Get<ImageLayer>()) mResource = layer->GetResourceGuid(0);
    if (mResource.empty() || !ResourceHandler::Instance) return;
    OutsidePictures::Load(
        *this, ResourceHandler::Instance->GetFilePath(mResource),
        [this, aPicture](std::shared_ptr<Texture> blurred) {
            if (mPicture == aPicture) mBlurred = std::move(blurred);
        },
        blurredSize);
}
