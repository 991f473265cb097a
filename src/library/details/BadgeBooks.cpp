/*
 * Keeps a screen name and a tab index in static fields until ApplyReturn writes them into a
 * button, so the place to return to has to be set before that call.
 */
#include "scene/ComponentType.h"
#include "screens/framework/forms/SubmitController.h"
#include "screens/framework/navigation/PresenterNavigator.h"

// Where the list of a badge's books returns to. All instances share it, for the whole run.
class BadgeBooks : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f.Operation("SetReturnToActivePresenterScreen", &BadgeBooks::SetReturnToActivePresenterScreen);
        f.Operation("SetReturnScreen", &BadgeBooks::SetReturnScreen);
        f.Operation("ApplyReturn", &BadgeBooks::ApplyReturn);
    }

    // Takes name and tab from the same screen, so they belong together. Without an active screen
    // both go back to their initial values, an empty name and -1.
    void SetReturnToActivePresenterScreen() {
        const PresenterScreen* screen = PresenterNavigator::GetActivePresenterScreen();
        returnScreen = screen ? screen->GetName() : "";
        returnTab = screen ? screen->currentTab : -1;
    }

    void SetReturnScreen(const std::string& screen) { returnScreen = screen; }

    void ApplyReturn(SubmitController& button) {
        button.screen = returnScreen;
        button.activeTabIndex = returnTab;
    }

private:
    static inline std::string returnScreen;
    static inline int returnTab = -1;
};

REGISTER_COMPONENT(BadgeBooks);
