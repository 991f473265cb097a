#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/binding/BoundPresenter.h"
#include "ui/LayoutElement.h"
#include "ui/RectTransform.h"

// Presenters of their object's place and size.
namespace {

class PositionPresenter : public BoundPresenter<Vec2> {
public:
    PositionPresenter() : BoundPresenter("sizeSource") {}
    void UIRefreshDerived() override { GetRect().SetLocalPosition(GetPropertyValue<Vec2>()); }
};
REGISTER_COMPONENT(PositionPresenter);

// Sets one side of the rectangle, and what its layout element asks for that side.
template <Axis axis>
class PreferredSizePresenter : public BoundPresenter<float, int> {
public:
    PreferredSizePresenter() : BoundPresenter(axis == Axis::X ? "widthSource" : "heightSource") {}

    void UIRefreshDerived() override {
        const float length = GetPropertyNumber();
        axis == Axis::X ? GetRect().SetWidth(length) : GetRect().SetHeight(length);
        if (auto* element = GetObject().template Get<LayoutElement>()) {
            element->SetPreferredSize(axis == Axis::X ? Vec2{length, element->GetHeight().preferred}
                                                      : Vec2{element->GetWidth().preferred, length});
        }
    }
};
class PreferredHeightPresenter : public PreferredSizePresenter<Axis::Y> {};
class PreferredWidthPresenter : public PreferredSizePresenter<Axis::X> {};
REGISTER_COMPONENT(PreferredHeightPresenter);
REGISTER_COMPONENT(PreferredWidthPresenter);

// The bound number is its share of the parent's width, from 0 to 1.
class WidthPercentagePresenter : public BoundPresenter<float> {
public:
    WidthPercentagePresenter() : BoundPresenter("widthSource") {}

    void UIRefreshDerived() override {
        mShare = GetPropertyNumber();
        ShowShare();
    }

protected:
    // The parent gets its final width after the refresh, and another when the window is resized.
    void OnFrame() override { ShowShare(); }

private:
    void ShowShare() {
        const SceneObject* parent = GetObject().GetParent();
        if (mShare && parent) GetRect().SetWidth(parent->GetRect().GetWidth() * *mShare);
    }

    std::optional<float> mShare;
};
REGISTER_COMPONENT(WidthPercentagePresenter);

}  // namespace
