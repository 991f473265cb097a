#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Layout.h"
#include "ui/LayoutGroup.h"
#include "ui/SizeFitter.h"

// A size fitter that has itself and the groups above it laid out anew whenever it is shown.
class ContentSizeFitterEx : public SizeFitter {
public:
    void Describe(Fields& f) override {
        SizeFitter::Describe(f);
        f.Operation("Redraw", &ContentSizeFitterEx::Redraw);
    }

    void Redraw() {
        Layout::Rebuild(GetRect());
        for (SceneObject* above = GetObject().GetParent(); above; above = above->GetParent()) {
            if (above->Get<LayoutGroup>()) Layout::Rebuild(above->GetRect());
        }
    }

protected:
    void OnEnable() override { Redraw(); }
};

REGISTER_COMPONENT(ContentSizeFitterEx);
