/*
 * Keeps the digit at the caret selected in the text field, so that typing overwrites it, and
 * mirrors the field's text into the boxes. The caret position is the shared state: HoldCaret alone
 * changes it, and key presses, typing and chosen boxes go through that method. Each change of
 * value redraws the boxes and decides whether the code can be submitted.
 */
#include "draw/Image.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Button.h"
#include "ui/TextInput.h"

// Shows what is typed into a hidden field as one digit a box. Typing replaces the digit at the caret.
class SMSCodeInputController : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("input", mInput)("digitTexts", mDigitTexts)("digitUnderlines", mDigitUnderlines);
        f("digitCarets", mDigitCarets)("submitButton", mSubmitButton)("submitImage", mSubmitImage);
        f("defaultLoginButtonColor", mDefaultLoginButtonColor);
        f("inactiveLoginButtonColor", mInactiveLoginButtonColor);
        f.Operation("SelectInputAndSetCaret", &SMSCodeInputController::SelectInputAndSetCaret);
    }

protected:
    void OnCreate() override { mInput->onValueChanged.Add(this, &SMSCodeInputController::OnCodeChanged); }
    void OnEnable() override { OnCodeChanged(mInput->GetText()); }

    void OnFrame() override {
        const bool isEditing = mInput->IsEditing();
        // By the right key, or by typing digits that stood there already, which changes no value.
        const bool hasAdvanced = mInput->GetCaret() > mCaretPosition && mInput->GetSelection().empty();
        // The key test counts as 1 in the frame of the press and as 0 otherwise: position 3
        // becomes 2, or stays 3 and merely has its selection restored.
        if (isEditing)
            HoldCaret(hasAdvanced ? mInput->GetCaret() : mCaretPosition - Keys::IsPressedNow(Key::Left));
        // After the last digit the caret stands one past the final box. With a limit of 6,
        // position 6 still marks box 5.
        const int marked = std::min(mCaretPosition, mInput->GetCharacterLimit() - 1);
        for (int i = 0; const auto& caret : mDigitCarets) caret->SetActive(i++ == marked && isEditing);
    }

private:
    void SelectInputAndSetCaret(int position) {
        mInput->Focus();
        HoldCaret(position);
    }

    // With "123", position 1 selects the second digit. Position 3 or more ends at 3 with nothing
    // selected, so typing appends; choosing a far empty box thus leads to the first empty one.
    void HoldCaret(int position) {
        const int length = static_cast<int>(mInput->GetText().size());
        mCaretPosition = std::clamp(position, 0, length);
        mInput->Select(mCaretPosition, std::min(mCaretPosition + 1, length));
    }

    void OnCodeChanged(std::string code) {
        HoldCaret(mInput->GetCaret());
        for (std::size_t i = 0; i < std::min(mDigitTexts.size(), mDigitUnderlines.size()); ++i) {
            // Each digit is one byte, so an index into the text is also the index of a box.
            mDigitTexts[i]->SetText(i < code.size() ? code.substr(i, 1) : "");
            mDigitUnderlines[i]->SetActive(i >= code.size());
        }
        const bool isComplete = std::ssize(code) == mInput->GetCharacterLimit();
        mSubmitButton->SetInteractable(isComplete);
        // The image is optional, unlike the button.
        if (mSubmitImage)
            mSubmitImage->SetColor(isComplete ? mDefaultLoginButtonColor : mInactiveLoginButtonColor);
    }

    Ref<TextInput> mInput;  // of digits
    std::vector<Ref<Text>> mDigitTexts;
    std::vector<Ref<SceneObject>> mDigitUnderlines;  // of the empty boxes
    std::vector<Ref<SceneObject>> mDigitCarets;      // mark the box that is typed in
    Ref<Button> mSubmitButton;
    Ref<Image> mSubmitImage;
    Color mDefaultLoginButtonColor;
    Color mInactiveLoginButtonColor;

    int mCaretPosition = 0;
};

REGISTER_COMPONENT(SMSCodeInputController);
