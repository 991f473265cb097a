#pragma once

#include "draw/Patch.h"
#include "draw/ShownPicture.h"
#include "ui/Graphic.h"
#include "ui/LayoutContent.h"

// Shows a sprite in its object's rectangle, tinted by its colour; without one, the rectangle in that colour.
class Image : public Graphic, public ILayoutContent {
public:
    enum class Type {
        Simple,  // stretched
        Sliced,  // the border keeps its size, the middle is stretched
        Tiled,   // the border keeps its size, the middle is repeated
        Filled,  // only the part up to the fill amount is seen
    };
    enum class Fill { Horizontal, Vertical, Radial };  // from the left, from below, clockwise from the top

    void Describe(Fields& fields) override;

    const std::shared_ptr<Sprite>& GetSprite() const { return mSprite; }
    void SetSprite(std::shared_ptr<Sprite> sprite);
    Type GetType() const { return mType; }
    void SetType(Type type);
    void SetPreservingAspect(bool isPreserving);
    Fill GetFill() const { return mFill; }
    void SetFill(Fill fill, bool isReversed = false);
    void SetFillAmount(float amount);  // from 0 to 1
    // Above 1, border and tiles are that much smaller.
    float GetPixelsPerUnitFactor() const { return mPixelsPerUnitFactor; }
    void SetPixelsPerUnitFactor(float factor);
    // Rounds the corners of a stretched picture, a plain rectangle or a filled bar; half the height makes a
    // pill.
    float GetRadius() const { return mRadius; }
    void SetRadius(float radius);
    // Above 0, only a line of this width along the edge is drawn; filled radially, that is a ring.
    float GetOutline() const { return mOutline; }
    void SetOutline(float width);
    // The picture fills the rectangle and keeps its shape; what doesn't fit is cut off evenly.
    bool IsCropped() const { return mIsCropped; }
    void SetCropped(bool isCropped);
    bool IsGrey() const { return mIsGrey; }
    void SetGrey(bool isGrey);

    Rect GetBounds() override;
    bool PreparePictures(bool isUrgent) override;

    // The sprite's own size, or that of its border when the middle is stretched or repeated.
    LayoutNeed GetNeededWidth() override { return {.preferred = FindNeededSize().x}; }
    LayoutNeed GetNeededHeight(float) override { return {.preferred = FindNeededSize().y}; }

protected:
    void FillMesh(Mesh& mesh) override;
    void OnFieldsSet() override;
    void OnDisable() override;

private:
    Vec2 FindNeededSize() const;
    Rect GetPlace() const;
    Rect FindUv() const;
    float FindPictureScale() const;
    float FindSlicedScale() const;
    void AddShape(Mesh& mesh, const Patch& patch) const;
    void AddFilled(Mesh& mesh, Patch patch) const;
    void AddSliced(Mesh& mesh, const Patch& patch) const;

    std::shared_ptr<Sprite> mSprite;
    Type mType = Type::Simple;
    bool mIsPreservingAspect = false;
    Fill mFill = Fill::Horizontal;
    bool mIsFillReversed = false;
    float mFillAmount = 1;
    float mPixelsPerUnitFactor = 1;
    float mRadius = 0;
    float mOutline = 0;
    bool mIsCropped = false;
    bool mIsGrey = false;

    Vec2 mNeededSize;  // that layouts know of
    std::shared_ptr<Sprite> mShownSprite;
    ShownPicture mShown;
};

template <>
struct EnumNames<Image::Type> {
    static constexpr std::array names{"Simple", "Sliced", "Tiled", "Filled"};
};
template <>
struct EnumNames<Image::Fill> {
    static constexpr std::array names{"Horizontal", "Vertical", "Radial"};
};
