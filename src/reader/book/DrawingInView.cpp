#include "book_runtime/player/Book.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/layout/Mobile.h"
#include "ui_kit/responsive/ShrinkToFit.h"

// Beside the `Book`: keeps the whole height of a page's drawing in view on a tablet, and its whole width on a
// phone. The outer parts of a drawing are scenery, without words or pieces, and the controls lie on them.
class DrawingInView : public ShrinkToFit {
protected:
    float FindScale(Vec2 room) const override {
        constexpr Vec2 drawing{2560, 1536};
        if (!Mobile::IsMobile()) return room.y / drawing.y;
        return room.x / (drawing.x * GetObject().Get<Book>()->GetPageScale());
    }
};

REGISTER_COMPONENT(DrawingInView);
