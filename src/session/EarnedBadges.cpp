/*
 * Looks in the child's stored badge list first, and only without a hit there goes through the
 * badge's books in the local tables.
 */
#include "session/EarnedBadges.h"

#include "data_model/catalogue/Book.h"
#include "data_model/providers/IStatisticsProvider.h"
#include "local_db/LocalData.h"

bool Query::HasEarned(const Model::Child& child, const Model::Badge& badge) {
    if (child.badges && std::ranges::count(*child.badges, badge.GetId()) > 0) return true;
    return std::ranges::any_of(badge.bookIds, [&](const std::string& id) {
        const auto book = LocalData::bookTable().GetById(id);
        // The book must name this badge too; being listed by it isn't enough.
        return book && book->badges && book->badges->id == badge.id &&
               LocalData::statisticsProvider().HasJustFinished(*book, child);
    });
}
