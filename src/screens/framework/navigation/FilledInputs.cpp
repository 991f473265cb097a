/*
 * Records the values bound to each input and compares them later with those that the models hold
 * by then. The presenters serve as keys only and are never read through the map.
 */
#include "screens/framework/navigation/FilledInputs.h"

#include "screens/framework/binding/Presenter.h"

FilledInputs::FilledInputs(const std::vector<Ref<Presenter>>& presenters) {
    for (const auto& presenter : presenters) {
        if (presenter->FillsInput()) mValues[presenter.Get()] = GetValues(*presenter);
    }
}

bool FilledInputs::IsUnchanged(Presenter& presenter) const {
    const auto before = mValues.find(&presenter);
    return before != mValues.end() && before->second == GetValues(presenter);
}

Value::List FilledInputs::GetValues(Presenter& presenter) {
    Value::List values;
    for (const PresenterPropertyProperty* binding : presenter.GetBindings()) {
        const auto model = presenter.GetModel(*binding);
        const ModelType::Property* property = model ? model->GetType().Find(binding->fieldName) : nullptr;
        // A binding without a model or property adds an empty value, so that the lists compare
        // place by place.
        values.push_back(property ? property->type->show(property->Find(*model)) : Value());
    }
    return values;
}
