#pragma once

#include <string>
#include <vector>

class Fields;

// The record of one reading of a book.
struct BookReadingData {
    std::string bookId;
    std::string startedAt;
    float duration = 0;  // seconds
    std::vector<int> pagesVisited;
    int lastPageVisited = 0;
    std::string userId;

    void Describe(Fields& fields);
};
