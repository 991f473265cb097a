#include "scene/ComponentType.h"
#include "screens/framework/queries/PresenterSourceManager.h"

// Goes with the button that leads from a new child's avatar to the topics.
class AvatarPickerRegNextButton : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f.Operation("FindNextPage", &AvatarPickerRegNextButton::FindNextPage);
    }

    void FindNextPage() { PresenterSourceManager::RunQuery("TopicPickerRequest"); }
};

REGISTER_COMPONENT(AvatarPickerRegNextButton);
