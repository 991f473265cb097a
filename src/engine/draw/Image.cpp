#include "draw/Image.h"

#include "scene/ComponentType.h"
#include "ui/Layout.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(Image);

namespace {

Margins operator*(Margins margins, Vec2 factor) {
    return {margins.left * factor.x, margins.right * factor.x, margins.top * factor.y,
            margins.bottom * factor.y};
}

// The part of the texture that a sprite shows. Where the texture goes on beyond it, the outermost half pixel
// is left out: smooth scaling would mix it with the neighbour's.
Rect FindUv(const Sprite& sprite) {
    const Vec2 size = sprite.texture->GetRect().Size();
    const Rect& rect = sprite.rect;
    const float left = rect.x > 0 ? rect.x + 0.5f : 0;
    const float bottom = rect.y > 0 ? rect.y + 0.5f : 0;
    const float right = rect.Right() < size.x ? rect.Right() - 0.5f : size.x;
    const float top = rect.Top() < size.y ? rect.Top() - 0.5f : size.y;
    return {left / size.x, bottom / size.y, (right - left) / size.x, (top - bottom) / size.y};
}

}  // namespace

void Image::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields("sprite", mSprite)("type", mType)("preserveAspect", mIsPreservingAspect)("fill", mFill);
    fields("fillReversed", mIsFillReversed)("fillAmount", mFillAmount);
    fields("pixelsPerUnitFactor", mPixelsPerUnitFactor)("radius", mRadius);
}

void Image::SetSprite(std::shared_ptr<Sprite> sprite) { Set(mSprite, std::move(sprite)); }
void Image::SetType(Type type) { Set(mType, type); }
void Image::SetPreservingAspect(bool isPreserving) { Set(mIsPreservingAspect, isPreserving); }
void Image::SetFill(Fill fill, bool isReversed) {
    Set(mFill, fill);
    Set(mIsFillReversed, isReversed);
}
void Image::SetFillAmount(float amount) { Set(mFillAmount, amount); }
void Image::SetPixelsPerUnitFactor(float factor) { Set(mPixelsPerUnitFactor, factor); }
void Image::SetRadius(float radius) { Set(mRadius, radius); }

void Image::OnChanged() {
    SetDirty();
    const Vec2 size = FindNeededSize();
    if (std::exchange(mNeededSize, size) != size) Layout::SetDirty(GetRect());
}

Vec2 Image::FindNeededSize() const {
    if (!mSprite || mSprite->pixelsPerUnit <= 0) return {-1, -1};
    const Margins& border = mSprite->border;
    const bool isFramed = mType == Type::Sliced || mType == Type::Tiled;
    const Vec2 frame{border.left + border.right, border.top + border.bottom};
    return (isFramed ? frame : mSprite->rect.Size()) * (100 / mSprite->pixelsPerUnit);
}

Rect Image::GetPlace() const {
    const Rect rect = GetRect().GetLocalRect();
    const bool isWhole = mType == Type::Simple || mType == Type::Filled;
    if (!mIsPreservingAspect || !isWhole || !mSprite || rect.width <= 0 || rect.height <= 0) return rect;
    const Vec2 picture = mSprite->rect.Size();
    if (picture.x <= 0 || picture.y <= 0) return rect;
    const Vec2 size = picture * std::min(rect.width / picture.x, rect.height / picture.y);
    const Vec2 corner = rect.Position() + (rect.Size() - size) * GetRect().GetPivot();
    return {corner.x, corner.y, size.x, size.y};
}

void Image::FillMesh(Mesh& mesh) {
    Patch patch{GetPlace(), GetColor()};
    const bool hasPicture =
        mSprite && mSprite->texture && mSprite->rect.width > 0 && mSprite->rect.height > 0;
    if (hasPicture) {
        mesh.SetTexture(mSprite->texture);
        patch.uv = FindUv(*mSprite);
    }
    if (mType == Type::Filled) return AddFilled(mesh, patch);
    if (hasPicture && mType != Type::Simple) return AddSliced(mesh, patch);
    if (mRadius > 0) return patch.AddRounded(mesh, mRadius);
    patch.AddTo(mesh);
}

void Image::AddFilled(Mesh& mesh, Patch patch) const {
    const float amount = std::clamp(mFillAmount, 0.0f, 1.0f);
    if (mFill == Fill::Radial) return patch.AddSector(mesh, amount, !mIsFillReversed);
    const Vec2 part = mFill == Fill::Horizontal ? Vec2{amount, 1} : Vec2{1, amount};
    const auto cut = [&](Rect rect) {
        const Vec2 size = rect.Size() * part;
        const Vec2 corner = rect.Position() + (mIsFillReversed ? rect.Size() - size : Vec2{});
        return Rect{corner.x, corner.y, size.x, size.y};
    };
    Patch{cut(patch.place), patch.color, cut(patch.uv)}.AddTo(mesh);
}

void Image::AddSliced(Mesh& mesh, const Patch& patch) const {
    const float scale = mSprite->pixelsPerUnit * mPixelsPerUnitFactor;
    const float pixel = scale > 0 ? 100 / scale : 1;  // in canvas units
    const Margins border = mSprite->border;
    const Vec2 middle = mSprite->rect.Size() - Vec2{border.left + border.right, border.top + border.bottom};
    patch.AddSliced(mesh, border * Vec2{pixel, pixel}, border * (patch.uv.Size() / mSprite->rect.Size()),
                    mType == Type::Tiled ? middle * pixel : Vec2{});
}
