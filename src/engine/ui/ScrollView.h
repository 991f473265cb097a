#pragma once

#include <optional>

#include "base/FieldType.h"
#include "scene/Component.h"
#include "ui/PointerEvents.h"
#include "ui/RectTransform.h"

// Moves its content below a viewport, which is the content's parent.
class ScrollView : public Component,
                   public IPointerEnterHandler,
                   public IPointerExitHandler,
                   public IBeginDragHandler,
                   public IDragHandler,
                   public IEndDragHandler,
                   public IScrollHandler {
public:
    enum class Movement { Free, Elastic, Clamped };

    void Describe(Fields& fields) override;

    bool isHorizontal = true;
    bool isVertical = true;
    Movement movement = Movement::Elastic;
    float elasticity = 0.1f;          // seconds to spring back
    float decelerationRate = 0.135f;  // of the speed is left after a second
    float sensitivity = 1;            // to a wheel

    Event<Vec2> onValueChanged;  // with both normalised positions, once a frame while they change

    // The nearest one on or above the object; none while that is switched off.
    static ScrollView* FindAround(const SceneObject& object);

    RectTransform* GetContent() const { return mContent.Get(); }
    void SetContent(RectTransform* content) { mContent = content; }
    RectTransform* GetViewport() const;

    // From 0, left and bottom, to 1, right and top; beyond them while it is pulled over an edge. Content that
    // fits is at its start: left and top.
    Vec2 GetNormalizedPosition() const;
    void SetNormalizedPosition(Vec2 position);
    float GetHorizontalPosition() const { return GetNormalizedPosition().x; }
    float GetVerticalPosition() const { return GetNormalizedPosition().y; }
    void SetHorizontalPosition(float position) { SetNormalizedPosition({position, GetVerticalPosition()}); }
    void SetVerticalPosition(float position) { SetNormalizedPosition({GetHorizontalPosition(), position}); }

    // Moves no further than it takes to show that part of the content; false if it was in view.
    bool Reveal(const RectTransform& part);

    Vec2 GetVelocity() const { return mVelocity; }  // of the content, in its units for a second
    void SetVelocity(Vec2 velocity) { mVelocity = velocity; }
    void StopMovement() { mVelocity = {}; }

    void OnPointerEnter(const PointerEvent&) override { mIsEntered = true; }
    void OnPointerExit(const PointerEvent&) override { mIsEntered = false; }
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnScroll(const PointerEvent& event) override;

protected:
    void OnFrame() override;
    void OnDisable() override;

    // The one way in which the content is moved; along the directions that it scrolls.
    virtual void SetContentPosition(Vec2 position);

private:
    // What the normalised position depends on.
    struct Place {
        Rect view;
        Rect content;
        bool operator==(const Place&) const = default;
        Vec2 GetHidden() const { return content.Size() - view.Size(); }
    };

    Place GetPlace() const;  // in the viewport's units
    Vec2 FindWayBack(Vec2 position) const;
    Vec2 OnlyScrolled(Vec2 vector) const { return {isHorizontal ? vector.x : 0, isVertical ? vector.y : 0}; }
    ScrollView* FindOuter(bool isSideways) const;
    void Pull(Vec2 way);
    void MeasureVelocity();
    void Glide(float seconds);

    Ref<RectTransform> mContent;
    Vec2 mVelocity;
    std::optional<Place> mToldPlace;

    bool mIsEntered = false;
    bool mIsDragging = false;
    Vec2 mPulledPosition;    // where the content would be if no edge held it back
    Vec2 mMeasuredPosition;  // of the content in the last frame of the drag
    Ref<ScrollView> mOuter;  // that has taken a drag across this one's direction
};

template <>
struct EnumNames<ScrollView::Movement> {
    static constexpr std::array names{"Free", "Elastic", "Clamped"};
};
