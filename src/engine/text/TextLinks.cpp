#include "text/TextLinks.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Handlers.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(TextLinks);

void TextLinks::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("onLink", onLink);
}

void TextLinks::OnPointerClick(const PointerEvent& event) {
    const auto text = GetObject().Get<Text>();
    if (!text) return;
    const TextLayout& layout = text->GetLayout();
    const Vec2 point = GetRect().ToLocal(event.position) * layout.pixelsPerUnit;
    // Lines are lower than a finger is wide.
    const auto isTouched = [&](const TextLayout::Link& link) {
        Rect place = link.place;
        place.y -= place.height / 3;
        place.height *= 5 / 3.0f;
        return place.Contains(point);
    };
    const auto link = std::ranges::find_if(layout.links, isTouched);
    if (link != layout.links.end()) return onLink(std::string(link->target));
    // Beside them, the touch is for what holds the text, such as a box to tick.
    Handlers::Tell(Handlers::Find<IPointerClickHandler>(GetObject().GetParent()),
                   &IPointerClickHandler::OnPointerClick, event);
}
