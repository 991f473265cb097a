/*
 * Opens a navigator screen for a clicked word and hides its window when the tooltip closes. The
 * screen is found by its name at each click, and its `WordTooltipWindow` is kept for the closing.
 */
#include "book_runtime/text/WordTooltipController.h"
#include "book_runtime/text/WordTooltipWindow.h"
#include "reader/parts/Parts.h"
#include "scene/ComponentType.h"
#include "screens/framework/navigation/PresenterNavigator.h"

// Shows the meaning of a word in one of the navigator's windows.
class WordtooltipControllerEx : public WordTooltipController, public INameHolder {
public:
    void Describe(Fields& fields) override {
        WordTooltipController::Describe(fields);
        fields("wordTooltipWindowName", wordTooltipWindowName);
    }
    void TellNames(NameCheck& check) const override { check.Screen(wordTooltipWindowName); }

    void OnTooltipClicked(WordTooltipTemplate* aUnderline) override {
        WordTooltipController::OnTooltipClicked(aUnderline);
        const PresenterScreen* screen = PresenterNavigator::GetPresenterScreen(wordTooltipWindowName);
        // An unknown screen, or one without the window component, leaves null here, and the click
        // then opens nothing.
        tooltipWindow = screen ? screen->GetObject().Get<WordTooltipWindow>() : nullptr;
        if (!tooltipWindow) return;
        // Filled before the screen opens, so that it doesn't come up with the word before.
        tooltipWindow->Init(aUnderline);
        PresenterNavigator::OpenScreen(wordTooltipWindowName);
    }

    void OnTooltipWindowClose() override {
        WordTooltipController::OnTooltipWindowClose();
        Parts::Show(tooltipWindow, false);
    }

private:
    std::string wordTooltipWindowName;
    Ref<WordTooltipWindow> tooltipWindow;
};

REGISTER_COMPONENT(WordtooltipControllerEx);
