/*
 * Draws a sprite, or a plain coloured shape where there is none, as a mesh in the object's
 * rectangle. PreparePictures() asks for a texture that suits the size on the screen and marks the
 * mesh when another one arrives; FillMesh() then picks the shape by type. Place and texture part
 * are worked out apart, so that keeping the aspect changes the first and cropping the second.
 */
#include "draw/Image.h"

#include "base/Numbers.h"
#include "scene/ComponentType.h"
#include "ui/Canvas.h"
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
Rect FindSpriteUv(const Sprite& sprite) {
    if (!sprite.texture) return {0, 0, 1, 1};
    const Vec2 size = sprite.texture->GetRect().Size();
    const Rect& rect = sprite.rect;
    // In a texture 100 wide, a sprite from 10 to 30 is read from 10.5 to 29.5, so its part begins
    // at 0.105 and is 0.19 wide. At the texture's own edge nothing is left out.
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
    fields("outline", mOutline)("crop", mIsCropped)("grey", mIsGrey);
}

void Image::SetSprite(std::shared_ptr<Sprite> sprite) { Change(mSprite, std::move(sprite)); }
void Image::SetType(Type type) { Change(mType, type); }
void Image::SetPreservingAspect(bool isPreserving) { Change(mIsPreservingAspect, isPreserving); }
void Image::SetFill(Fill fill, bool isReversed) {
    Change(mFill, fill);
    Change(mIsFillReversed, isReversed);
}
void Image::SetFillAmount(float amount) { Change(mFillAmount, Numbers::FiniteOrZero(amount)); }
void Image::SetPixelsPerUnitFactor(float factor) { Change(mPixelsPerUnitFactor, factor); }
void Image::SetRadius(float radius) { Change(mRadius, radius); }
void Image::SetOutline(float width) { Change(mOutline, width); }
void Image::SetCropped(bool isCropped) { Change(mIsCropped, isCropped); }
void Image::SetGrey(bool isGrey) { Change(mIsGrey, isGrey); }

void Image::OnFieldsSet() {
    // Describe() hands out the field itself, so a value can get here without passing
    // SetFillAmount().
    mFillAmount = Numbers::FiniteOrZero(mFillAmount);
    // Another sprite lets go of the old one's picture, which would otherwise be shown for it.
    if (std::exchange(mShownSprite, mSprite) != mSprite) mShown = {};
    SetDirty();
    const Vec2 size = FindNeededSize();
    // The layout is worked out again only for another size, not for each change of colour or fill.
    if (std::exchange(mNeededSize, size) != size) Layout::SetDirty(GetRect());
}

Vec2 Image::FindNeededSize() const {
    // Below zero, to differ from a sprite that needs no room.
    if (!mSprite || mSprite->pixelsPerUnit <= 0) return {-1, -1};
    const Margins& border = mSprite->border;
    const bool isFramed = mType == Type::Sliced || mType == Type::Tiled;
    const Vec2 frame{border.left + border.right, border.top + border.bottom};
    // A framed sprite can shrink until its borders meet, so just these count. At 200 pixels per
    // unit, a simple sprite of 64 pixels needs 32 canvas units.
    return (isFramed ? frame : mSprite->rect.Size()) * (100 / mSprite->pixelsPerUnit);
}

Rect Image::GetPlace() const {
    const Rect rect = GetRect().GetLocalRect();
    const bool isWhole = mType == Type::Simple || mType == Type::Filled;
    if (!mIsPreservingAspect || !isWhole || !mSprite || rect.width <= 0 || rect.height <= 0) return rect;
    const Vec2 picture = mSprite->rect.Size();
    if (picture.x <= 0 || picture.y <= 0) return rect;
    // The tighter direction decides: a picture of 50 x 50 in a place of 200 x 100 grows by 2, not
    // 4, and becomes 100 x 100.
    const Vec2 size = picture * std::min(rect.width / picture.x, rect.height / picture.y);
    // The pivot shares out the room left over: of 100 units, 0.5 puts 50 on each side, and 0 puts
    // the picture at the left.
    const Vec2 corner = rect.Position() + (rect.Size() - size) * GetRect().GetPivot();
    return {corner.x, corner.y, size.x, size.y};
}

// Needs a sprite with a size above zero, as it divides by it; FillMesh() makes sure of that.
Rect Image::FindUv() const {
    const Rect uv = FindSpriteUv(*mSprite);
    const Vec2 stretch = GetPlace().Size() / mSprite->rect.Size();
    if (!mIsCropped || stretch.x <= 0 || stretch.y <= 0) return uv;
    // The direction that is stretched most keeps its full part, the other is cut around the
    // middle. With a stretch of 4 across and 2 up, the whole width and half of the height are
    // shown.
    const Vec2 size = uv.Size() * stretch / std::max(stretch.x, stretch.y);
    const Vec2 corner = uv.Center() - size / 2;
    return {corner.x, corner.y, size.x, size.y};
}

