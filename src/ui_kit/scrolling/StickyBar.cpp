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
    mScrollContent = mScrollRect->GetContent();
    Follow();
}

void StickyBar::OnScrollRectValueChange(Vec2) { Follow(); }

void StickyBar::Follow() {
    if (!mScrollContent) return;
    const float scrolled = mScrollContent->GetAnchoredPosition().y + FindDepth(*mScrollContent);
    Place(scrolled, !mSlideshow || mSlideshow->IsActive());
}

float StickyBar::FindDepth(const RectTransform& inner) const {
    const RectTransform& parent = GetObject().GetParent()->GetRect();
    if (&inner == &parent) return 0;
    constexpr std::size_t upperLeft = 1;
    return parent.GetLocalRect().Top() - parent.ToLocal(inner.GetCorners()[upperLeft]).y;
}
