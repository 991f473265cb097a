#pragma once

#include <array>
#include <memory>

#include "base/Affine.h"
#include "scene/Component.h"
#include "ui/Axis.h"

struct ObjectParts;

// Where an object stands, relative to its parent's rectangle. Only these are stored: anchors, pivot, size
// delta, anchored position, local scale and rotation; setting one leaves the others. All else follows from
// them. What a layout drives is brought up to date before it is read.
class RectTransform final : public Component {
public:
    RectTransform();
    ~RectTransform() override;

    void Describe(Fields& fields) override;

    Vec2 GetAnchorMin() const { return Settled().mAnchorMin; }
    Vec2 GetAnchorMax() const { return Settled().mAnchorMax; }
    Vec2 GetPivot() const { return mPivot; }
    Vec2 GetSizeDelta() const { return Settled().mSizeDelta; }
    Vec2 GetAnchoredPosition() const { return Settled().mAnchoredPosition; }
    Vec2 GetScale() const { return mScale; }
    float GetRotation() const { return mRotation; }  // degrees, counter-clockwise
    void SetAnchors(Vec2 min, Vec2 max);
    void SetPivot(Vec2 pivot);
    void SetSizeDelta(Vec2 size);
    void SetAnchoredPosition(Vec2 position);
    void SetScale(Vec2 scale);
    void SetRotation(float degrees);

    float GetWidth() const { return GetSize().x; }
    float GetHeight() const { return GetSize().y; }
    Vec2 GetSize() const { return Settled().mSize; }
    void SetSize(Vec2 size);  // by the size delta
    void SetWidth(float width);
    void SetHeight(float height);
    Rect GetLocalRect() const;  // relative to the pivot

    // The corners' distances from the anchors.
    Vec2 GetOffsetMin() const;
    Vec2 GetOffsetMax() const;
    void SetOffsets(Vec2 min, Vec2 max);

    // The pivot, relative to the parent's pivot and in the parent's units.
    Vec2 GetLocalPosition() const;
    void SetLocalPosition(Vec2 position);

    // On the screen: pixels from the lower left corner.
    const Affine& GetToScreen() const;
    Vec2 GetPosition() const { return GetToScreen().origin; }
    void SetPosition(Vec2 position);
    Vec2 ToScreen(Vec2 local) const { return GetToScreen()(local); }
    Vec2 ToLocal(Vec2 screen) const { return GetToScreen().Inverse()(screen); }
    bool Contains(Vec2 screen) const;
    std::array<Vec2, 4> GetCorners() const;  // lower left, upper left, upper right, lower right
    Rect GetScreenRect() const;              // that holds all corners
    Vec2 GetScreenScale() const;             // product of all scales up to the screen

    // What an object that moves to another parent keeps, to stay as it is seen.
    struct Place {
        Vec2 position;
        Vec2 size;
        Vec2 scale;
        float rotation = 0;
    };
    Place GetPlace() const;
    void SetPlace(const Place& place);

    // Told by the object when it gets another parent, place among its siblings, or active flag of its own;
    // once before and once after it leaves a parent. Told by its layout element too, which may take it out of
    // a layout.
    void OnPlaceChanged();
    // Told by the object when a component comes, goes, or is switched on or off.
    void OnComponentsChanged();

    const ObjectParts& GetParts() const;

protected:
    void OnFieldsSet() override;

private:
    friend class LayoutPass;

    // What is known of an object's rectangle is known of its parent's too.
    enum class Known : unsigned char { Nothing, Size, Place };

    const RectTransform* GetParent() const;
    Vec2 GetParentSize() const;
    Vec2 GetAnchorPoint() const;  // that the anchored position counts from, relative to the parent's pivot

    const RectTransform& Settled() const {
        if (mKnown == Known::Nothing) Settle();
        return *this;
    }
    void Settle() const;
    void Forget(Known kept) const;

    template <class T>
    static bool Replace(T& field, T value) {  // whether it was another
        return std::exchange(field, value) != value;
    }
    void OnMoved();
    void OnResized();

    Vec2 mAnchorMin{0.5f, 0.5f};
    Vec2 mAnchorMax{0.5f, 0.5f};
    Vec2 mPivot{0.5f, 0.5f};
    Vec2 mSizeDelta{100, 100};
    Vec2 mAnchoredPosition;
    Vec2 mScale{1, 1};
    float mRotation = 0;

    // Derived when asked for, and kept until something changes.
    mutable Known mKnown = Known::Nothing;
    mutable Vec2 mSize;
    mutable Affine mToScreen;
    mutable std::unique_ptr<ObjectParts> mParts;

    // Of the layout that begins at this object, if one does.
    enum class LaidOut : unsigned char { No, Now, Yes };
    mutable LaidOut mLaidOut = LaidOut::No;
    mutable Vec2 mLaidOutSize;
    mutable std::int64_t mLaidOutFrame = -1;
};
