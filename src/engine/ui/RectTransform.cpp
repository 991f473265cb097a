/*
 * Stores where an object stands and derives its size and its way to the screen when they are asked
 * for. Getters of what a layout may drive go through Settled, which works out the size and runs
 * the layout if nothing is known; GetToScreen then keeps the product of the transforms up to the
 * root. Setters end in OnMoved or OnResized, which forget derived values here and below and tell
 * LayoutPass and Canvas. An object knows no more than its parent does, and both Forget and the
 * getters must keep it so.
 */
#include "ui/RectTransform.h"

#include <algorithm>

#include "base/Numbers.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Canvas.h"
#include "ui/LayoutPass.h"
#include "ui/ObjectParts.h"

REGISTER_COMPONENT(RectTransform);

RectTransform::RectTransform() = default;
RectTransform::~RectTransform() = default;

namespace {

// A share of nothing, such as the progress through a level without books, is not a number.
Vec2 FiniteOrZero(Vec2 vector) { return {Numbers::FiniteOrZero(vector.x), Numbers::FiniteOrZero(vector.y)}; }

}  // namespace

void RectTransform::Describe(Fields& fields) {
    Component::Describe(fields);
    // The names that scene files give them.
    fields("anchorMin", mAnchorMin)("anchorMax", mAnchorMax)("pivot", mPivot)("size", mSizeDelta);
    fields("position", mAnchoredPosition)("scale", mScale)("rotation", mRotation);
    fields.Value("width", &RectTransform::GetWidth).Value("height", &RectTransform::GetHeight);
    fields.Value("screenPosition", &RectTransform::GetPosition);
}

void RectTransform::SetAnchors(Vec2 min, Vec2 max) {
    // The single bar is needed: with two, a changed minimum would keep the maximum from being
    // stored.
    if (Replace(mAnchorMin, FiniteOrZero(min)) | Replace(mAnchorMax, FiniteOrZero(max))) OnResized();
}

void RectTransform::SetPivot(Vec2 pivot) {
    if (Replace(mPivot, pivot)) OnMoved();
}

void RectTransform::SetSizeDelta(Vec2 size) {
    if (Replace(mSizeDelta, FiniteOrZero(size))) OnResized();
}

void RectTransform::SetAnchoredPosition(Vec2 position) {
    if (Replace(mAnchoredPosition, position)) OnMoved();
}

void RectTransform::SetScale(Vec2 scale) {
    if (Replace(mScale, scale)) OnMoved();
}

void RectTransform::SetRotation(float degrees) {
    if (Replace(mRotation, degrees)) OnMoved();
}

void RectTransform::SetSize(Vec2 size) {
    // Comes first, since settling the parent may let a layout write the anchors that the next line
    // reads.
    const Vec2 parentSize = GetParentSize();
    // In a parent 400 wide, with anchors at 0 and 1, a width of 300 gives a size delta of -100.
    SetSizeDelta(size - (mAnchorMax - mAnchorMin) * parentSize);
}

void RectTransform::SetWidth(float width) {
    const float parentWidth = GetParentSize().x;
    SetSizeDelta({width - (mAnchorMax.x - mAnchorMin.x) * parentWidth, GetSizeDelta().y});
}

void RectTransform::SetHeight(float height) {
    const float parentHeight = GetParentSize().y;
    SetSizeDelta({GetSizeDelta().x, height - (mAnchorMax.y - mAnchorMin.y) * parentHeight});
}

Rect RectTransform::GetLocalRect() const {
    const Vec2 size = GetSize();
    return {-mPivot.x * size.x, -mPivot.y * size.y, size.x, size.y};
}

// With position 10, size delta 100 and pivot 0.5, the offsets are -40 and 60; SetOffsets turns
// these back into the same values.
Vec2 RectTransform::GetOffsetMin() const { return GetAnchoredPosition() - GetSizeDelta() * mPivot; }
Vec2 RectTransform::GetOffsetMax() const { return GetOffsetMin() + GetSizeDelta(); }

void RectTransform::SetOffsets(Vec2 min, Vec2 max) {
    SetSizeDelta(max - min);
    SetAnchoredPosition(min + (max - min) * mPivot);
}

Vec2 RectTransform::GetLocalPosition() const { return GetAnchoredPosition() + GetAnchorPoint(); }
void RectTransform::SetLocalPosition(Vec2 position) { SetAnchoredPosition(position - GetAnchorPoint()); }

const Affine& RectTransform::GetToScreen() const {
    if (mKnown != Known::Place) {
        const Affine toParent = Affine::Create(GetLocalPosition(), mRotation, mScale);
        const RectTransform* parent = GetParent();
        // Asking the parent first makes its place known before this one's, as Forget relies on.
        mToScreen = parent ? parent->GetToScreen() * toParent : toParent;
        mKnown = Known::Place;
    }
    return mToScreen;
}

void RectTransform::SetPosition(Vec2 position) {
    const RectTransform* parent = GetParent();
    SetLocalPosition(parent ? parent->ToLocal(position) : position);
}

bool RectTransform::Contains(Vec2 screen) const {
    const Affine toLocal = GetToScreen().Inverse();
    // An object scaled to nothing has no way back from the screen. A zero axis in the inverse is
    // the sign of it, and such an object contains no point.
    const bool isSqueezed = toLocal.x == Vec2();
    return !isSqueezed && GetLocalRect().Contains(toLocal(screen));
}

