/*
 * Lets through whoever can solve a small addition. Each time it is enabled it draws a new
 * question; a right answer or closing settles mSuccess and hides the window, and the end of the
 * hiding animation passes that result to EventFinished. The event is static, so a caller can
 * subscribe before the screen is opened.
 */
#include "app/registration/ParentalGate.h"

#include "base/Clock.h"
#include "base/Numbers.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "text/Text.h"
#include "ui/Button.h"
#include "ui/TextInput.h"

REGISTER_COMPONENT(ParentalGate);

Event<bool> ParentalGate::EventFinished;

namespace {

int DrawNumber(int least, int most) { return least + Clock::GetRandom(most - least + 1); }

}  // namespace

void ParentalGate::Describe(Fields& f) {
    AnimatedScreen::Describe(f);
    f("buttonClose", mButtonClose)("buttonSubmit", mButtonSubmit)("inputAnswer", mInputAnswer);
    f("textQuestion", mTextQuestion)("textQuestionAlt", mTextQuestionAlt);
    f("windowActiveKeyboard", mWindowActiveKeyboard)("modalError", mModalError);
    f("answer", mAnswer);
}

void ParentalGate::OnCreate() {
    AnimatedScreen::OnCreate();
    if (mButtonClose) mButtonClose->onClick.Add(this, &ParentalGate::OnClose);
    if (mButtonSubmit) mButtonSubmit->onClick.Add(this, &ParentalGate::OnSubmitClicked);
}

void ParentalGate::OnEnable() {
    AskNewQuestion();
    if (mWindowActiveKeyboard) mWindowActiveKeyboard->SetActive(false);
}

void ParentalGate::AskNewQuestion() {
    // The bounds add up to 10 at the least and 49 + 50 = 99 at the most, a sum of two digits.
    const int a = DrawNumber(5, 49);
    const int b = DrawNumber(5, 50);
    mAnswer = a + b;
    // Keeps the success of an earlier opening from being reported again.
    mSuccess = false;
    mInputAnswer->Clear();
    for (const auto& label : {mTextQuestion, mTextQuestionAlt}) {
        if (label) label->SetText(std::to_string(a) + " + " + std::to_string(b) + " = ?");
    }
}

void ParentalGate::OnSubmitClicked() {
    mSuccess = Numbers::ParseInteger(mInputAnswer->GetText()) == mAnswer;
    // After a wrong answer the gate stays open only if there is a notice to show; without one it
    // closes as failed.
    if (mSuccess || !mModalError) return Hide();
    Keys::SetFocus(&mInputAnswer->GetObject());  // the notice hands it back
    PresenterNavigator::OpenScreen(mModalError->GetName());
    AskNewQuestion();
}

void ParentalGate::OnClose() {
    mSuccess = false;
    Hide();
}

void ParentalGate::OnHideAnimationFinished() {
    AnimatedScreen::OnHideAnimationFinished();
    // A listener may open another screen, so the result waits until the gate has finished hiding.
    EventFinished(mSuccess);
}
