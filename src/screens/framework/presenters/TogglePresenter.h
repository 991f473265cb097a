#pragma once

#include "screens/framework/binding/Presenter.h"

class TogglePresenter : public Presenter {
public:
    Binding<bool> toggleSource;
    bool setIsOnWithoutNotify = false;  // despite its name: when set, the toggle's listeners do hear
    std::string toggleGroup;            // the name of an enclosing object whose group the toggle joins

    void Describe(Fields& f) override;
    const PresenterPropertyProperty& GetSourceProperty() const override { return toggleSource; }
    void UIRefreshDerived() override;
    bool FillsInput() const override { return true; }

protected:
    void OnEnable() override;
};
