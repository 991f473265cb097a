/*
 * Fits a scroll view to its content, within the room its parent has, and scrolls it to the button
 * of the open page. This happens each time the object is enabled and at each mobile refresh. The
 * size is set first, because the scroll positions depend on how much of the content the viewport
 * shows.
 */
#include <algorithm>

#include "book_runtime/player/Book.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/layout/IMobileRefreshEvent.h"
#include "ui/RectTransform.h"
#include "ui/ScrollView.h"

// The list of pages is no longer than its buttons need, and opens with that of the open page in its middle.
class PageListRect : public Component, public IMobileRefreshEvent {
public:
    void OnMobileRefresh() override {
        auto* view = GetObject().Get<ScrollView>();
        if (!Book::Instance || !view || !view->GetContent()) return;
        RectTransform& content = *view->GetContent();
        content.SetAnchoredPosition({});  // where it was scrolled to along the other side
        const RectTransform& viewport = *view->GetViewport();
        const Vec2 room = GetObject().GetParent()->GetRect().GetSize();
        // What the list has around its viewport is added to the content: with content of 900, a
        // list of 500 and a viewport of 480 it needs 920.
        const Vec2 needed = content.GetSize() + GetRect().GetSize() - viewport.GetSize();
        GetRect().SetSize({std::min(needed.x, room.x), std::min(needed.y, room.y)});

        // The buttons must stand in the order of the pages. A negative index turns into a huge
        // number here, and the check below catches it.
        const auto index = static_cast<std::size_t>(Book::Instance->GetPageIndex());
        if (index >= content.GetObject().GetChildCount()) return;
        const Rect all = content.GetLocalRect();
        const Vec2 middle =
            content.GetObject().GetChild(index).GetRect().GetLocalPosition() - Vec2{all.x, all.y};
        const auto findPosition = [](float place, float seen, float length) {
            // With a place of 700, 400 seen and a length of 1200 this is (700 - 200) / 800 =
            // 0.625. Places near the ends are clamped, and content that fits gives 0 without a
            // division.
            return length > seen ? std::clamp((place - seen / 2) / (length - seen), 0.0f, 1.0f) : 0;
        };
        view->StopMovement();
        view->SetHorizontalPosition(findPosition(middle.x, viewport.GetWidth(), all.width));
        view->SetVerticalPosition(findPosition(middle.y, viewport.GetHeight(), all.height));
    }

protected:
    void OnEnable() override { OnMobileRefresh(); }
};

REGISTER_COMPONENT(PageListRect);
