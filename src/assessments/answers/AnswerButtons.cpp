/*
 * Gathers the option buttons once and reuses them for every question. A button's place in the list
 * is the index of its option, both when showing and when reading back. The toggles alone hold the
 * choice, so it has to be read before the next question is shown.
 */
#include "assessments/answers/AnswerButtons.h"

#include "assessments/answers/AICompOptionButton.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Button.h"
#include "ui/Toggle.h"

REGISTER_COMPONENT(AnswerButtons);

void AnswerButtons::Describe(Fields& f) {
    Component::Describe(f);
    f("needsChoice", needsChoice)("onShown", onShown);
}

void AnswerButtons::OnCreate() {
    for (auto* button : GetObject().GetAllBelow<AICompOptionButton>()) {
        mButtons.emplace_back(button);
        button->toggle->onValueChanged.Add(this, &AnswerButtons::OnChoiceChanged);
    }
}

// Options beyond the number of buttons are dropped, and an index without an option leaves nothing
// chosen.
void AnswerButtons::Show(const std::vector<std::string>& options, std::optional<int> chosen) {
    for (int i = 0; i < std::ssize(mButtons); ++i) {
        AICompOptionButton& button = *mButtons[i];
        const bool isNeeded = i < std::ssize(options);
        button.textUI->SetText(isNeeded ? options[i] : "");
        // A button that appears switches itself off, so the choice comes after that.
        button.GetObject().SetActive(isNeeded);
        button.toggle->SetOn(isNeeded && chosen == i);
    }
    // Brings `needsChoice` up to date even if no toggle has changed.
    OnChoiceChanged(false);
    onShown();
}

std::optional<int> AnswerButtons::GetChosen() const {
    for (int i = 0; i < std::ssize(mButtons); ++i) {
        if (mButtons[i]->toggle->IsOn()) return i;
    }
    return {};
}

void AnswerButtons::OnChoiceChanged(bool) {
    if (needsChoice) needsChoice->SetInteractable(GetChosen().has_value());
}
