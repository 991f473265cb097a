#include "scene/ComponentType.h"
#include "scene/Routine.h"
#include "scene/SceneObject.h"
#include "ui/ScrollView.h"

// Whenever its object is switched on, the scroll view above moves as far as it takes to show it.
class ScrollIntoView : public Component {
protected:
    void OnEnable() override { StartRoutine(Reveal()); }

private:
    Routine Reveal() {
        co_await NextFrame();  // the rest of the list is shown and laid out
        if (auto* view = GetObject().GetAbove<ScrollView>()) view->Reveal(GetRect());
    }
};

REGISTER_COMPONENT(ScrollIntoView);
