/*
 * Checks a reading, and makes a copy without id and user id while the original keeps both.
 */
#include "data_model/results/BookReadingData.h"

namespace Model {

bool BookReadingData::IsDataValid() const {
    // A last page of 0 passes; a start in 2020 does not, 2021 being the first year accepted.
    return !pagesVisited.empty() && startedAt.GetParts().year > 2020 && lastPageVisited >= 0;
}

BookReadingData BookReadingData::Copy() const {
    BookReadingData copy = *this;
    copy.id.reset();
    copy.userId.reset();
    return copy;
}

}  // namespace Model
