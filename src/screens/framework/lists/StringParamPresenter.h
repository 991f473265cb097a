#pragma once

#include "screens/framework/binding/Presenter.h"
#include "screens/framework/forms/ParamSource.h"

// Gives a bound text to the button that gathers it: the id of the tile's book, say.
class StringParamPresenter : public Presenter, public IPresenterParamSource {
public:
    Binding<std::string> field;
    PresenterParamProperty param;

    void Describe(Fields& f) override;
    const PresenterPropertyProperty& GetSourceProperty() const override { return field; }
    SourceParams GetParams() const override { return param.Give(GetPropertyValue<std::string>()); }
};
