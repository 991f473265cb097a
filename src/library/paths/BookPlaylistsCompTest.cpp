/*
 * Shows the test stone by two bound values, the id of the test and whether the stone is reached.
 * Either value makes the stone look active, but the start button needs the id. The two operations
 * open the test center, if there is a test, or a screen that informs about it.
 */
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/binding/Presenter.h"
#include "screens/framework/navigation/PresenterNavigator.h"

// The test that is the last stone of a playlist's path.
class BookPlaylistsCompTest : public Presenter {
public:
    Binding<std::string> compTestId;
    Binding<bool> compTestActive;
    Ref<SceneObject> inactiveContent;
    Ref<SceneObject> activeContent;
    Ref<SceneObject> startButtonActive;
    Ref<SceneObject> startButtonInactive;

    void Describe(Fields& f) override {
        Presenter::Describe(f);
        f("compTestId", compTestId)("compTestActive", compTestActive);
        f("inactiveContent", inactiveContent)("activeContent", activeContent);
        f("startButtonActive", startButtonActive)("startButtonInactive", startButtonInactive);
        f.Operation("OnPlaylistOpen", &BookPlaylistsCompTest::OnPlaylistOpen);
        f.Operation("OnPlaylistOpenInactive", &BookPlaylistsCompTest::OnPlaylistOpenInactive);
    }
    // As the source property, the id is what HasTest reads when it calls GetPropertyValue without
    // naming a binding.
    const PresenterPropertyProperty& GetSourceProperty() const override { return compTestId; }

    void UIRefreshDerived() override {
        // Repeated at each refresh, so that siblings added since the last one don't end up behind
        // the test.
        GetObject().SetAsLastSibling();
        // Reached without an id gives the active content together with the inactive button, until
        // the test arrives.
        const bool isReached = HasTest() || GetPropertyValue<bool>(compTestActive);
        Show(activeContent, isReached);
        Show(inactiveContent, !isReached);
        Show(startButtonActive, HasTest());
        Show(startButtonInactive, !HasTest());
    }

    void OnPlaylistOpen() {
        if (HasTest()) PresenterNavigator::OpenScreen("TestCenter");
    }
    void OnPlaylistOpenInactive() { PresenterNavigator::OpenScreen("PlaylistCompTestInfo"); }

private:
    // The service makes the test some time after the last book was read.
    bool HasTest() const { return !GetPropertyValue<std::string>().empty(); }

    static void Show(const Ref<SceneObject>& object, bool isShown) {
        // A part that a layout doesn't assign is skipped.
        if (object) object->SetActive(isShown);
    }
};

REGISTER_COMPONENT(BookPlaylistsCompTest);
