#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "ui_kit/widgets/ToggleContent.h"

namespace {

// Tells a `ToggleContent` in the row of a list, by name, which object above it to lay out anew.
class ToggleContentPresenter : public EmptyPresenter {
public:
    void Describe(Fields& fields) override {
        EmptyPresenter::Describe(fields);
        fields("layoutTransformName", mLayoutTransformName)("target", mTarget);
    }

    void UIRefreshDerived() override {
        if (mLayoutTransformName.empty() || !mTarget) return;
        for (SceneObject* above = GetObject().GetParent(); above; above = above->GetParent()) {
            if (above->GetName() == mLayoutTransformName)
                return mTarget->SetLayoutTransform(&above->GetRect());
        }
    }

private:
    std::string mLayoutTransformName;
    Ref<ToggleContent> mTarget;
};

}  // namespace

REGISTER_COMPONENT(ToggleContentPresenter);
