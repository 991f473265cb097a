#include <algorithm>

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Layout.h"
#include "ui/RectTransform.h"

namespace {

// On a scroll view whose content is one text: as high as the text needs, up to `height`, where it begins to
// scroll.
class GrowsWithText : public Component, public ILayoutContent {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("text", mText)("height", mHeight);
    }

    LayoutNeed GetNeededWidth() override { return {}; }
    LayoutNeed GetNeededHeight(float width) override {
        if (!mText) return {};
        const float height = std::min(mText->GetNeededHeight(width).preferred, mHeight);
        return {height, height, -1};
    }

private:
    void OnCreate() override {
        if (mText) mText->onLaidOut.Add(*this, [this] { Layout::SetDirty(GetRect()); });
    }
    void OnFieldsSet() override { Layout::SetDirty(GetRect()); }

    Ref<Text> mText;
    float mHeight = 0;
};

REGISTER_COMPONENT(GrowsWithText);

}  // namespace
