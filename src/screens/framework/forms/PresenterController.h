#pragma once

#include "scene/Component.h"
#include "screens/framework/NameCheck.h"
#include "screens/framework/forms/ParamSource.h"

class QueryParamList;

// Gives the value of a widget on its object to a parameter.
class PresenterController : public Component, public IPresenterParamSource, public INameHolder {
public:
    PresenterParamProperty param;

    void Describe(Fields& f) override;
    void TellNames(NameCheck& check) const override { check.Query(param.queryMethodName); }
};

// A value that the scene or a script has set.
class StringController : public PresenterController {
public:
    std::string value;

    void Describe(Fields& f) override;
    SourceParams GetParams() const override { return param.Give(value); }
};

// The ids of the toggles that are on: of its object's group, or else of those shown below it.
class ToggleGroupController : public PresenterController {
public:
    SourceParams GetParams() const override;
    std::optional<std::vector<std::string>> GetSelectedIds() const;  // none without group and toggles
};

// What the sources on these objects give, or without any those on the button's own. Their children aren't
// asked. The later of two values wins, and presenters come first.
std::shared_ptr<QueryParamList> GatherParams(const std::vector<Ref<SceneObject>>& objects,
                                             SceneObject& button);
