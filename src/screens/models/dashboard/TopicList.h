#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

struct TopicListItem : UIModelOf<TopicListItem> {
    PROPERTY(std::string, id);
    PROPERTY(std::string, title);
    PROPERTY(DynamicImage, image);
};

// The topics that a child likes. Rows: `TopicListItem`.
struct TopicList : UIModelOf<TopicList> {
    PROPERTY(std::string, targetUserId);
    PROPERTY(std::string, topicText);
    PROPERTY(std::string, topicButtonText);
};

}  // namespace ScreenModel
