#pragma once

#include "base/FieldType.h"
#include "ui/Selectable.h"

class RectTransform;
class ScrollView;

// A value between two limits, chosen by dragging a handle or touching the track. A drag across the track
// scrolls the view that the slider lies in, and leaves the value as it was.
class Slider : public Selectable, public IBeginDragHandler, public IDragHandler, public IEndDragHandler {
public:
    enum class Direction { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

    void Describe(Fields& fields) override;

    Event<float> onValueChanged;

    float GetValue() const { return mValue; }
    void SetValue(float value) { Set(value, true); }
    void SetValueSilently(float value) { Set(value, false); }
    // The value stays within them.
    void SetLimits(float minimum, float maximum);

    float GetNormalizedValue() const;  // from 0 to 1
    void SetNormalizedValue(float value) { SetValue(mMinimum + value * (mMaximum - mMinimum)); }

    // Only for those who hear the pointer's up: whether it was for the slider, and not for a list that
    // scrolls or was stopped.
    bool IsMeant() const;

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnFieldsSet() override;
    void OnSubmit() override {}

    // The one way in which the value changes.
    virtual void Set(float value, bool notifies);
    // Places the fill and the handle.
    virtual void ShowValue();

private:
    bool IsUpright() const { return mDirection >= Direction::BottomToTop; }
    bool IsReversed() const {
        return mDirection == Direction::RightToLeft || mDirection == Direction::TopToBottom;
    }
    void Follow(Vec2 pointer);
    // Along the track: 0 at its left or lower end.
    float FindOnTrack(Vec2 position) const;

    float mMinimum = 0;
    float mMaximum = 1;
    float mValue = 0;
    bool mIsWhole = false;
    Direction mDirection = Direction::LeftToRight;
    Ref<RectTransform> mFill;    // reaches from the start of its parent to the value
    Ref<RectTransform> mHandle;  // stands at the value; its parent is the track
    Ref<ScrollView> mOuterView;  // takes the drag under way
    float mPressedValue = 0;     // before the press
    float mGrabOffset = 0;       // from the pointer to the middle of the handle that it holds
};

template <>
struct EnumNames<Slider::Direction> {
    static constexpr std::array names{"LeftToRight", "RightToLeft", "BottomToTop", "TopToBottom"};
};
