#pragma once

#include "screens/layout/AnimatedScreen.h"

class Button;
class Text;
class TextInput;

// A sum that a small child can't do. Whoever opens it drops the earlier listeners and adds its own.
class ParentalGate : public AnimatedScreen {
public:
    static Event<bool> EventFinished;  // when the window is gone: whether the answer was right

    void Describe(Fields& f) override;

    static void ClearEventFinished() { EventFinished.Clear(); }

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnHideAnimationFinished() override;

private:
    void AskNewQuestion();
    void OnSubmitClicked();
    void OnClose();

    Ref<Button> mButtonClose;
    Ref<Button> mButtonSubmit;
    Ref<Text> mTextQuestion;
    Ref<Text> mTextQuestionAlt;
    Ref<TextInput> mInputAnswer;
    Ref<SceneObject> mWindowActiveKeyboard;
    Ref<SceneObject> mModalError;  // without it a wrong answer closes the gate

    int mAnswer = 0;
    bool mSuccess = false;
};
