#pragma once

#include "data_model/DatabaseItem.h"
#include "data_model/results/NotedTime.h"

namespace Model {

// One reading of a book, from opening to leaving it.
struct BookReadingData : BooksUserSpecificData {
    NotedTime startedAt;
    float duration = 0;  // seconds
    std::vector<int> pagesVisited;
    int lastPageVisited = 0;

    void Describe(Fields& f) override {
        BooksUserSpecificData::Describe(f);
        f("startedAt", startedAt)("duration", duration)("pagesVisited", pagesVisited);
        f("lastPageVisited", lastPageVisited);
    }

    // Only such readings are kept and sent: some page was seen, and the clock was right.
    bool IsDataValid() const;

    // The form to be sent: who read is told by the address.
    BookReadingData Copy() const;
};

// A reading that the server has taken.
struct BookReadingDataTimestamped : BookReadingData {
    std::optional<std::int64_t> sentAt = 1;  // the server's mark; see `BookUserData::lastProcessedAt`

    void Describe(Fields& f) override {
        BookReadingData::Describe(f);
        f("sentAt", sentAt);
    }
};

}  // namespace Model