// Canvas units for one pixel of a border or tile.
float Image::FindSlicedScale() const {
    // A larger factor makes borders thinner: 100 pixels per unit with a factor of 2 give half a
    // unit for each pixel.
    const float scale = mSprite->pixelsPerUnit * mPixelsPerUnitFactor;
    return scale > 0 ? 100 / scale : 1;
}

// Pixels of the screen for one of the sprite. What is scaled down is about to grow, more often than not.
float Image::FindPictureScale() const {
    const float unit = std::max(GetRect().GetToScreen().y.Length(), Canvas::FindScaleFactor(GetObject()));
    if (mType == Type::Sliced || mType == Type::Tiled) return unit * FindSlicedScale();
    const Vec2 stretch = GetPlace().Size() / mSprite->rect.Size();
    const auto [least, most] = std::minmax(stretch.x, stretch.y);
    // A strip that is stretched across the screen has no detail in that direction.
    return unit * (mIsCropped ? most : std::min(most, 2 * least));
}

Rect Image::GetBounds() { return GetRect().GetLocalRect(); }

bool Image::PreparePictures(bool isUrgent) {
    if (!mSprite || mSprite->file.empty()) return true;
    // Compared with the texture after the request, so that the mesh is built anew only when there
    // is another one to show.
    const auto before = mShown.GetTexture(*mSprite, mIsGrey);
    mShown.Request(*mSprite, FindPictureScale(), isUrgent);
    if (mShown.GetTexture(*mSprite, mIsGrey) != before) SetMeshDirty();
    return !mShown.IsAwaited();
}

void Image::OnDisable() {
    Graphic::OnDisable();
    // A disabled image holds no picture; PreparePictures() requests it again later.
    mShown = {};
}

void Image::FillMesh(Mesh& mesh) {
    Patch patch{GetPlace(), GetColor()};
    const auto texture = mSprite ? mShown.GetTexture(*mSprite, mIsGrey) : nullptr;
    // Nothing is drawn meanwhile, where going on would show a plain coloured panel.
    if (!texture && mSprite && !mSprite->file.empty()) return;  // not decoded yet
    const bool hasPicture = texture && mSprite->rect.width > 0 && mSprite->rect.height > 0;
    if (hasPicture) {
        mesh.SetTexture(texture);
        patch.uv = FindUv();
    }
    if (mType == Type::Filled) return AddFilled(mesh, patch);
    // Without a picture there is nothing to slice, so such an image becomes a plain shape below.
    if (hasPicture && mType != Type::Simple) return AddSliced(mesh, patch);
    AddShape(mesh, patch);
}

void Image::AddShape(Mesh& mesh, const Patch& patch) const {
    // With an outline just the frame is drawn, and a negative radius counts as 0.
    if (mOutline > 0) return patch.AddOutline(mesh, std::max(mRadius, 0.0f), mOutline);
    patch.AddPanel(mesh, mRadius);
}

void Image::AddFilled(Mesh& mesh, Patch patch) const {
    // The field may lie outside 0 to 1; it is limited here, where it is drawn.
    const float amount = std::clamp(mFillAmount, 0.0f, 1.0f);
    if (mFill == Fill::Radial && mOutline > 0) return patch.AddArc(mesh, mOutline, amount, !mIsFillReversed);
    if (mFill == Fill::Radial) return patch.AddSector(mesh, amount, !mIsFillReversed);
    const Vec2 part = mFill == Fill::Horizontal ? Vec2{amount, 1} : Vec2{1, amount};
    // Place and texture part are cut alike, so the picture is uncovered and not squeezed. An
    // amount of 0.25 leaves 50 of 200 units, from 0 on, or from 150 on when reversed.
    const auto cut = [&](Rect rect) {
        const Vec2 size = rect.Size() * part;
        const Vec2 corner = rect.Position() + (mIsFillReversed ? rect.Size() - size : Vec2{});
        return Rect{corner.x, corner.y, size.x, size.y};
    };
    AddShape(mesh, {cut(patch.place), patch.color, cut(patch.uv)});
}

void Image::AddSliced(Mesh& mesh, const Patch& patch) const {
    const float pixel = FindSlicedScale();
    const Margins border = mSprite->border;
    const Vec2 middle = mSprite->rect.Size() - Vec2{border.left + border.right, border.top + border.bottom};
    // The border goes along twice, in canvas units and as parts of the texture. If a sprite 40
    // pixels wide covers 0.5 of its texture, a border of 10 pixels is 0.125 there. The last
    // argument is the size of one tile, left at zero for a sliced image.
    patch.AddSliced(mesh, border * Vec2{pixel, pixel}, border * (patch.uv.Size() / mSprite->rect.Size()),
                    mType == Type::Tiled ? middle * pixel : Vec2{});
}
