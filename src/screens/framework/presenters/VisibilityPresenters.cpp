/*
 * Turns bound values into the active state of the presenters' own objects. Each UIRefreshDerived
 * works out one bool and gives it to SetActive, so it has to be called on a hidden object too, or
 * that object can't show itself again.
 */
#include "screens/framework/presenters/VisibilityPresenters.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(VisibilityPresenter);
REGISTER_COMPONENT(VisibilityComparePresenter);
REGISTER_COMPONENT(VisibilityStatePresenter);
REGISTER_COMPONENT(VisibilityCompoundPresenter);

void VisibilityPresenter::Describe(Fields& f) {
    Presenter::Describe(f);
    f("visibilitySource", visibilitySource)("inverseValue", inverseValue);
}

void VisibilityPresenter::UIRefreshDerived() { GetObject().SetActive(GetCompoundValue()); }

void VisibilityComparePresenter::Describe(Fields& f) {
    Presenter::Describe(f);
    f("compareSource", compareSource)("compareTo", compareTo);
}

void VisibilityComparePresenter::UIRefreshDerived() {
    // With compareTo at its default 0, the object shows for 0 and hides for any other number.
    GetObject().SetActive(GetPropertyValue<int>() == compareTo);
}

void VisibilityStatePresenter::Describe(Fields& f) {
    Presenter::Describe(f);
    f("visibilitySource", visibilitySource);
}

void VisibilityStatePresenter::UIRefreshDerived() {
    GetObject().SetActive(GetPropertyValue<int>() == visibilitySource.state);
}

void VisibilityCompoundPresenter::Describe(Fields& f) {
    Presenter::Describe(f);
    f("condition", condition);
}

void VisibilityCompoundPresenter::UIRefreshDerived() { GetObject().SetActive(GetCompoundValue()); }
