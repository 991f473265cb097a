/*
 * Goes through pairs of validator and input at a click and, where the input is empty, has the
 * validator judge a single space instead, because empty text that fails its rule shows no error.
 * Pairs with an unset half are skipped.
 */
#include "scene/ComponentType.h"
#include "ui/TextInput.h"
#include "ui_kit/forms/InputValidatorEx.h"

// Makes password fields that were left empty show their error when the form is saved.
class MyProfilePasswordInput : public Component {
public:
    struct Field {
        Ref<InputValidatorEx> validator;
        Ref<TextInput> input;

        void Describe(Fields& f) { f("validator", validator)("input", input); }
    };

    void Describe(Fields& f) override {
        Component::Describe(f);
        f("fields", mFields).Operation("OnClick", &MyProfilePasswordInput::OnClick);
    }

    void OnClick() {
        for (const auto& [validator, input] : mFields) {
            if (validator && input && input->GetText().empty()) validator->ValidateFieldForcedNotEmpty();
        }
    }

private:
    std::vector<Field> mFields;
};

REGISTER_COMPONENT(MyProfilePasswordInput);
