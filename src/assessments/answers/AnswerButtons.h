#pragma once

#include <optional>

#include "base/Event.h"
#include "scene/Component.h"

class AICompOptionButton;
class Button;

// The answers A to D of any test: the `AICompOptionButton`s below its object.
class AnswerButtons : public Component {
public:
    Ref<Button> needsChoice;  // can only be pressed while an answer is chosen
    Event<> onShown;          // for a new question

    void Describe(Fields& f) override;

    // A button for each option that there is room for. Options count from 0.
    void Show(const std::vector<std::string>& options, std::optional<int> chosen = {});
    std::optional<int> GetChosen() const;

protected:
    void OnCreate() override;

private:
    void OnChoiceChanged(bool);

    std::vector<Ref<AICompOptionButton>> mButtons;
};
