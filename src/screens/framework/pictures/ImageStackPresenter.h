#pragma once

#include <limits>

#include "screens/framework/binding/Presenter.h"
#include "screens/framework/pictures/DynamicImage.h"

class ImageStackItem;
struct Sprite;

// Shows a remote picture in the `Image` of its object while the `ImageStack` keeps that picture.
class ImageStackPresenter : public Presenter {
public:
    Binding<DynamicImage> imageField;
    bool IsVertical = true;  // the direction in which its list scrolls

    Ref<ImageStackItem> imageStackItem;  // that serves it

    void Describe(Fields& f) override;
    const PresenterPropertyProperty& GetSourceProperty() const override { return imageField; }
    void UIRefreshDerived() override;

    const std::string& GetUrl() const { return mImage.url; }
    float GetDistance() const { return mDistance; }  // from the middle of the stack
    void Show(std::shared_ptr<Sprite> sprite);       // transparent without one

protected:
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    static constexpr float farAway = std::numeric_limits<float>::max();

    void CalculateDistance();
    void LeaveItem();

    DynamicImage mImage;
    float mDistance = farAway;
    double mNextCalculation = 0;
};
