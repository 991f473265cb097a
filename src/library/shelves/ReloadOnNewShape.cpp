#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/layout/Mobile.h"

namespace {

// Queries size their tiles for a phone or for a tablet. On the root of a screen, this loads it anew when the
// window has changed from one into the other, as soon as no window lies over it.
class ReloadOnNewShape : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f.Operation("OnPresenterScreenLoaded", &ReloadOnNewShape::NoteShape);
    }

private:
    void NoteShape() { mIsForPhone = Mobile::IsMobile(); }

    void OnFrame() override {
        if (!mIsForPhone || mIsForPhone == Mobile::IsMobile()) return;
        const auto* screen = GetObject().Get<PresenterScreen>();
        if (screen && PresenterNavigator::IsActiveScreen(*screen)) PresenterNavigator::OpenScreen(GetName());
    }

    std::optional<bool> mIsForPhone;
};

REGISTER_COMPONENT(ReloadOnNewShape);

}  // namespace
