#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

struct SearchTopic : UIModelOf<SearchTopic> {
    PROPERTY(std::string, title);
    PROPERTY(std::string, id);
    PROPERTY(bool, isSelected);
    PROPERTY(DynamicImage, image);
};

// Rows: `SearchTopic`.
struct SearchInput : UIModelOf<SearchInput> {
    PROPERTY(std::string, searchText);                // no query sets it
    PROPERTY(std::string, searchSelectedTopicTitle);  // no query sets it
    PROPERTY(std::string, searchSelectedTopicId);     // no query sets it
};

struct SearchFilterType : UIModelOf<SearchFilterType> {
    PROPERTY(std::string, id);
    PROPERTY(std::string, title);
};

// Rows: `SearchFilterType`.
struct SearchFilterTypes : UIModelOf<SearchFilterTypes> {};

}  // namespace ScreenModel
