#pragma once

#include <optional>

#include "screens/framework/binding/Presenter.h"
#include "screens/framework/forms/ParamSource.h"
#include "screens/framework/lists/SelectSourceCategories.h"

class SelectListPresenter;
class StringPresenter;

// Base of the presenters that hand a bound filter, or a part of it, back to a query.
class SelectParamPresenter : public Presenter {
public:
    using Filter = std::shared_ptr<SelectSourceCategories>;

    Binding<Filter> categoriesProperty;
    PresenterParamProperty param;

    void Describe(Fields& f) override;
    const PresenterPropertyProperty& GetSourceProperty() const override { return categoriesProperty; }

protected:
    SourceParams Give(const Filter& filter) const;  // nothing without one
};

// Gives a form the filter as it is bound.
class SelectSourceController : public SelectParamPresenter, public IPresenterParamSource {
public:
    SourceParams GetParams() const override { return Give(GetPropertyValue<Filter>()); }
};

// Gives a form the filter, after writing the ticks of a list into it.
class SelectListController : public SelectParamPresenter, public IPresenterParamSource {
public:
    Ref<SelectListPresenter> listPresenter;
    Ref<StringPresenter> categoryIdPresenter;  // the category that the list shows; all of them without one

    void Describe(Fields& f) override;
    SourceParams GetParams() const override;
};

// Gives each load of its screen the filter of the refresh before.
class SelectPermanentParamSource : public SelectParamPresenter, public IPermanentParamSource {
public:
    void UIRefreshDerived() override { mFilter = GetPropertyValue<Filter>(); }
    SourceParams GetParams() const override { return Give(mFilter); }

private:
    Filter mFilter;
};

// The same for the filter's search term.
class StringPermanentParamSource : public SelectParamPresenter, public IPermanentParamSource {
public:
    void UIRefreshDerived() override;
    SourceParams GetParams() const override { return mText ? param.Give(*mText) : SourceParams(); }

private:
    std::optional<std::string> mText;
};

// Keeps the categories of the first filter that it is bound to.
class SelectSourcePresenter : public Presenter {
public:
    Binding<SelectParamPresenter::Filter> categoriesSource;

    void Describe(Fields& f) override;
    const PresenterPropertyProperty& GetSourceProperty() const override { return categoriesSource; }
    void UIRefreshDerived() override;

    // The value is a shared `SelectSourceCategories::List`.
    SourceParams GetParams(const PresenterParamProperty& param) const;

private:
    std::shared_ptr<SelectSourceCategories::List> mCategories;
};
