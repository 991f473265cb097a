#pragma once

#include "screens/framework/binding/Condition.h"
#include "screens/framework/binding/Presenter.h"

// Base of the presenters that read conditions. They count as bound to every operand: the screen runs its
// query, and a list gives them its rows.
class ConditionPresenter : public Presenter {
public:
    const PresenterPropertyProperty& GetSourceProperty() const override;
    std::vector<const PresenterPropertyProperty*> GetSources() const override;
    std::vector<PresenterPropertyProperty*> GetBindings() override;

protected:
    virtual std::vector<const Condition*> GetConditions() const = 0;
};
