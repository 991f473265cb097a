// Keeps a picker's button off until something is chosen.
#include "scene/ComponentType.h"
#include "screens/framework/forms/PresenterController.h"
#include "ui/Button.h"

// Lets its button be pressed just while the toggle group has a selection. Instances list
// themselves on creation, and a changed toggle or a newly enabled instance refreshes them all, so
// a toggle needs no link to its button.
class TopicPickerButton : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("button", mButton)("toggleGroupController", mToggleGroupController);
    }

    static void UpdateAll() {
        // References to instances that are gone have to be dropped first, as Update is called on
        // whatever remains.
        std::erase_if(Instances, [](const auto& instance) { return !instance; });
        for (const auto& instance : Instances) instance->Update();
    }

protected:
    void OnCreate() override { Instances.emplace_back(this); }
    void OnEnable() override { UpdateAll(); }

private:
    void Update() {
        if (!mButton || !mToggleGroupController) return;
        const auto ids = mToggleGroupController->GetSelectedIds();
        // No list and an empty one both switch the button off.
        mButton->SetInteractable(ids && !ids->empty());
    }

    static inline std::vector<Ref<TopicPickerButton>> Instances;

    Ref<Button> mButton;
    Ref<ToggleGroupController> mToggleGroupController;
};

// Passes on no state of its own: the buttons read the selection afresh from their groups.
class TopicPickerToggle : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f.Operation("OnToggleChanged", &TopicPickerToggle::OnToggleChanged);
    }

private:
    void OnToggleChanged() { TopicPickerButton::UpdateAll(); }
};

REGISTER_COMPONENT(TopicPickerButton);
REGISTER_COMPONENT(TopicPickerToggle);
