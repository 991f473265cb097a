#include <algorithm>

#include "scene/ComponentType.h"
#include "ui/AnchoredPosition.h"
#include "ui/RectTransform.h"
#include "ui_kit/scrolling/StickyBar.h"

// Comes in from the top while its parent leaves there, and stays. It hangs on the upper edge of its parent,
// of which `minY` may be gone before.
class TitleBar : public StickyBar {
protected:
    void Place(float scrolled, bool) override {
        const float height = GetRect().GetHeight();
        SetAnchoredY(GetRect(), -std::min(scrolled, 2 * scrolled - height - mMinY));
    }
};

REGISTER_COMPONENT(TitleBar);
