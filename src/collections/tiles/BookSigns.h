#pragma once

#include "data_model/catalogue/Book.h"
#include "data_model/users/User.h"

// What a cover tells a child about its own history with the book.
struct BookSigns {
    bool assigned = false;  // by a teacher, or recommended by a grown-up
    bool read = false;
    bool inProgress = false;
    bool favourite = false;
    float progress = 0;  // 0 to 1
};

namespace Query {

BookSigns HasSigns(const Model::Book& book, const Record<Model::User>& activeUser);  // none but for a child
bool HasLearningMaterial(const Model::Book& book, const Record<Model::User>& user);  // for teachers only

}  // namespace Query
