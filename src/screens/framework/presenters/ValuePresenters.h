/*
 * Presenters that make a bound value readable from outside. GetSourceProperty gives the base class
 * the binding, and GetValue asks the base for the current value; no class here keeps a copy.
 */
#pragma once

#include "screens/framework/binding/Presenter.h"

// These show nothing. They have the screen run a query, and hold a value for scripts.

class EmptyPresenter : public Presenter {
public:
    // Binds no value type, so there is no GetValue here.
    Binding<> emptySource;

    void Describe(Fields& f) override;
    const PresenterPropertyProperty& GetSourceProperty() const override { return emptySource; }
};

class ScreenEventsPresenter : public EmptyPresenter {
public:
    Event<PresenterScreen*> eventScreenDisplayed;

    void Describe(Fields& f) override;
    // Passes the screen on as a plain pointer, which gives listeners no ownership.
    void OnScreenDisplayed(PresenterScreen& displayed) override { eventScreenDisplayed(&displayed); }
};

class BoolPresenter : public Presenter {
public:
    Binding<bool> boolSource;

    void Describe(Fields& f) override;
    const PresenterPropertyProperty& GetSourceProperty() const override { return boolSource; }
    bool GetValue() const { return GetPropertyValue<bool>(); }
};

class FloatPresenter : public Presenter {
public:
    Binding<float> floatSource;

    void Describe(Fields& f) override;
    const PresenterPropertyProperty& GetSourceProperty() const override { return floatSource; }
    float GetValue() const { return GetPropertyValue<float>(); }
};

class StringPresenter : public Presenter {
public:
    Binding<std::string, int, float> textSource;

    void Describe(Fields& f) override;
    const PresenterPropertyProperty& GetSourceProperty() const override { return textSource; }
    // Takes text and numbers alike, so it reads through GetPropertyText instead of
    // GetPropertyValue.
    std::string GetValue() const { return GetPropertyText(textSource); }
};

// Beside a toggle: what a `ToggleGroupController` gives for it.
class ToggleIdPresenter : public StringPresenter {};
