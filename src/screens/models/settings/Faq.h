/*
 * Nests questions with their answers in titled categories, and those categories in one model for
 * the whole list.
 */
#pragma once

#include "screens/framework/UIModel.h"

namespace ScreenModel {

struct FaqItem : UIModelOf<FaqItem> {
    PROPERTY(std::string, question);
    PROPERTY(std::string, answer);
};

// Rows: `FaqItem`.
struct FaqCategory : UIModelOf<FaqCategory> {
    PROPERTY(std::string, title);
};

// Rows: `FaqCategory`.
struct Faq : UIModelOf<Faq> {};

}  // namespace ScreenModel
