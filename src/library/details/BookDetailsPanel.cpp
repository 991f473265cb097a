#include "book_runtime/screen_fit/UIScaler.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/layout/IMobileRefreshEvent.h"
#include "ui/LayoutElement.h"

// Gives the panel of a book its height, and keeps its cover square. On screens wider than 16:9 it is lower,
// as far as it must be for what stands below it.
class BookDetailsPanel : public Component, public IMobileRefreshEvent {
public:
    Ref<LayoutElement> container;
    Ref<LayoutElement> imageContainer;
    float minHeight = 647;
    float maxHeight = 750;
    float room = 275;  // for all else on the screen

    void Describe(Fields& f) override {
        Component::Describe(f);
        f("container", container)("imageContainer", imageContainer);
        f("minHeight", minHeight)("maxHeight", maxHeight)("room", room);
    }

    void OnMobileRefresh() override {
        const auto* scaler = GetObject().GetAbove<UIScaler>();
        if (!scaler || !container || !imageContainer) return;
        const bool isWide = scaler->GetRatio() > 1.7777778f;
        const float side = isWide ? std::clamp(scaler->GetHeight() - room, minHeight, maxHeight) : maxHeight;
        const LayoutNeed fixed{side, side, 0};
        container->SetHeight(fixed);
        imageContainer->SetWidth(fixed);
    }
};

REGISTER_COMPONENT(BookDetailsPanel);
