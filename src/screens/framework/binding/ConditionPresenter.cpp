#include "screens/framework/binding/ConditionPresenter.h"

const PresenterPropertyProperty& ConditionPresenter::GetSourceProperty() const {
    static const PresenterPropertyProperty none;
    const auto sources = GetSources();
    return sources.empty() ? none : *sources.front();
}

std::vector<const PresenterPropertyProperty*> ConditionPresenter::GetSources() const {
    std::vector<const PresenterPropertyProperty*> sources;
    for (const Condition* condition : GetConditions()) {
        for (const CompoundItem& item : condition->compoundItems) sources.push_back(&item.source);
    }
    return sources;
}

std::vector<PresenterPropertyProperty*> ConditionPresenter::GetBindings() {
    std::vector<PresenterPropertyProperty*> bindings;
    for (const auto* source : GetSources())
        bindings.push_back(const_cast<PresenterPropertyProperty*>(source));
    return bindings;
}
