/*
 * Works out how far the content has scrolled past the bar's parent and leaves the bar's position
 * to the subclass's Place. Follow is the one way there: scrolling, enabling, changed fields and
 * loaded or renewed screens all lead to it. Without a scroll view or content it leaves the bar
 * alone.
 */
#include "ui_kit/scrolling/StickyBar.h"

#include "scene/SceneObject.h"
#include "ui/RectTransform.h"
#include "ui/ScrollView.h"

void StickyBar::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("scrollRect", mScrollRect)("slideshow", mSlideshow)("minY", mMinY);
    // The banner may have come or gone.
    fields.Operation("OnPresenterScreenLoaded", &StickyBar::Follow);
    fields.Operation("OnPresenterScreenRenewed", &StickyBar::Follow);
}

void StickyBar::OnStart() {
    if (!mScrollRect) return;
    mScrollRect->onValueChanged.Add(this, &StickyBar::OnScrollRectValueChange);
    Follow();
}

void StickyBar::OnScrollRectValueChange(Vec2) { Follow(); }

// The bar stands still while the content glides, so a touch on it isn't one that stops the content.
void StickyBar::OnPointerEnter(const PointerEvent& event) {
    if (mScrollRect) mScrollRect->OnPointerExit(event);
}
void StickyBar::OnPointerExit(const PointerEvent& event) {
    if (mScrollRect) mScrollRect->OnPointerEnter(event);
}

void StickyBar::Follow() {
    const RectTransform* content = mScrollRect ? mScrollRect->GetContent() : nullptr;
    if (!content) return;
    // If the parent's top lies 50 below the content's, the depth is -50, and content moved up by
    // 300 gives 250.
    const float scrolled = content->GetAnchoredPosition().y + FindDepth(*content);
    // With no slideshow set, the banner counts as present.
    Place(scrolled, !mSlideshow || mSlideshow->IsActive());
}

float StickyBar::FindDepth(const RectTransform& inner) const {
    const RectTransform& parent = GetObject().GetParent()->GetRect();
    if (&inner == &parent) return 0;
    constexpr std::size_t upperLeft = 1;
    // Both heights are taken in the parent's own coordinates, where y grows upwards, so a top that
    // lies lower gives a positive depth.
    return parent.GetLocalRect().Top() - parent.ToLocal(inner.GetCorners()[upperLeft]).y;
}
