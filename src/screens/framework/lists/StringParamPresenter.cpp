/*
 * Registers the component and describes its binding and its parameter.
 */
#include "screens/framework/lists/StringParamPresenter.h"

#include "scene/ComponentType.h"

REGISTER_COMPONENT(StringParamPresenter);

void StringParamPresenter::Describe(Fields& f) {
    Presenter::Describe(f);
    f("field", field)("param", param);
}
