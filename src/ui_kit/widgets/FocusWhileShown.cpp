#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Keys.h"

// On the button of a notice: the enter key presses it, and typing then goes on where it left off.
class FocusWhileShown : public Component {
protected:
    void OnEnable() override {
        mFormerFocus = Keys::GetFocus();
        Keys::SetFocus(&GetObject());
    }

    void OnDisable() override {
        if (mFormerFocus && mFormerFocus->IsActiveInTree()) Keys::SetFocus(mFormerFocus.Get());
    }

private:
    Ref<SceneObject> mFormerFocus;
};

REGISTER_COMPONENT(FocusWhileShown);
