#include "scene/ComponentType.h"
#include "scene/Routine.h"
#include "scene/SceneObject.h"
#include "ui/ScrollView.h"

// Whenever its object is switched on, the scroll view above moves as far as it takes to show it; if it has to
// move at all, also what is to be seen around it, `room`.
class ScrollIntoView : public Component {
public:
    void Describe(Fields& fields) override {
        Component::Describe(fields);
        fields("room", mRoom);
    }

protected:
    void OnEnable() override { StartRoutine(Reveal()); }

private:
    Routine Reveal() {
        co_await NextFrame();  // the rest of the list is shown and laid out
        auto* view = GetObject().GetAbove<ScrollView>();
        if (view && view->Reveal(GetRect()) && mRoom) view->Reveal(*mRoom);
    }

    Ref<RectTransform> mRoom;
};

REGISTER_COMPONENT(ScrollIntoView);
