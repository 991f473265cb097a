#pragma once

#include "data_model/catalogue/Book.h"
#include "data_model/children/AssignedBook.h"

namespace Model {

// What the server knows of one child and one book, or a change to it that the server has yet to hear of.
struct BookUserData : UserSpecificData {
    Text bookId;
    Record<Book> book;  // of the catalogue, attached on the device
    std::optional<bool> favourite;
    std::optional<bool> assignedByTeachers;
    std::optional<bool> parentRecommended;
    std::optional<std::vector<int>> pagesVisited;
    std::optional<float> timeSpent;  // seconds
    std::optional<bool> downloaded;
    std::optional<int> lastPageVisited;
    std::optional<bool> readLater;
    std::optional<std::vector<AssignedBook>> assignedBooks;
    // Readings sent up to this mark are counted in this record. 0 stands for none.
    std::optional<std::int64_t> lastProcessedAt = 0;

    void Describe(Fields& f) override;

    std::string GetBookId() const { return bookId.value_or(""); }

    // This record with every value that `other` has in place of its own.
    BookUserData MergeValues(const BookUserData& other) const;
};

}  // namespace Model
