// The topics that a child can choose from.
#include "app/profiles/ChosenChild.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/models/pickers/TopicPickerItems.h"
#include "session/DashboardChild.h"
#include "session/Topics.h"
#include "session/Users.h"

// Remembers the child whose topics are picked. The choice is static, so it does not depend on the
// instance that a button calls, and the query below can read it when it builds the list.
class TopicPicker : public Component {
public:
    // Separate from the avatar picker's, so the two choices do not affect each other.
    static inline ChosenChild currentChild;

    void Describe(Fields& f) override {
        Component::Describe(f);
        f.Operation("SetCurrentChild", &TopicPicker::SetCurrentChild);
    }

protected:
    void OnCreate() override { currentChild.LeaveWhenRemoved(*this); }

private:
    void SetCurrentChild(StringPresenter* idPresenter) { currentChild.Choose(idPresenter); }
};

REGISTER_COMPONENT(TopicPicker);

namespace Query {

std::shared_ptr<ScreenModel::TopicPickerItems> TopicPicker() {
    auto model = std::make_shared<ScreenModel::TopicPickerItems>();
    // Without a configured taxonomy the picker gets no topics and no target id.
    if (LocalData::GetStoredConfigValue("topic_taxonomy_id").empty()) return model;
    // The class, not this function of the same name.
    const auto target = GetDashboardTargetUserByParam(::TopicPicker::currentChild.GetId());
    for (const auto& topic : Topics::GetByTitle()) {
        auto& item = model->AddItem<ScreenModel::TopicPickerItem>();
        item.id = topic->GetId();
        item.title = topic->title.value_or("");
        item.image = DynamicImage(topic->imageUrls);
        item.selected = Topics::IsChosen(*topic, Users::AsChild(target));
    }
    // Topics are listed without a target too; just the id is left out.
    if (target) model->targetUserId = target->GetId();
    return model;
}
REGISTER_QUERY(TopicPicker, ScreenModel::TopicPickerItem);

}  // namespace Query
