#include <algorithm>

#include "scene/ComponentType.h"
#include "ui/AnchoredPosition.h"
#include "ui/RectTransform.h"
#include "ui_kit/scrolling/StickyBar.h"

// Comes in from the top while the last of what stands above its parent leaves there, and stays. It hangs on
// the upper edge of its parent.
class TitleBar : public StickyBar {
protected:
    void Place(float scrolled, bool) override { SetAnchoredY(GetRect(), -std::min(scrolled, 2 * scrolled)); }
};

REGISTER_COMPONENT(TitleBar);
