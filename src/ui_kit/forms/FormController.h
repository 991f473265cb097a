#pragma once

#include "scene/Component.h"

class Button;
class InputValidator;
class Selectable;
class TextInput;

// Stands above the fields of a form. It keeps the submit button off until every shown field is valid, moves
// the focus with the tab key, submits with the enter key, and resets the form whenever it is shown.
class FormController : public Component {
public:
    void Describe(Fields& f) override;

    Button* GetSubmitButton() const { return mButtonSubmit.Get(); }
    void SetSubmitButton(Button* button);

    virtual void Reset();
    virtual void SelectPrevious() { SelectNeighbour(-1); }
    virtual void SelectNext() { SelectNeighbour(1); }
    virtual void Select(int index);
    virtual void OnFieldValidated(bool isValid);
    virtual void OnSubmit();

protected:
    void OnStart() override;
    void OnEnable() override { Reset(); }
    void OnFrame() override;

    const std::vector<Ref<InputValidator>>& GetValidators() const { return mValidators; }

private:
    void CollectFields(const SceneObject& object);
    int FindFocused() const;  // -1 when no field has the focus
    void SelectNeighbour(int step);

    std::vector<Ref<Selectable>> mSelectables;  // in the order of the tab key; all fields below unless set
    std::vector<Ref<InputValidator>> mValidators;
    Ref<Button> mButtonSubmit;
    bool mSubmitOnEnter = false;
    bool mClearOnReset = false;
    bool mClearPasswordOnlyOnReset = false;
    Ref<TextInput> mPasswordInputField;
};
