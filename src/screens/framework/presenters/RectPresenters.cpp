#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/binding/Presenter.h"
#include "ui/LayoutElement.h"
#include "ui/RectTransform.h"

// Presenters of their object's place and size.
namespace {

class PositionPresenter : public Presenter {
public:
    void Describe(Fields& f) override {
        Presenter::Describe(f);
        f("sizeSource", mSource);
    }
    const PresenterPropertyProperty& GetSourceProperty() const override { return mSource; }
    void UIRefreshDerived() override { GetRect().SetLocalPosition(GetPropertyValue<Vec2>()); }

private:
    Binding<Vec2> mSource;
};
REGISTER_COMPONENT(PositionPresenter);

class PreferredHeightPresenter : public Presenter {
public:
    void Describe(Fields& f) override {
        Presenter::Describe(f);
        f("heightSource", mSource);
    }
    const PresenterPropertyProperty& GetSourceProperty() const override { return mSource; }
    void UIRefreshDerived() override {
        const float height = GetPropertyNumber();
        GetRect().SetHeight(height);
        if (auto* element = GetObject().Get<LayoutElement>()) {
            element->SetPreferredSize({element->GetWidth().preferred, height});
        }
    }

private:
    Binding<float, int> mSource;
};
REGISTER_COMPONENT(PreferredHeightPresenter);

class PreferredWidthPresenter : public Presenter {
public:
    void Describe(Fields& f) override {
        Presenter::Describe(f);
        f("widthSource", mSource);
    }
    const PresenterPropertyProperty& GetSourceProperty() const override { return mSource; }
    void UIRefreshDerived() override {
        const float width = GetPropertyNumber();
        GetRect().SetWidth(width);
        if (auto* element = GetObject().Get<LayoutElement>()) {
            element->SetPreferredSize({width, element->GetHeight().preferred});
        }
    }

private:
    Binding<float, int> mSource;
};
REGISTER_COMPONENT(PreferredWidthPresenter);

// The bound number is its share of the parent's width, from 0 to 1.
class WidthPercentagePresenter : public Presenter {
public:
    void Describe(Fields& f) override {
        Presenter::Describe(f);
        f("widthSource", mSource);
    }
    const PresenterPropertyProperty& GetSourceProperty() const override { return mSource; }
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

    Binding<float> mSource;
    std::optional<float> mShare;
};
REGISTER_COMPONENT(WidthPercentagePresenter);

}  // namespace
