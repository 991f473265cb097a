/*
 * Links one image of a list to the stack. While enabled it is registered there and measures its
 * distance from the middle about once a second; the stack reads that distance and the address,
 * assigns an item, and the item calls Show. A new address or disabling leaves the item, which
 * blanks the image.
 */
#include "screens/framework/pictures/ImageStackPresenter.h"

#include "base/Clock.h"
#include "draw/Image.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/pictures/ImageStack.h"
#include "screens/framework/pictures/ImageStackItem.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(ImageStackPresenter);

void ImageStackPresenter::Describe(Fields& f) {
    Presenter::Describe(f);
    f("imageField", imageField)("IsVertical", IsVertical);
}

void ImageStackPresenter::UIRefreshDerived() {
    mImage = GetPropertyValue<DynamicImage>();
    // The same address keeps its item and picture, but a failed load may be tried again.
    if (imageStackItem && imageStackItem->GetUrl() == mImage.url) return imageStackItem->AllowRetry();
    LeaveItem();
}

void ImageStackPresenter::Show(std::shared_ptr<Sprite> sprite) {
    auto* image = GetObject().Get<Image>();
    if (!image) return;
    image->SetAlpha(sprite ? 1 : 0);
    image->SetSprite(std::move(sprite));
}

void ImageStackPresenter::OnEnable() {
    Show(nullptr);
    mNextCalculation = 0;
    ImageStack::AddPresenter(*this);
}

void ImageStackPresenter::OnFrame() {
    if (Clock::GetRealTime() < mNextCalculation) return;
    mNextCalculation = Clock::GetRealTime() + 1;
    CalculateDistance();
}

void ImageStackPresenter::OnDisable() {
    ImageStack::RemovePresenter(*this);
    LeaveItem();
    // Sorts it last when it is enabled again, until it has been measured.
    mDistance = farAway;
}

void ImageStackPresenter::CalculateDistance() {
    const auto center = ImageStack::GetCenter();
    const Vec2 way = center ? GetRect().GetScreenRect().Center() - *center : Vec2{farAway, farAway};
    // An offset of (-200, -100) counts as 100 in a vertical list and as 200 in a horizontal one.
    mDistance = std::abs(IsVertical ? way.y : way.x);
}

void ImageStackPresenter::LeaveItem() {
    if (imageStackItem) imageStackItem->RemoveTargetImage(*this);
}
