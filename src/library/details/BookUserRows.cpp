/*
 * Finds, copies and changes the row that belongs to a child and a book, with both marks switched
 * by one function that gets the mark as a pointer to member.
 */
#include "library/details/BookUserRows.h"

#include "data_model/providers/IBookUserDataTable.h"
#include "local_db/LocalData.h"
#include "session/Users.h"

namespace {

void Swap(const std::string& bookId, std::optional<bool> Model::BookUserData::*mark) {
    const auto child = Users::GetActiveChild();
    if (!child || !LocalData::bookTable().GetById(bookId)) return;
    // Works on a copy of the whole row, so the other mark keeps its value; the table learns of the
    // change through Save.
    Model::BookUserData row = CopyBookUserData(bookId, child->GetId());
    // A mark that was never set counts as off, so the first swap turns it on.
    row.*mark = !(row.*mark).value_or(false);
    LocalData::bookUserDataTable().Save(row);
}

}  // namespace

Record<Model::BookUserData> FindBookUserData(const std::string& bookId, const std::string& childId) {
    return LocalData::bookUserDataTable().SelectItem(
        [&](const Model::BookUserData& row) { return row.bookId == bookId && row.userId == childId; });
}

Model::BookUserData CopyBookUserData(const std::string& bookId, const std::string& childId) {
    if (const auto known = FindBookUserData(bookId, childId)) return *known;
    // The new row isn't in the table until the caller saves it.
    Model::BookUserData row;
    row.bookId = bookId;
    row.userId = childId;
    return row;
}

void SwapFavourite(const std::string& bookId) { Swap(bookId, &Model::BookUserData::favourite); }
void SwapReadLater(const std::string& bookId) { Swap(bookId, &Model::BookUserData::readLater); }
