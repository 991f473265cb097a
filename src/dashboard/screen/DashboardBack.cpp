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
        if (screen && screen->GetName() == "BookDetails")
            back = Target{screen->GetName(), screen->currentTab};
    }

    void ApplyBackScreen(SubmitController* button) {
        if (!button) return;
        if (back && !originalBack) originalBack = Target{button->screen, button->activeTabIndex};
        const auto target = back ? std::exchange(back, {}) : originalBack;
        if (!target) return;
        button->screen = target->screen;
        button->activeTabIndex = target->tab;
    }

private:
    struct Target {
        std::string screen;
        int tab;
    };
    static inline std::optional<Target> back;
    static inline std::optional<Target> originalBack;
};

REGISTER_COMPONENT(DashboardBack);
