#pragma once

#include "screens/framework/binding/Presenter.h"

class SlideshowItem;

// Ties a panel of a slideshow to its row: finds its viewport, and knows whether the slideshow begins with it.
class SlideshowItemPresenter : public Presenter {
public:
    Binding<std::string, int> idSource;
    Binding<bool> selectedSource;
    bool selected = false;

    void Describe(Fields& fields) override;
    const PresenterPropertyProperty& GetSourceProperty() const override { return idSource; }
    void UIRefreshDerived() override;

private:
    std::string viewportName = "Viewport";
    Ref<SlideshowItem> target;
};
