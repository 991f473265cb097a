#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/TextInput.h"

// Puts the caret of a field that gets the focus right behind its text again, for fields whose children are
// reordered.
class InputfieldCaretFixer : public Component {
protected:
    void OnFrame() override {
        SceneObject* focus = Keys::GetFocus();
        if (std::exchange(mLastSelected, focus) == focus || !focus) return;
        const auto* input = focus->Get<TextInput>();
        if (!input || !input->GetLabel()) return;
        const SceneObject& text = input->GetLabel()->GetObject();
        SceneObject* caret = text.GetParent()->FindChild(focus->GetName() + " Input Caret");
        if (!caret) return;
        const std::size_t place = text.GetSiblingIndex();
        caret->SetSiblingIndex(caret->GetSiblingIndex() < place ? place - 1 : place);
    }

private:
    Ref<SceneObject> mLastSelected;
};

REGISTER_COMPONENT(InputfieldCaretFixer);
