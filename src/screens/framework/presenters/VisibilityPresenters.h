/*
 * Four presenters that differ in how they come to the bool for SetActive: a bound bool, a bound
 * number against compareTo, a bound number against the state written in the binding, or a
 * Condition.
 */
#pragma once

#include "screens/framework/binding/ConditionPresenter.h"

// These switch their own object on and off. An object takes only one of them.

class VisibilityPresenter : public Presenter {
public:
    Binding<bool> visibilitySource;
    bool inverseValue = false;

    void Describe(Fields& f) override;
    const PresenterPropertyProperty& GetSourceProperty() const override { return visibilitySource; }
    void UIRefreshDerived() override;
    // Unequal inverts when inverseValue is set: true hides and false shows.
    bool GetCompoundValue() const { return GetPropertyValue<bool>() != inverseValue; }
};

class VisibilityComparePresenter : public Presenter {
public:
    Binding<int> compareSource;
    int compareTo = 0;

    void Describe(Fields& f) override;
    const PresenterPropertyProperty& GetSourceProperty() const override { return compareSource; }
    void UIRefreshDerived() override;
};

// Shown in the state that its binding names: "Login.state=2".
class VisibilityStatePresenter : public Presenter {
public:
    // Carries the state to compare with, so there is no compareTo beside it.
    Binding<int> visibilitySource;

    void Describe(Fields& f) override;
    const PresenterPropertyProperty& GetSourceProperty() const override { return visibilitySource; }
    void UIRefreshDerived() override;
};

class VisibilityCompoundPresenter : public ConditionPresenter {
public:
    Condition condition;

    void Describe(Fields& f) override;
    void UIRefreshDerived() override;
    bool GetCompoundValue() const { return condition.Holds(*this); }

private:
    // Points to the presenter's own member, so the pointer is good only as long as the presenter.
    std::vector<const Condition*> GetConditions() const override { return {&condition}; }
};
