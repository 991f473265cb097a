#pragma once

#include "scene/Component.h"
#include "ui/PointerEvents.h"

class ScrollView;

// A bar inside scrolling content, below a banner, that stays in view while the content moves on.
class StickyBar : public Component, public IPointerEnterHandler, public IPointerExitHandler {
public:
    void Describe(Fields& fields) override;

    void OnScrollRectValueChange(Vec2 position);
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;

protected:
    void OnStart() override;
    void OnEnable() override { Follow(); }
    void OnFieldsSet() override { Follow(); }

    // `scrolled` is how far the top of the bar's parent, mostly the content itself, has moved up beyond the
    // viewport's; negative while it is below that.
    virtual void Place(float scrolled, bool hasSlideshow) = 0;

    float FindDepth(const RectTransform& inner) const;  // of its top, below that of the bar's parent

    void Follow();

    float mMinY = 0;  // how far below the content's top the tab bar rests

private:
    Ref<ScrollView> mScrollRect;
    Ref<SceneObject> mSlideshow;
};
