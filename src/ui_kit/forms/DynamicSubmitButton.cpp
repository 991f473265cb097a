/*
 * At each enabling, gives the form the teachers' or the parents' submit button, by the value of a
 * presenter.
 */
#include "scene/ComponentType.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "ui/Button.h"
#include "ui_kit/forms/FormControllerEx.h"

// Chooses the submit button of a form that parents and teachers share.
class DynamicSubmitButton : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("formController", mFormController)("isTeacherPresenter", mIsTeacherPresenter);
        f("parentSubmit", mParentSubmit)("teacherSubmit", mTeacherSubmit);
    }

protected:
    void OnEnable() override {
        if (!mFormController || !mIsTeacherPresenter) return;
        // Refreshed first, so that the choice below rests on the present value and not on that of
        // an earlier showing.
        mIsTeacherPresenter->UIRefresh();
        const Ref<Button>& button = mIsTeacherPresenter->GetValue() ? mTeacherSubmit : mParentSubmit;
        mFormController->SetSubmitButton(button.Get());
        // The button starts out disabled, as FormController::Reset does with its own. Either
        // button may be unset, and then the form gets null.
        if (button) button->SetInteractable(false);
    }

private:
    Ref<FormControllerEx> mFormController;
    Ref<BoolPresenter> mIsTeacherPresenter;
    Ref<Button> mParentSubmit;
    Ref<Button> mTeacherSubmit;
};

REGISTER_COMPONENT(DynamicSubmitButton);
