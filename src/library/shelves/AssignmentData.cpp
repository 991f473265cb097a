/*
 * Works out how urgent a book's assignment is. The deadlines come from the notifications and from
 * the active user's row for the book, and are then reduced to a single one.
 */
#include "library/shelves/AssignmentData.h"

#include "data_model/providers/IBookUserDataTable.h"
#include "local_db/LocalData.h"
#include "session/Deadline.h"

namespace {

std::vector<Deadline> FindDeadlines(const std::string& bookId,
                                    const NotificationPopupCenter::Notifications& messages) {
    std::vector<Deadline> deadlines;
    // Messages go in before the assignments of the row, and the caller depends on that order when
    // it takes the last entry.
    for (const auto& message : messages) {
        if (message.bookId == bookId && message.expirationDate)
            deadlines.emplace_back(*message.expirationDate);
    }
    const auto data = LocalData::bookUserDataTable().GetAciveUserDataByBookId(bookId);
    if (data && data->assignedBooks) {
        for (const Model::AssignedBook& assignment : *data->assignedBooks) {
            if (assignment.bookId == bookId && assignment.expiresAt)
                deadlines.emplace_back(*assignment.expiresAt);
        }
    }
    return deadlines;
}

}  // namespace

Query::AssignmentData Query::GetAssignmentData(const std::string& bookId, bool hasAssignedSign,
                                               const NotificationPopupCenter::Notifications& messages) {
    AssignmentData data;
    data.id = bookId;
    const std::vector<Deadline> deadlines = FindDeadlines(bookId, messages);
    // From here on the list has an entry, as `back` requires. Without a deadline only the id is
    // set.
    if (deadlines.empty()) return data;
    if (!hasAssignedSign) {
        // The last one found, not the nearest: with one message and two assignments, the second
        // assignment's. The texts for days and date stay unset.
        deadlines.back().SetUrgency(data);
        return data;
    }
    const Deadline nearest = Deadline::FindNearest(deadlines);
    nearest.SetUrgency(data);
    data.assignedDaysRemaining = nearest.GetDaysText();
    data.assignedDaysDeadline = nearest.GetDateText();
    return data;
}