std::array<Vec2, 4> RectTransform::GetCorners() const {
    const Affine& toScreen = GetToScreen();
    const Rect rect = GetLocalRect();
    return {toScreen({rect.x, rect.y}), toScreen({rect.x, rect.Top()}), toScreen({rect.Right(), rect.Top()}),
            toScreen({rect.Right(), rect.y})};
}

Rect RectTransform::GetScreenRect() const {
    const auto corners = GetCorners();
    const auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
    const auto [bottom, top] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
    return {left, bottom, right - left, top - bottom};
}

Vec2 RectTransform::GetScreenScale() const {
    const RectTransform* parent = GetParent();
    return parent ? parent->GetScreenScale() * mScale : mScale;
}

RectTransform::Place RectTransform::GetPlace() const {
    Place place{GetPosition(), GetSize(), GetScreenScale(), mRotation};
    for (const RectTransform* parent = GetParent(); parent; parent = parent->GetParent()) {
        // A mirrored parent turns its children the other way: a child at 30 degrees under a
        // mirrored parent at 10 is seen at -20.
        const bool isMirrored = parent->mScale.x * parent->mScale.y < 0;
        place.rotation = parent->mRotation + (isMirrored ? -place.rotation : place.rotation);
    }
    return place;
}

void RectTransform::SetPlace(const Place& place) {
    const RectTransform* parent = GetParent();
    const Place outer = parent ? parent->GetPlace() : Place{.scale = {1, 1}};
    const bool isMirrored = outer.scale.x * outer.scale.y < 0;
    // No scale makes up for a parent squeezed to nothing.
    SetScale({outer.scale.x == 0 ? mScale.x : place.scale.x / outer.scale.x,
              outer.scale.y == 0 ? mScale.y : place.scale.y / outer.scale.y});
    // Undoes the sum in GetPlace: under that mirrored parent at 10, a place of -20 gives 30 again.
    SetRotation(isMirrored ? outer.rotation - place.rotation : place.rotation - outer.rotation);
    SetSize(place.size);
    SetPosition(place.position);
}

void RectTransform::OnPlaceChanged() {
    const RectTransform* parent = GetParent();
    // Reads mParts directly, so that being told of a change doesn't build the parent's parts.
    if (parent && parent->mParts && parent->mParts->layout) LayoutPass::SetDirty(*parent);
    Forget(Known::Nothing);
}

void RectTransform::OnComponentsChanged() {
    if (!mParts) return;
    auto parts = std::make_unique<ObjectParts>(GetObject());
    if (*parts == *mParts) return;
    mParts = std::move(parts);
    mLaidOut = LaidOut::No;
    OnPlaceChanged();
}

const ObjectParts& RectTransform::GetParts() const {
    if (!mParts) mParts = std::make_unique<ObjectParts>(GetObject());
    return *mParts;
}

void RectTransform::OnFieldsSet() {
    // Fields are filled without the setters, so what is not a number has to be caught here.
    for (Vec2* field : {&mAnchorMin, &mAnchorMax, &mSizeDelta}) *field = FiniteOrZero(*field);
    OnResized();
}

const RectTransform* RectTransform::GetParent() const {
    const SceneObject* parent = GetObject().GetParent();
    return parent ? &parent->GetRect() : nullptr;
}

Vec2 RectTransform::GetParentSize() const {
    const RectTransform* parent = GetParent();
    return parent ? parent->GetSize() : Vec2{};
}

Vec2 RectTransform::GetAnchorPoint() const {
    const RectTransform* parent = GetParent();
    if (!parent) return {};
    const Vec2 parentSize = parent->GetSize();
    // The object's own pivot picks the point between the anchors. In a parent 200 wide with its
    // pivot at 0.5, anchors at 0 give -100, and anchors at 0 and 1 with an own pivot of 0.5 give
    // 0.
    const Vec2 anchor = GetAnchorMin() + (GetAnchorMax() - GetAnchorMin()) * mPivot;
    return (anchor - parent->mPivot) * parentSize;
}

void RectTransform::Settle() const {
    const Vec2 parentSize = GetParentSize();  // lays out what is above, and with it perhaps this object
    mSize = mSizeDelta + (mAnchorMax - mAnchorMin) * parentSize;
    // Raised before the layout runs, so that the layout can read this size without ending up here
    // again. The maximum keeps a place that the layout above has already made known.
    mKnown = std::max(mKnown, Known::Size);
    LayoutPass::RunFrom(GetObject().GetRect());
}

void RectTransform::Forget(Known kept) const {
    // Nothing below can know more than this object, so the children need no visit. A second change
    // before the next read ends here.
    if (mKnown <= kept) return;
    mKnown = kept;
    const SceneObject& object = GetObject();
    for (std::size_t i = 0; i < object.GetChildCount(); ++i) object.GetChild(i).GetRect().Forget(kept);
}

void RectTransform::OnMoved() {
    Forget(Known::Size);
    LayoutPass::SetMoved(*this);
    if (IsRunning()) Canvas::SetDirty();
}

void RectTransform::OnResized() {
    // Moving both anchors from 0.5 to 0 changes the position but not the size, so children and
    // layout keep theirs. With nothing known, mSize may be stale and isn't compared.
    const bool isSizeKept =
        mKnown != Known::Nothing && mSize == mSizeDelta + (mAnchorMax - mAnchorMin) * GetParentSize();
    if (isSizeKept) return OnMoved();
    Forget(Known::Nothing);
    LayoutPass::SetDirty(*this);
    if (IsRunning()) Canvas::SetDirty();
}
