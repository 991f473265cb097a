#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/binding/Helpers.h"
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
        SceneObject* above = Helpers::FindParentWithName(mLayoutTransformName, GetObject());
        if (mTarget && above) mTarget->SetLayoutTransform(&above->GetRect());
    }

private:
    std::string mLayoutTransformName;
    Ref<ToggleContent> mTarget;
};

}  // namespace

REGISTER_COMPONENT(ToggleContentPresenter);
