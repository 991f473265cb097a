#include "scene/ComponentType.h"
#include "screens/framework/forms/SubmitController.h"
#include "screens/framework/navigation/PresenterNavigator.h"

// Lets the dashboard's arrow lead back, once, to the book's details from which it was opened.
class DashboardBack : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f.Operation("SetBackScreenToActiveScreen", &DashboardBack::SetBackScreenToActiveScreen);
        f.Operation("ApplyBackScreen", &DashboardBack::ApplyBackScreen);
    }

    void SetBackScreenToActiveScreen() {
        const PresenterScreen* screen = PresenterNavigator::GetActivePresenterScreen();
        if (screen && screen->GetName() == bookScreen) leadsToBook = true;
    }

    void ApplyBackScreen(SubmitController* button) {
        if (!button) return;
        if (!originalScreen) originalScreen = button->screen;
        const bool isToBook = std::exchange(leadsToBook, false);
        button->screen = isToBook ? "" : *originalScreen;
        if (!isToBook) return;
        // With its book, which the details may have changed for another one since. Who has been in the
        // library in between goes back there.
        const PresenterNavigator::Names accepted{bookScreen, *originalScreen};
        PresenterNavigator::OpenBackScreen(accepted, *originalScreen);
    }

private:
    static constexpr const char* bookScreen = "BookDetails";

    static inline bool leadsToBook = false;
    static inline std::optional<std::string> originalScreen;
};

REGISTER_COMPONENT(DashboardBack);
