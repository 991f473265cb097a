#include <algorithm>

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Layout.h"
#include "ui/RectTransform.h"
#include "ui/ScrollView.h"

namespace {

// On a scroll view in a layout: as high as its content, up to `height`, where it begins to scroll.
class GrowsWithContent : public Component, public ILayoutContent {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("height", mHeight);
    }

    LayoutNeed GetNeededWidth() override { return {}; }
    LayoutNeed GetNeededHeight(float) override {
        mContentHeight = FindContentHeight();
        const float height = std::min(mContentHeight, mHeight);
        return {height, height, -1};
    }

private:
    void OnFieldsSet() override { Layout::SetDirty(GetRect()); }
    // No layout looks through the viewport.
    void OnFrame() override {
        if (FindContentHeight() != mContentHeight) Layout::SetDirty(GetRect());
    }

    float FindContentHeight() const {
        const auto* view = GetObject().Get<ScrollView>();
        return view && view->GetContent() ? view->GetContent()->GetHeight() : 0;
    }

    float mHeight = 0;
    float mContentHeight = 0;
};

REGISTER_COMPONENT(GrowsWithContent);

}  // namespace
