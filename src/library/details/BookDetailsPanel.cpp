#include "book_runtime/screen_fit/UIScaler.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/layout/IMobileRefreshEvent.h"
#include "ui/LayoutElement.h"

// Gives the panel of a book its height, the lower one on screens wider than 16:9, and keeps its cover square.
class BookDetailsPanel : public Component, public IMobileRefreshEvent {
public:
    Ref<LayoutElement> container;
    Ref<LayoutElement> imageContainer;
    float minHeight = 647;
    float maxHeight = 750;

    void Describe(Fields& f) override {
        Component::Describe(f);
        f("container", container)("imageContainer", imageContainer);
        f("minHeight", minHeight)("maxHeight", maxHeight);
    }

    void OnMobileRefresh() override {
        const auto* scaler = GetObject().GetAbove<UIScaler>();
        if (!scaler || !container || !imageContainer) return;
        const float side = scaler->GetRatio() > 1.7777778f ? minHeight : maxHeight;
        const LayoutNeed fixed{side, side, 0};
        container->SetHeight(fixed);
        imageContainer->SetWidth(fixed);
    }
};

REGISTER_COMPONENT(BookDetailsPanel);
