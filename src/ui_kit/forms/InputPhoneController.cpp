#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/forms/PresenterController.h"
#include "ui_kit/forms/PhoneInput.h"

// Gives the whole number of the phone field on its object, with the dial code.
class InputPhoneController : public PresenterController {
public:
    SourceParams GetParams() const override {
        const auto* phone = GetObject().Get<PhoneInput>();
        return phone ? param.Give(phone->GetPhoneNumber()) : SourceParams();
    }
};

REGISTER_COMPONENT(InputPhoneController);
