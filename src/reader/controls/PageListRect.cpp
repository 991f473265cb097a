#include <algorithm>

#include "book_runtime/player/Book.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"
#include "ui/ScrollView.h"

// The list of pages is no wider than its buttons need, and opens with that of the open page in its middle.
class PageListRect : public Component {
protected:
    void OnEnable() override {
        auto* view = GetObject().Get<ScrollView>();
        if (!Book::Instance || !view || !view->GetContent()) return;
        const RectTransform& content = *view->GetContent();
        GetRect().SetWidth(std::min(content.GetWidth(), GetObject().GetParent()->GetRect().GetWidth()));

        const auto index = static_cast<std::size_t>(Book::Instance->GetPageIndex());
        const float width = view->GetViewport()->GetWidth();
        const float hidden = content.GetWidth() - width;
        if (hidden <= 0 || index >= content.GetObject().GetChildCount()) return;
        const float middle =
            content.GetObject().GetChild(index).GetRect().GetLocalPosition().x - content.GetLocalRect().x;
        view->StopMovement();
        view->SetHorizontalPosition(std::clamp((middle - width / 2) / hidden, 0.0f, 1.0f));
    }
};

REGISTER_COMPONENT(PageListRect);
