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
    const auto find = [&](float reach) {  // above and below, in heights of the line
        return std::ranges::find_if(layout.links, [&](const TextLayout::Link& link) {
            const auto& [x, y, width, height] = link.place;
            return Rect{x, y - reach * height, width, (1 + 2 * reach) * height}.Contains(point);
        });
    };
    auto link = find(0);
    if (link == layout.links.end()) link = find(0.33f);  // a finger is wider than a line is high
    if (link != layout.links.end()) return onLink(std::string(link->target));
    // Beside them, the touch is for what holds the text, such as a box to tick.
    Handlers::Tell(Handlers::Find<IPointerClickHandler>(GetObject().GetParent()),
                   &IPointerClickHandler::OnPointerClick, event);
}
