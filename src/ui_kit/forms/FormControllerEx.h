#pragma once

#include "ui_kit/forms/FormController.h"

class PresenterScreen;

// The controller of the account forms. It heeds the keys only while nothing covers its screen, and judges the
// form as it stands after every reset.
class FormControllerEx : public FormController {
public:
    static Event<> mResetFieldsFinished;  // of any form

    void Describe(Fields& f) override;

    void Reset() override;
    void Select(int index) override;
    void OnSubmit() override;
    void Validate();

protected:
    void OnCreate() override;

private:
    bool IsOnTop() const;

    Ref<PresenterScreen> mScreen;  // the one above unless set
    Ref<Button> mButtonSubmitAlt;  // takes the submit button's state at each reset
};
