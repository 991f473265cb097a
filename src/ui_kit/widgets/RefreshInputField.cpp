#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/TextInput.h"

// Gives the text input of its object the focus whenever it is shown.
class RefreshInputField : public Component {
protected:
    void OnEnable() override { StartRoutine(Focus()); }

private:
    // The screen that shows the field is laid out next, which takes the focus from a floating label's field.
    Routine Focus() {
        co_await EndOfFrame();
        if (auto* input = GetObject().Get<TextInput>()) input->Focus();
    }
};

REGISTER_COMPONENT(RefreshInputField);
