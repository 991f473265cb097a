#pragma once

#include "screens/framework/binding/Presenter.h"

// Base of the presenters whose main binding takes these types of property, under a name of their choice.
template <class... Accepted>
class BoundPresenter : public Presenter {
public:
    void Describe(Fields& f) override {
        Presenter::Describe(f);
        f(mSourceName, mSource);
    }
    const PresenterPropertyProperty& GetSourceProperty() const override { return mSource; }

protected:
    explicit BoundPresenter(const char* sourceName) : mSourceName(sourceName) {}

private:
    const char* mSourceName;
    Binding<Accepted...> mSource;
};
