/*
 * Registers the value presenters and describes their fields. Each Describe calls its base first,
 * so that the inherited fields stay; ToggleIdPresenter has none of its own and uses that of
 * StringPresenter.
 */
#include "screens/framework/presenters/ValuePresenters.h"

#include "scene/ComponentType.h"
#include "screens/framework/navigation/PresenterScreen.h"

REGISTER_COMPONENT(EmptyPresenter);
REGISTER_COMPONENT(ScreenEventsPresenter);
REGISTER_COMPONENT(BoolPresenter);
REGISTER_COMPONENT(FloatPresenter);
REGISTER_COMPONENT(StringPresenter);
REGISTER_COMPONENT(ToggleIdPresenter);

void EmptyPresenter::Describe(Fields& f) {
    Presenter::Describe(f);
    f("emptySource", emptySource);
}

void ScreenEventsPresenter::Describe(Fields& f) {
    EmptyPresenter::Describe(f);
    f("eventScreenDisplayed", eventScreenDisplayed);
}

void BoolPresenter::Describe(Fields& f) {
    Presenter::Describe(f);
    // Hands over the getter, so "value" is worked out from the binding and has no field of its
    // own.
    f("boolSource", boolSource).Value("value", &BoolPresenter::GetValue);
}

void FloatPresenter::Describe(Fields& f) {
    Presenter::Describe(f);
    f("floatSource", floatSource).Value("value", &FloatPresenter::GetValue);
}

void StringPresenter::Describe(Fields& f) {
    Presenter::Describe(f);
    f("textSource", textSource).Value("value", &StringPresenter::GetValue);
}
