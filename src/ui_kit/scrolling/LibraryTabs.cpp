#include "ui_kit/scrolling/LibraryTabs.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/AnchoredPosition.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(LibraryTabs);

void LibraryTabs::Describe(Fields& fields) {
    StickyBar::Describe(fields);
    fields("padding", mPadding)("restingPlace", mRestingPlace);
}

float LibraryTabs::FindRest() const {
    if (!mRestingPlace) return mMinY;
    const RectTransform& content = GetObject().GetParent()->GetRect();
    constexpr std::size_t upperLeft = 1;
    return content.GetLocalRect().Top() - content.ToLocal(mRestingPlace->GetCorners()[upperLeft]).y;
}

void LibraryTabs::Place(float scrolled, bool hasSlideshow) {
    const float sticking = scrolled + mPadding;
    SetAnchoredY(GetRect(), -(hasSlideshow ? std::max(FindRest(), sticking) : sticking));
}
