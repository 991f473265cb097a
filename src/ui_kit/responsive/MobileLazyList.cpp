#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/lists/LazyListPresenter.h"
#include "screens/layout/MobileOverride.h"

namespace {

// At each layout refresh, places the cells of the list on its object at once, for the `colCount` and
// `cellSize` of the present shape. On tablets the list also returns to its top.
class MobileLazyList : public MobileOverride {
protected:
    void ApplyMobileViewDerived() override {
        if (auto* list = GetObject().Get<LazyListPresenter>()) list->Regenerate();
    }

    void ApplyTabletViewDerived() override {
        ApplyMobileViewDerived();
        if (auto* list = GetObject().Get<LazyListPresenter>()) list->ScrollToTop();
    }
};

}  // namespace

REGISTER_COMPONENT(MobileLazyList);
