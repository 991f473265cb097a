#pragma once

#include "scene/Component.h"
#include "screens/framework/NameCheck.h"

// Beside a `Button`: opens the web address that a text id stands for, so that each language has its own page.
class UrlOpenPresenter : public Component, public INameHolder {
public:
    std::string translationId;

    void Describe(Fields& f) override;
    void TellNames(NameCheck& check) const override { check.TextId(translationId); }

    void OpenUrl();

    static bool IsWebAddress(std::string_view link);

protected:
    void OnCreate() override;
    virtual std::string ApplyFilter(std::string link) const { return link; }
};

// Puts the device's country in place of "{COUNTRYCODE}".
class ParameterdUrlOpenPresenter : public UrlOpenPresenter {
protected:
    std::string ApplyFilter(std::string link) const override;
};
