#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/forms/ParamSource.h"
#include "screens/framework/submission/ProcessSubmit.h"
#include "ui/Button.h"
#include "ui_kit/forms/FormController.h"

// Ties the button of its object to the form above, so that a scene file needn't list either: it becomes the
// form's submit button unless that has one, and sends what all of the form's sources give.
class FormSubmitButton : public Component {
protected:
    void OnCreate() override {
        auto* form = GetObject().GetAbove<FormController>();
        if (!form) return;
        if (!form->GetSubmitButton()) form->SetSubmitButton(GetObject().Get<Button>());

        auto* submit = GetObject().Get<ProcessSubmit>();
        if (!submit) return;
        auto& sources = submit->paramSources;
        for (Component* component : form->GetObject().GetAllBelow<Component>()) {
            const Ref<SceneObject> object = &component->GetObject();
            const bool isNew = std::find(sources.begin(), sources.end(), object) == sources.end();
            if (isNew && dynamic_cast<IPresenterParamSource*>(component)) sources.push_back(object);
        }
    }
};

REGISTER_COMPONENT(FormSubmitButton);
