/*
 * Puts topics in title order and reads children's interests, where a missing child or a missing
 * list counts as no interests.
 */
#include "session/Topics.h"

#include "base/Culture.h"
#include "base/Unicode.h"
#include "data_model/providers/ITermProvider.h"
#include "local_db/LocalData.h"
#include "session/Users.h"

Records<Model::Term> Topics::GetByTitle() {
    auto topics = LocalData::termProvider().GetTopicTerms();
    // Titles are lowered so that case doesn't affect the order. A missing title compares as "",
    // and equal titles keep the provider's order.
    std::ranges::stable_sort(topics, [](const auto& a, const auto& b) {
        return Culture::Compare(Unicode::ToLower(a->title.value_or("")),
                                Unicode::ToLower(b->title.value_or(""))) < 0;
    });
    return topics;
}

std::vector<std::string> Topics::GetInterests() {
    const auto child = Users::GetActiveChild();
    return child && child->interestedTopics ? *child->interestedTopics : std::vector<std::string>();
}

bool Topics::IsChosen(const Model::Term& topic, const Record<Model::Child>& child) {
    return child && child->interestedTopics &&
           std::ranges::count(*child->interestedTopics, topic.GetId()) > 0;
}
