#pragma once

#include "screens/framework/NameCheck.h"
#include "screens/framework/binding/Presenter.h"

// Opens the screen whose place in a list is the bound number; "-" holds a place that opens none.
class StateRedirectPresenter : public Presenter, public INameHolder {
public:
    std::vector<std::string> redirectScreens;

    void Describe(Fields& f) override;
    void TellNames(NameCheck& check) const override;
    const PresenterPropertyProperty& GetSourceProperty() const override { return mSource; }
    void UIRefreshDerived() override;

private:
    std::string GetTarget(int state) const;

    Binding<int> mSource;
};
