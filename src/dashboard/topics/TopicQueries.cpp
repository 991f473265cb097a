/*
 * Builds the dashboard's short list of chosen topics, with the text for its button and, if none is
 * chosen, a notice. It takes at most shownTopics of them, in the order in which Topics::GetByTitle
 * gives them.
 */
#include "local_db/LocalData.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/translation/TranslationManager.h"
#include "screens/models/dashboard/TopicList.h"
#include "session/DashboardChild.h"
#include "session/Topics.h"
#include "session/Users.h"

namespace {

constexpr std::size_t shownTopics = 4;

}  // namespace

namespace Query {

std::shared_ptr<ScreenModel::TopicList> DashboardTopicsLimited() {
    auto model = std::make_shared<ScreenModel::TopicList>();
    // Without this setting the model goes back as it is, even without the button's text.
    if (LocalData::GetStoredConfigValue("topic_taxonomy_id").empty()) return model;
    const auto target = DashboardChild::GetTarget();
    if (target) model->targetUserId = target->GetId();
    for (const auto& topic : Topics::GetByTitle()) {
        if (!Topics::IsChosen(*topic, Users::AsChild(target))) continue;
        auto& item = model->AddItem<ScreenModel::TopicListItem>();
        item.id = topic->GetId();
        item.title = topic->title.value_or("");
        item.image = DynamicImage(topic->imageUrls);
        // Tested after adding, so the fourth topic is still in the list and later ones aren't
        // looked at.
        if (model->items.size() == shownTopics) break;
    }
    const bool hasTopics = !model->items.empty();
    model->topicButtonText =
        TranslationManager::GetTranslation(hasTopics ? "dsnew_see_all_topics" : "dsnew_select_topics");
    if (!hasTopics) model->topicText = TranslationManager::GetTranslation("dsnew_not_selected_yet");
    return model;
}

}  // namespace Query

REGISTER_QUERY(DashboardTopicsLimited, ScreenModel::TopicListItem);
