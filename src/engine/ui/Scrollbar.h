#pragma once

#include "scene/Component.h"
#include "ui/PointerEvents.h"

class RectTransform;
class ScrollView;

// Shows which part of a scroll view's content is seen, and moves it when dragged. The handle's parent is the
// track; the handle is hidden while all of the content fits.
class Scrollbar : public Component, public IPointerDownHandler, public IDragHandler {
public:
    void Describe(Fields& fields) override;

    // The view's normalised position along the bar: 0 is left or bottom.
    float GetValue() const;
    void SetValue(float value);

    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;

protected:
    void OnFrame() override;

private:
    float Along(Vec2 vector) const { return mIsVertical ? vector.y : vector.x; }
    const RectTransform& GetTrack() const;
    float GetHandleLength() const;           // as a share of the track
    float FindOnTrack(Vec2 position) const;  // from 0 to 1

    Ref<ScrollView> mView;
    Ref<RectTransform> mHandle;
    bool mIsVertical = true;
    float mMinimumLength = 64;  // of the handle
    float mGrabOffset = 0;      // from the handle's start to the pointer that holds it
};
