/*
 * Lists the values of a child's record for one book, and lays a change over such a record. Both
 * methods go through the members by hand, so a new member needs a line in each.
 */
#include "data_model/children/BookUserData.h"

#include "data_model/Changes.h"

namespace Model {

void BookUserData::Describe(Fields& f) {
    UserSpecificData::Describe(f);
    f("bookId", bookId)("book", book)("favourite", favourite)("assignedByTeachers", assignedByTeachers);
    f("parentRecommended", parentRecommended)("pagesVisited", pagesVisited)("timeSpent", timeSpent);
    f("downloaded", downloaded)("lastPageVisited", lastPageVisited)("readLater", readLater);
    f("assignedBooks", assignedBooks)("lastProcessedAt", lastProcessedAt);
}

// Works on a copy, so neither record changes. A value that `other` lacks stays as it is here,
// which means that a merge can't clear a value.
BookUserData BookUserData::MergeValues(const BookUserData& other) const {
    BookUserData merged = *this;
    TakeChange(merged.id, other.id);
    TakeChange(merged.userId, other.userId);
    TakeChange(merged.bookId, other.bookId);
    TakeChange(merged.book, other.book);
    // Presence decides and not the value: a `favourite` of false replaces true.
    TakeChange(merged.favourite, other.favourite);
    TakeChange(merged.assignedByTeachers, other.assignedByTeachers);
    TakeChange(merged.parentRecommended, other.parentRecommended);
    // The list is replaced whole and not joined: pages 1 and 2 merged with page 3 give page 3
    // alone. An empty list that is present replaces it too.
    TakeChange(merged.pagesVisited, other.pagesVisited);
    TakeChange(merged.timeSpent, other.timeSpent);
    TakeChange(merged.downloaded, other.downloaded);
    TakeChange(merged.lastPageVisited, other.lastPageVisited);
    TakeChange(merged.readLater, other.readLater);
    TakeChange(merged.assignedBooks, other.assignedBooks);
    // Records made on the device start at 0, which must not undo the server's mark.
    if (other.lastProcessedAt.value_or(0) != 0) merged.lastProcessedAt = other.lastProcessedAt;
    return merged;
}

}  // namespace Model
