#pragma once

#include <array>
#include <memory>

#include "base/Affine.h"
#include "scene/Component.h"

struct ObjectParts;

// Where an object stands, relative to its parent's rectangle. Only these are stored: anchors, pivot, size delta,
// anchored position, local scale and rotation; setting one leaves the others. All else follows from them.
class RectTransform final : public Component {
public:
    void Describe(Fields& fields) override;

    Vec2 GetAnchorMin() const { return mAnchorMin; }
    Vec2 GetAnchorMax() const { return mAnchorMax; }
    Vec2 GetPivot() const { return mPivot; }
    Vec2 GetSizeDelta() const;
    Vec2 GetAnchoredPosition() const;
    Vec2 GetScale() const { return mScale; }
    float GetRotation() const { return mRotation; }  // degrees, counter-clockwise
    void SetAnchors(Vec2 min, Vec2 max);
    void SetPivot(Vec2 pivot);
    void SetSizeDelta(Vec2 size);
    void SetAnchoredPosition(Vec2 position);
    void SetScale(Vec2 scale);
    void SetRotation(float degrees);

    // The size; reading one that a layout drives brings that layout up to date first.
    float GetWidth() const { return GetSize().x; }
    float GetHeight() const { return GetSize().y; }
    Vec2 GetSize() const;
    void SetSize(Vec2 size);  // by the size delta
    void SetWidth(float width) { SetSize({width, GetHeight()}); }
    void SetHeight(float height) { SetSize({GetWidth(), height}); }
    Rect GetLocalRect() const;  // relative to the pivot

    // The corners' distances from the anchors.
    Vec2 GetOffsetMin() const;
    Vec2 GetOffsetMax() const;
    void SetOffsets(Vec2 min, Vec2 max);

    // The pivot, relative to the parent's pivot and in the parent's units.
    Vec2 GetLocalPosition() const;
    void SetLocalPosition(Vec2 position);

    // On the screen: pixels from the lower left corner.
    Vec2 GetPosition() const { return ToScreen({}); }
    void SetPosition(Vec2 position);
    Vec2 ToScreen(Vec2 local) const;
    Vec2 ToLocal(Vec2 screen) const;
    std::array<Vec2, 4> GetCorners() const;  // lower left, upper left, upper right, lower right
    Rect GetScreenRect() const;              // that holds all corners
    Vec2 GetScreenScale() const;             // product of all scales up to the screen
    const Affine& GetToScreen() const;

    // Told by the object when it gets another parent, place among its siblings, or active flag of its own; once
    // before and once after it leaves a parent.
    void OnPlaceChanged();
    // Told by the object when a component comes, goes, or is switched on or off.
    void OnComponentsChanged();
    const ObjectParts& GetParts() const;

    // What an object that moves to another parent keeps, to stay as it is seen.
    struct Place {
        Vec2 position;
        Vec2 scale;
        float rotation = 0;
    };
    Place GetPlace() const;  // on the screen
    void SetPlace(const Place& place);

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    void OnFieldsSet() override;

private:
    Vec2 mAnchorMin{0.5f, 0.5f};
    Vec2 mAnchorMax{0.5f, 0.5f};
    Vec2 mPivot{0.5f, 0.5f};
    Vec2 mSizeDelta{100, 100};
    Vec2 mAnchoredPosition;
    Vec2 mScale{1, 1};
    float mRotation = 0;
};
