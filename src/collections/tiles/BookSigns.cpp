/*
 * Works out a child's signs for a book from one merged record of user data, and decides whether a
 * user gets to see the book's learning material.
 */
#include "collections/tiles/BookSigns.h"

#include "data_model/providers/IBookUserDataTable.h"
#include "data_model/providers/IStatisticsProvider.h"
#include "local_db/LocalData.h"
#include "session/Users.h"

BookSigns Query::HasSigns(const Model::Book& book, const Record<Model::User>& activeUser) {
    if (!Users::AsChild(activeUser)) return {};
    const std::string bookId = book.GetId();
    const auto data = LocalData::statisticsProvider().MergeBookUserData(
        bookId, activeUser->GetId(), LocalData::bookUserDataTable().GetAciveUserDataByBookId(bookId));
    // No data gives the same result as a user who isn't a child: no signs and progress 0.
    if (!data) return {};

    BookSigns signs;
    signs.assigned = data->parentRecommended.value_or(false) || data->assignedByTeachers.value_or(false);
    signs.favourite = data->favourite.value_or(false);
    signs.progress = LocalData::statisticsProvider().GetBookReadingProgres(&book, data.get());
    signs.read = signs.progress >= 1;
    // Read and in progress exclude each other: 0.4 is in progress, 1 is read, and 0 is neither.
    signs.inProgress = signs.progress > 0 && !signs.read;
    return signs;
}

bool Query::HasLearningMaterial(const Model::Book& book, const Record<Model::User>& user) {
    return book.learningMaterialLink && !book.learningMaterialLink->empty() && Users::IsTeacher(user);
}
