/*
 * Binds four toggles to the static reading settings, in both directions. A change by the user is
 * stored first, then all toggles are redrawn from the settings, and an open book is told last, so
 * it sees the new value. Enabling the window redraws them too, which picks up changes made
 * elsewhere.
 */
#include "book_runtime/player/Book.h"
#include "book_runtime/player/BookSettings.h"
#include "scene/ComponentType.h"
#include "ui/Toggle.h"

// The reading settings that can be changed inside a book. Highlight and page turning go with the narration.
class BookSettingsWindow : public Component {
public:
    void Describe(Fields& fields) override {
        Component::Describe(fields);
        fields("narration", mToggleNarration)("highlight", mToggleHighlight);
        fields("pageTurn", mPageTurn)("gameNarration", mGameNarration);
    }

protected:
    void OnCreate() override {
        Connect(mToggleNarration, BookSettings::SetNarration);
        Connect(mToggleHighlight, BookSettings::SetTextHighlight);
        Connect(mPageTurn, BookSettings::SetTurnPage);
        Connect(mGameNarration, BookSettings::SetGameNarration);
    }
    void OnEnable() override { UpdateToggles(); }

private:
    void Connect(const Ref<Toggle>& aToggle, void (*aSet)(bool)) {
        if (!aToggle) return;
        aToggle->onValueChanged.Add(*this, [this, aSet](bool isOn) {
            aSet(isOn);
            // All four are redrawn, since narration decides whether two of the others can be
            // changed.
            UpdateToggles();
            if (Book::Instance) Book::Instance->RefreshNarrationAndHighlight();
        });
    }

    void UpdateToggles() {
        const auto show = [](const Ref<Toggle>& toggle, bool isOn, bool canChange) {
            if (!toggle) return;
            // Silently, or the redraw would come back through onValueChanged and store what is
            // merely shown: with narration off, a highlight setting of true is shown as off, and
            // this method leaves the stored value alone.
            toggle->SetOnSilently(isOn && canChange);
            toggle->SetInteractable(canChange);
        };
        const bool isNarrated = BookSettings::GetNarration();
        show(mToggleNarration, isNarrated, true);
        show(mToggleHighlight, BookSettings::GetTextHighlight(), isNarrated);
        show(mPageTurn, BookSettings::GetTurnPage(), isNarrated);
        show(mGameNarration, BookSettings::GetGameNarration(), true);
    }

    Ref<Toggle> mToggleNarration;
    Ref<Toggle> mToggleHighlight;
    Ref<Toggle> mPageTurn;
    Ref<Toggle> mGameNarration;
};

REGISTER_COMPONENT(BookSettingsWindow);
