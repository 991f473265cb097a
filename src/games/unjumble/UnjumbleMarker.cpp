/*
 * Sizes and colours the bar that marks a drop, and shows or hides it by switching its whole
 * object.
 */
#include "games/unjumble/UnjumbleMarker.h"

#include "draw/Image.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(UnjumbleMarker);

void UnjumbleMarker::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("top", top)("bottom", bottom);
}

void UnjumbleMarker::SetVariables(Color aColor, float aWidth, float aHeight) {
    // With a width of 10 and a height of 20 the bar is 10 high, and the caps, each 5 high, go to 5
    // and -5.
    const auto set = [&](Image* image, Vec2 size, float y) {
        if (!image) return;
        image->SetColor(aColor);
        image->GetRect().SetSize(size);
        // The bar's image is on this object itself, so its position is left to whoever places the
        // marker.
        if (image->GetObject().GetParent() == &GetObject()) image->GetRect().SetAnchoredPosition({0, y});
    };
    set(GetObject().Get<Image>(), {aWidth, aHeight - aWidth}, 0);
    set(top.Get(), {aWidth, aWidth / 2}, (aHeight - aWidth) / 2);
    set(bottom.Get(), {aWidth, aWidth / 2}, -(aHeight - aWidth) / 2);
}

void UnjumbleMarker::Show() { GetObject().SetActive(true); }
void UnjumbleMarker::Hide() { GetObject().SetActive(false); }
