/*
 * Lists topics with a picture and a mark each, for the user whose id the list carries. Marks are
 * kept per row, so several can be set.
 */
#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

struct TopicPickerItem : UIModelOf<TopicPickerItem> {
    PROPERTY(bool, selected);
    PROPERTY(std::string, id);
    PROPERTY(std::string, title);
    PROPERTY(DynamicImage, image);
};

// Rows: `TopicPickerItem`.
struct TopicPickerItems : UIModelOf<TopicPickerItems> {
    PROPERTY(std::string, targetUserId);
};

}  // namespace ScreenModel
