#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

// Hides the hint on how a password is made for as long as its own object is shown: the error that says the
// same.
class PasswordRequirementToggle : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("passwordFormatRequirementField", mHint);
    }

protected:
    void OnEnable() override {
        if (mHint) mHint->SetActive(false);
    }
    void OnDisable() override {
        if (mHint) mHint->SetActive(true);
    }

private:
    Ref<SceneObject> mHint;
};

REGISTER_COMPONENT(PasswordRequirementToggle);
